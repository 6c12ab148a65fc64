/*
 * Turns a routine's last run into the text and colour of a chip, with the run's age added once it
 * is over.
 */
import type { RunStatus } from '@tovrane/shared/enums';
import type { Translate } from '../../text/createTranslation';
import { timeAgoText } from '../../text/timeAgoText';

interface LastRun {
  lastRunAt: Date | null;
  lastStatus: RunStatus | null;
}

interface RunChip {
  label: string;
  tone: 'default' | 'accent' | 'success' | 'danger';
}

/** How a routine went the last time. */
export function lastRunChip(
  { lastRunAt, lastStatus }: LastRun,
  t: Translate,
  now = new Date(),
): RunChip {
  // Either value missing counts as never run.
  if (lastRunAt === null || lastStatus === null) {
    return { label: t('routines.routinesState.neverRun'), tone: 'default' };
  }
  const when = timeAgoText(lastRunAt, t, now);
  // There is no default case, so a status added to RunStatus fails type checking here until it
  // gets a chip.
  switch (lastStatus) {
    case 'RUNNING':
      return { label: t('routines.routinesState.running'), tone: 'accent' };
    case 'PENDING':
      return { label: t('routines.routinesState.queued'), tone: 'accent' };
    case 'SUCCEEDED':
      return { label: t('routines.run.succeeded', { when }), tone: 'success' };
    case 'FAILED':
      return { label: t('routines.run.failed', { when }), tone: 'danger' };
    case 'CANCELLED':
      return { label: t('routines.run.cancelled', { when }), tone: 'default' };
  }
}
