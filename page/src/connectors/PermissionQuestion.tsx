/*
 * Asks whether an agent may do one particular thing, and shows what that thing is above the
 * buttons. The body leads from the action through changed files and paths to the fields of the
 * request's input, leaving out each part that is empty. The footer has a deny button of its own,
 * followed by one button for each option the agent offers. Nothing is sent from here: the two
 * callbacks tell the dialog what was pressed.
 */
import { Button, Chip, Modal } from '@heroui/react';
import type { PermissionOption, RequestPermissionPrompt } from '@tovrane/shared/bridge';
import { WholeText } from '../kit/WholeText';
import { showHiddenCharacters } from '../text/showHiddenCharacters';
import { useT } from '../text/translation';
import { requestFields } from '../tools/model/requestFields';
import { ChangedFile, FileLine } from './ChangedFile';
import { Fact, Facts } from './Facts';
import { QuestionBody } from './QuestionBody';

/**
 * Both refusals look alike, while allowing once stands out more than allowing for good.
 */
const OPTION_LOOKS = {
  reject_once: 'danger-soft',
  reject_always: 'danger-soft',
  allow_once: 'primary',
  allow_always: 'secondary',
} as const;

/** For an agent that gives its options no names. */
const OPTION_NAMES = {
  reject_once: 'settings.localHarnesses.prompt.deny',
  reject_always: 'settings.localHarnesses.prompt.rejectAlways',
  allow_once: 'settings.localHarnesses.prompt.allowOnce',
  allow_always: 'settings.localHarnesses.prompt.allowAlways',
} as const;

interface PermissionQuestionProps {
  permission: RequestPermissionPrompt;
  /**
   * Carries no optionId, so the person can refuse even if the agent offers no option for it.
   */
  onDeny(): void;
  onChoose(optionId: string): void;
}

export function PermissionQuestion({ permission, onDeny, onChoose }: PermissionQuestionProps) {
  const t = useT();
  const { connectorName, title, action, toolKind, locations, changes = [], input } = permission;
  // An empty files list still wins over locations, because ?? gives way only to null and
  // undefined.
  const files = permission.files ?? locations.map((path) => ({ path, isOutside: false }));
  const fields = requestFields(input ?? {}, new Set());
  // The whole name is preferred to the short one, and a blank one gives way to the text for the
  // option's kind. An option with the name '' , no wholeName and the kind allow_once is thus shown
  // with the allowOnce text.
  const nameOf = ({ name, wholeName = name, kind }: PermissionOption) =>
    wholeName.trim() ? showHiddenCharacters(wholeName) : t(OPTION_NAMES[kind]);
  // Replaces only the name and keeps optionId and kind for the buttons, so that the length below
  // is measured on the text that is really shown.
  const options = permission.options.map((option) => ({ ...option, name: nameOf(option) }));
  // One long name changes the layout of all buttons: up to 30 characters they stand side by side,
  // and from 31 on they are stacked at full width.
  const isLong = options.some(({ name }) => name.length > 30);
  return (
    <>
      <QuestionBody>
        <p>
          {t('settings.localHarnesses.prompt.permissionSubtitle', { connector: connectorName })}{' '}
          <Chip size="sm" variant="soft" color="warning">
            {toolKind}
          </Chip>
        </p>
        <WholeText>{action ?? title}</WholeText>
        {changes.map((change, index) => (
          <ChangedFile key={index} {...change} />
        ))}
        {files.length > 0 && (
          <div className="text-sm">
            <p className="text-muted">{t('settings.localHarnesses.prompt.filesLabel')}</p>
            <ul className="text-foreground">
              {files.map((file) => (
                <li key={file.path}>
                  <FileLine {...file} />
                </li>
              ))}
            </ul>
          </div>
        )}
        {fields.length > 0 && (
          <Facts>
            {fields.map(({ label, value, isCode, isQuiet }, index) => (
              <Fact key={index} label={label}>
                {isQuiet ? (
                  <span className="text-muted">{value}</span>
                ) : (
                  <WholeText isProse={!isCode}>{value}</WholeText>
                )}
              </Fact>
            ))}
          </Facts>
        )}
      </QuestionBody>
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
            className="h-auto min-h-10 py-1.5 wrap-anywhere whitespace-normal md:min-h-9"
          >
            {option.name}
          </Button>
        ))}
      </Modal.Footer>
    </>
  );
}
