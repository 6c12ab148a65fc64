import { Check, TriangleAlert } from 'lucide-react';
import { Spinner } from '../kit/Spinner';
import type { ShownToolStatus } from '../messages/partRenderers';
import type { MessageKey } from '../text/messages';
import { useT } from '../text/translation';

const TOOL_STATUS_LABEL_KEYS = {
  running: 'tools.status.running',
  'awaiting-approval': 'tools.status.awaiting',
  ok: 'tools.status.ok',
  error: 'tools.status.error',
  denied: 'tools.status.denied',
  incomplete: 'tools.status.incomplete',
  answered: 'tools.status.answered',
} as const satisfies Record<ShownToolStatus, MessageKey>;

interface ToolStatusPillProps {
  status: ShownToolStatus;
  /** Success then goes without saying, but for a screen reader. */
  isDense?: boolean;
  /** How many attempts it speaks for. */
  count?: number | undefined;
}

export function ToolStatusPill({ status, isDense = false, count = 1 }: ToolStatusPillProps) {
  const t = useT();
  const isQuiet = isDense && status === 'ok';
  return (
    <span className="tovrane-tool-status" data-status={status}>
      {count > 1 && (
        <span className="tovrane-tool-count" title={t('tools.ranTimes', { count })}>
          ×{count}
        </span>
      )}
      {status === 'running' && <Spinner color="current" className="size-3" />}
      {status === 'ok' && !isQuiet && <Check aria-hidden="true" size={13} />}
      {status === 'error' && <TriangleAlert aria-hidden="true" size={13} />}
      <span className={isQuiet ? 'sr-only' : undefined}>{t(TOOL_STATUS_LABEL_KEYS[status])}</span>
    </span>
  );
}
