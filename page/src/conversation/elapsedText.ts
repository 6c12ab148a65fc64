import type { Translate } from '../text/createTranslation';

export function elapsedText(milliseconds: number, translate: Translate): string {
  const seconds = Math.max(0, Math.floor(milliseconds / 1000));
  const m = Math.floor(seconds / 60);
  const s = seconds % 60;
  if (m === 0) return translate('working.seconds', { s });
  return s === 0
    ? translate('working.minutes', { m })
    : translate('working.minutesSeconds', { m, s });
}
