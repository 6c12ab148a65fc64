import type { ShownToolStatus } from '../messages/partRenderers';
import type { ToolCallRow } from '../messages/transcriptRow';
import { useT } from '../text/translation';

/** What the person decided when the call was put to them. */
export function AnswerNote({ row, status }: { row: ToolCallRow; status: ShownToolStatus }) {
  const t = useT();
  if (!row.asked || status === 'awaiting-approval') return null;
  return (
    <p className="tovrane-tool-answer text-xs text-muted">
      {t(status === 'denied' ? 'tools.youDeclined' : 'tools.youApproved')}
    </p>
  );
}
