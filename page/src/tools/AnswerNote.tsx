import type { ToolCallRow } from '../messages/transcriptRow';
import { useT } from '../text/translation';

/** What the person decided when the call was put to them. */
export function AnswerNote({ answer }: Pick<ToolCallRow, 'answer'>) {
  const t = useT();
  if (!answer) return null;
  return (
    <p className="tovrane-tool-answer text-xs text-muted">
      {t(answer === 'declined' ? 'tools.youDeclined' : 'tools.youApproved')}
    </p>
  );
}
