import { Disclosure } from '@heroui/react';
import type { PendingApproval } from '../../chat/conversationState';
import { Checkbox } from '../../kit/Checkbox';
import { OnceOpened } from '../../kit/OnceOpened';
import { TextArea } from '../../kit/TextArea';
import { WholeText } from '../../kit/WholeText';
import { safeStringify, summarizeToolInput } from '../../messages/toolText';
import { useT } from '../../text/translation';
import { DetailsTrigger } from '../ToolDetails';
import type { EditedArguments } from './useEditedArguments';

interface ApprovalDetailsProps {
  approval: PendingApproval;
  edited: EditedArguments;
}

/** What the tool is given, to read and to change. */
export function ApprovalDetails({ approval, edited }: ApprovalDetailsProps) {
  const t = useT();
  const { toolName, args, binding, answered } = approval;
  const json = safeStringify(args, 2);
  const saysNothingNew = json === '{}' || json === safeStringify(summarizeToolInput(args, 160));
  const isEditable = !answered && binding.scope === 'call';

  return (
    <Disclosure className="tovrane-tool-details">
      <DetailsTrigger>{t('tools.details')}</DetailsTrigger>
      <Disclosure.Content>
        <OnceOpened>
          <div className="flex flex-col gap-2.5 pt-2 pb-1">
            <code data-selectable className="text-xs break-all text-muted">
              {toolName}
            </code>
            {!saysNothingNew && <WholeText>{json}</WholeText>}
            {isEditable && (
              <Checkbox isSelected={edited.isEditing} onChange={edited.setEditing}>
                {t('tools.approval.editArgs')}
              </Checkbox>
            )}
            {isEditable && edited.isEditing && (
              <TextArea
                dir="ltr"
                rows={6}
                spellCheck={false}
                aria-label={t('tools.approval.argsLabel')}
                aria-invalid={!edited.isValid}
                className="font-mono text-xs"
                value={edited.text}
                onChange={(event) => edited.setText(event.target.value)}
              />
            )}
          </div>
        </OnceOpened>
      </Disclosure.Content>
    </Disclosure>
  );
}
