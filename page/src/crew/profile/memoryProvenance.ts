import type { MemoryRow } from '@tovrane/shared/rest';
import { dayText } from '../../text/dateFormat';
import { translate } from '../../text/translation';

/** When and how a bot came to know something. */
export function memoryProvenance(
  { status, source, createdAt }: Pick<MemoryRow, 'status' | 'source' | 'createdAt'>,
  botName: string,
): string {
  const when = dayText(createdAt);
  // What isn't certain yet is called so, whoever said it.
  if (status === 'CANDIDATE') return translate('experience.memoryView.tentative', { when });
  if (source === 'TOLD') return translate('experience.memoryView.youTold', { botName, when });
  return translate('experience.memoryView.learnedInConversation', { when });
}
