import type { TaskCard } from '@tovrane/shared/work';
import type { Translate } from '../../text/createTranslation';

/** How often a repeating task was done lately; null for any other, and before its first time. */
export function seriesChipText({ series }: Pick<TaskCard, 'series'>, t: Translate): string | null {
  if (!series || series.recent.total === 0) return null;
  return t('work.series.chip', series.recent);
}
