import type { WorkUsage } from '@tovrane/shared/work';
import type { Translate } from '../text/createTranslation';

/** What the bots spent on a piece of work; null while they haven't begun. */
export function workUsageText(usage: WorkUsage, t: Translate): string | null {
  if (usage.turns === 0) return null;
  return t('work.usage', {
    turns: t('work.usage.turns', { count: usage.turns }),
    input: formatTokenCount(usage.inputTokens),
    output: formatTokenCount(usage.outputTokens),
  });
}

export function formatTokenCount(count: number): string {
  if (count < 1000) return String(count);
  if (count < 10_000) return `${Math.round(count / 100) / 10}k`;
  if (count < 1_000_000) return `${Math.round(count / 1000)}k`;
  return `${Math.round(count / 100_000) / 10}M`;
}
