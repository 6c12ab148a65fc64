import { useConversation, useConversationState } from '../../chat/ConversationContext';
import { ApprovalPrompt } from './ApprovalPrompt';
import '../tools.css';

/** All that the bot waits for the person's yes for. */
export function ApprovalPrompts({ botName }: { botName: string }) {
  const approvals = useConversationState((state) => state.approvals);
  const { respondToApproval, withdrawAnswers } = useConversation();
  return (
    <div className="mt-3 flex flex-col gap-4">
      {approvals.map((approval) => (
        <ApprovalPrompt
          // Proposed anew with other arguments, it is another question: nothing typed may stay.
          key={`${approval.toolCallId} ${approval.binding.argsHash}`}
          approval={approval}
          botName={botName}
          respond={respondToApproval}
          onEdit={withdrawAnswers}
        />
      ))}
    </div>
  );
}
