import { Button, Chip, Modal } from '@heroui/react';
import type { RequestPermissionPrompt } from '@tovrane/shared/bridge';
import { WholeText } from '../kit/WholeText';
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
  const { connectorName, title, action, toolKind, locations, options } = permission;
  const isLong = options.some(({ name }) => name.length > 30);
  return (
    <>
      <Modal.Body className="flex flex-col gap-4">
        <p>
          {t('settings.localHarnesses.prompt.permissionSubtitle', { connector: connectorName })}{' '}
          <Chip size="sm" variant="soft" color="warning">
            {toolKind}
          </Chip>
        </p>
        <WholeText>{action ?? title}</WholeText>
        {locations.length > 0 && (
          <div className="text-sm">
            <p className="text-muted">{t('settings.localHarnesses.prompt.filesLabel')}</p>
            <ul className="text-foreground">
              {locations.map((location) => (
                <li key={location}>
                  <CodeLine text={location} />
                </li>
              ))}
            </ul>
          </div>
        )}
      </Modal.Body>
      <Modal.Footer className={`mt-5 ${isLong ? 'flex-col' : 'flex-wrap'}`}>
        <Button variant="tertiary" fullWidth={isLong} onPress={onDeny}>
          {t('settings.localHarnesses.prompt.deny')}
        </Button>
        {options.map((option) => (
          <Button
            key={option.optionId}
            variant={OPTION_LOOKS[option.kind]}
            fullWidth={isLong}
            onPress={() => onChoose(option.optionId)}
            className="h-auto min-h-10 py-1.5 whitespace-normal md:min-h-9"
          >
            {option.name}
          </Button>
        ))}
      </Modal.Footer>
    </>
  );
}
