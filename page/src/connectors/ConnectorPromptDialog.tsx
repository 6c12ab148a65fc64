/*
 * Shows the prompt that the local connector bridge reports in a dialog, and sends the person's
 * answer back over the same bridge. The hook holds the current prompt, filled by a first query and
 * by what is pushed later. The dialog chooses its form by the prompt's kind, and its buttons and
 * its closing all end in the hook's answer function. Each response repeats the kind and requestId
 * of the prompt it belongs to.
 */
import { Modal } from '@heroui/react';
import type { LocalConnectorPrompt, LocalConnectorPromptResponse } from '@tovrane/shared/bridge';
import { useCallback, useEffect, useState } from 'react';
import { localConnectorBridgeClient } from '../bridge/bridgeClients';
import { RequestDialog } from '../kit/RequestDialog';
import { useT } from '../text/translation';
import { PermissionQuestion } from './PermissionQuestion';
import { TaskQuestion } from './TaskQuestion';

/** The question that waits longest. All windows show it; the first answer counts. */
function usePrompt(): [
  LocalConnectorPrompt | null,
  (response: LocalConnectorPromptResponse) => void,
] {
  const [prompt, setPrompt] = useState<LocalConnectorPrompt | null>(null);
  // The query finds a prompt that was already waiting when this mounted; the subscription brings
  // those that come after.
  useEffect(() => {
    let isShown = true;
    void localConnectorBridgeClient.currentPrompt().then((current) => {
      // A reply that arrives after unmounting is dropped, and an empty one doesn't wipe out a
      // prompt that was pushed in the meantime.
      if (isShown && current) setPrompt(current);
    });
    const stop = localConnectorBridgeClient.onPrompt(setPrompt);
    return () => {
      isShown = false;
      stop();
    };
  }, []);

  const answer = useCallback((response: LocalConnectorPromptResponse) => {
    // Clears the dialog without waiting for the bridge, but only if it still shows the answered
    // request: if B has replaced A by the time A is answered, B stays.
    setPrompt((shown) => (shown?.requestId === response.requestId ? null : shown));
    void localConnectorBridgeClient.respondPrompt(response);
  }, []);
  return [prompt, answer];
}

/**
 * Closing without a choice counts as a no, so a task can't start just because its dialog went
 * away.
 */
const refusalOf = ({ kind, requestId }: LocalConnectorPrompt): LocalConnectorPromptResponse =>
  kind === 'confirm_task'
    ? { kind, requestId, approved: false }
    : { kind, requestId, outcome: 'cancelled' };

/** Asks before a bot's coding task runs on this computer, and before its agent does what needs leave. */
export function ConnectorPromptDialog() {
  const t = useT();
  const [prompt, answer] = usePrompt();
  // The close handler reads the outer prompt, which can be null; the function inside gets its own
  // from RequestDialog and uses it without a check.
  return (
    <RequestDialog request={prompt} size="md" onClose={() => prompt && answer(refusalOf(prompt))}>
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
