import { Button, Chip, Modal } from '@heroui/react';
import type { RequestPermissionPrompt } from '@tovrane/shared/bridge';
import { useT } from '../text/translation';
import { CodeLine } from './CodeLine';

const OPTION_LOOKS = {
  reject_once: 'danger-soft',
  reject_always: 'danger-soft',
  allow_once: 'primary',
  allow_always: 'secondary',
} as const;

interface PermissionQuestionProps {
  permission: RequestPermissionPrompt;
  onDeny(): void;
  onChoose(optionId: string): void;
}

export function PermissionQuestion({ permission, onDeny, onChoose }: PermissionQuestionProps) {
  const t = useT();
  const { connectorName, title, toolKind, locations, options } = permission;
  return (
    <>
      <Modal.Body className="flex flex-col gap-4">
        <p>
          {t('settings.localHarnesses.prompt.permissionSubtitle', { connector: connectorName })}{' '}
          <Chip size="sm" variant="soft" color="warning">
            {toolKind}
          </Chip>
        </p>
        <div className="rounded-xl bg-default/50 px-3 py-2.5 text-sm">
          <p dir="auto" className="font-medium wrap-anywhere text-foreground">
            {title}
          </p>
          {locations.length > 0 && (
            <>
              <p className="mt-2 text-muted">{t('settings.localHarnesses.prompt.filesLabel')}</p>
              <ul className="text-foreground">
                {locations.map((location) => (
                  <li key={location}>
                    <CodeLine text={location} />
                  </li>
                ))}
              </ul>
            </>
          )}
        </div>
      </Modal.Body>
      <Modal.Footer className="mt-5 flex-wrap">
        <Button variant="tertiary" onPress={onDeny}>
          {t('settings.localHarnesses.prompt.deny')}
        </Button>
        {options.map((option) => (
          <Button
            key={option.optionId}
            variant={OPTION_LOOKS[option.kind]}
            onPress={() => onChoose(option.optionId)}
          >
            {option.name}
          </Button>
        ))}
      </Modal.Footer>
    </>
  );
}
