import { useRef } from 'react';
import { useComposerDrafts } from '../../chat/composerDrafts';
import { useConversation, useConversationState } from '../../chat/ConversationContext';
import { ApprovalPrompt } from './ApprovalPrompt';
import '../tools.css';

/** All that the bot waits for the person's yes for. */
export function ApprovalPrompts({ botName }: { botName: string }) {
  const approvals = useConversationState((state) => state.approvals);
  const { botId, respondToApproval, withdrawAnswers } = useConversation();
  const drafts = useComposerDrafts();
  const list = useRef<HTMLDivElement>(null);
  // The answers go out together.
  const areSent = approvals.every(({ answered }) => answered);

  /** The buttons that were pressed are gone then. */
  function goOnFrom(toolCallId: string) {
    const index = approvals.findIndex((approval) => approval.toolCallId === toolCallId);
    const next = [...approvals.slice(index + 1), ...approvals.slice(0, index)].find(
      ({ answered }) => !answered,
    );
    if (!next) return drafts.focus(botId);
    // Not its buttons: whoever presses Enter once more would answer it unread.
    const question = `[data-approval-prompt="${CSS.escape(next.toolCallId)}"]`;
    list.current?.querySelector<HTMLElement>(question)?.focus();
  }

  return (
    <div ref={list} className="mt-3 flex flex-col gap-4">
      {approvals.map((approval) => (
        <ApprovalPrompt
          // Proposed anew with other arguments, it is another question: nothing typed may stay.
          key={`${approval.toolCallId} ${approval.binding.argsHash}`}
          approval={approval}
          isSent={areSent}
          botName={botName}
          respond={(toolCallId, ...answer) => {
            respondToApproval(toolCallId, ...answer);
            goOnFrom(toolCallId);
          }}
          onEdit={withdrawAnswers}
        />
      ))}
    </div>
  );
}
