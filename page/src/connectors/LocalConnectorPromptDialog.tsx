/*
 * Draws the dialog for a prompt that its parent holds, and keeps no state of its own. The prompt's
 * kind picks the heading and the body, which is either a task to confirm or a permission to grant.
 * Both bodies only report what was pressed; the full response is put together here, with kind and
 * requestId taken from the prompt on show. Closing the dialog sends the refusal for that prompt.
 */
import { Modal } from '@heroui/react';
import type { LocalConnectorPrompt, LocalConnectorPromptResponse } from '@tovrane/shared/bridge';
import { RequestDialog } from '../kit/RequestDialog';
import { useT } from '../text/translation';
import { PermissionQuestion } from './PermissionQuestion';
import { refusalOf } from './refusalOf';
import { TaskQuestion } from './TaskQuestion';

interface LocalConnectorPromptDialogProps {
  /**
   * Null while there is nothing to ask; closing sends nothing then.
   */
  prompt: LocalConnectorPrompt | null;
  /**
   * Gets the response complete, so the owner can tell by its requestId which prompt was answered.
   */
  answer(response: LocalConnectorPromptResponse): void;
}

export function LocalConnectorPromptDialog({ prompt, answer }: LocalConnectorPromptDialogProps) {
  const t = useT();
  return (
    <RequestDialog
      request={prompt}
      size="md"
      isGrave
      onClose={() => prompt && answer(refusalOf(prompt))}
    >
      {(prompt) => (
        <Modal.Dialog data-local-connector-prompt={prompt.kind}>
          <Modal.Header>
            <Modal.Heading>
              {t(
                prompt.kind === 'confirm_task'
                  ? 'settings.localHarnesses.prompt.confirmTitle'
                  : 'settings.localHarnesses.prompt.permissionTitle',
              )}
            </Modal.Heading>
          </Modal.Header>
          {prompt.kind === 'confirm_task' ? (
            <TaskQuestion
              task={prompt}
              onAnswer={(approved) =>
                answer({ kind: prompt.kind, requestId: prompt.requestId, approved })
              }
            />
          ) : (
            <PermissionQuestion
              permission={prompt}
              onDeny={() => answer(refusalOf(prompt))}
              onChoose={(optionId) =>
                answer({
                  kind: prompt.kind,
                  requestId: prompt.requestId,
                  outcome: 'selected',
                  optionId,
                })
              }
            />
          )}
        </Modal.Dialog>
      )}
    </RequestDialog>
  );
}
