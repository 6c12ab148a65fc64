import type { Locale } from '@tovrane/shared/locale';
import type { MemoryRow } from '@tovrane/shared/rest';
import type { Translate } from '../../text/createTranslation';

/** When and how a bot came to know something. */
export function memoryProvenance(
  { status, source, createdAt }: Pick<MemoryRow, 'status' | 'source' | 'createdAt'>,
  botName: string,
  { translate, locale }: { translate: Translate; locale: Locale },
): string {
  const when = new Intl.DateTimeFormat(locale, { month: 'short', day: 'numeric' }).format(
    new Date(createdAt),
  );
  // What isn't certain yet is called so, whoever said it.
  if (status === 'CANDIDATE') return translate('experience.memoryView.tentative', { when });
  if (source === 'TOLD') return translate('experience.memoryView.youTold', { botName, when });
  return translate('experience.memoryView.learnedInConversation', { when });
}
