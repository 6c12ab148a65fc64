import type { ShownToolStatus } from '../messages/partRenderers';
import { truncateWithCount } from '../messages/toolText';
import type { ToolCallRow } from '../messages/transcriptRow';
import type { Translate } from '../text/createTranslation';
import { toolOutputPreview } from './toolOutputPreview';

export const isFailure = (status: ShownToolStatus): boolean =>
  status === 'error' || status === 'denied' || status === 'incomplete';

/** Why a call did not do what it should. */
export function toolFailureText(
  { detail, output }: ToolCallRow,
  status: ShownToolStatus,
  translate: Translate,
): string {
  if (status === 'incomplete') return translate('tools.failure.incomplete');
  const reason = detail ? truncateWithCount(detail, 800) : toolOutputPreview(output);
  if (reason) return reason;
  return translate(status === 'denied' ? 'tools.failure.declined' : 'tools.failure.failed');
}
