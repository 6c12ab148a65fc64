import type { Translate } from './createTranslation';

/** How long ago something was, in the one unit that says it best. */
export function timeAgoText(then: Date, t: Translate, now = new Date()): string {
  const seconds = Math.round((now.getTime() - then.getTime()) / 1000);
  // The orchestrator's clock may be a little ahead of this one.
  if (seconds < 60) return t('routines.routinesState.justNow');
  const minutes = Math.round(seconds / 60);
  if (minutes < 60) return t('routines.ago.minutes', { n: minutes });
  const hours = Math.round(minutes / 60);
  if (hours < 48) return t('routines.ago.hours', { n: hours });
  return t('routines.ago.days', { n: Math.round(hours / 24) });
}
