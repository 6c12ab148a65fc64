/*
 * Builds the texts for a snapshot: its date, its size, the line that joins them, and the reason
 * why an action was refused.
 */
import type { ComputerSnapshot } from '@tovrane/shared/rest';
import type { ApiFailure } from '../../api/apiFailure';
import { errorBodyCode } from '../../api/errorBody';
import type { Translate } from '../../text/createTranslation';

export const snapshotDateLabel = (takenAt: string, locale: string): string =>
  new Date(takenAt).toLocaleString(locale, {
    month: 'short',
    day: 'numeric',
    hour: 'numeric',
    minute: '2-digit',
  });

const UNITS = ['byte', 'kilobyte', 'megabyte', 'gigabyte', 'terabyte'];

export function snapshotSizeText(bytes: number, locale: string): string {
  let value = bytes;
  let unit = 0;
  // Stops at the last unit, so a huge value grows in terabytes and does not run past the list. For
  // 1536 bytes, one division gives 1.5 and unit 1, which reads "1.5 kB"; 512 is never divided.
  while (value >= 1024 && unit < UNITS.length - 1) {
    value /= 1024;
    unit += 1;
  }
  return value.toLocaleString(locale, {
    style: 'unit',
    unit: UNITS[unit],
    unitDisplay: 'short',
    maximumFractionDigits: value < 10 && unit > 0 ? 1 : 0,
  });
}

export function snapshotLine(
  { takenAt, sizeBytes }: ComputerSnapshot,
  t: Translate,
  locale: string,
): string {
  // An unknown size adds nothing, not even the separator. A size of 0 is known and is shown.
  const size = sizeBytes === null ? '' : ` · ${snapshotSizeText(sizeBytes, locale)}`;
  return t('settings.computer.savedOn', { date: snapshotDateLabel(takenAt, locale), size });
}

/** Why a save or a restore did not start. */
export function snapshotFailureText({ code, message, detail }: ApiFailure, t: Translate): string {
  if (code === 'CONFLICT') {
    const reason = errorBodyCode(detail);
    if (reason === 'COMPUTER_BUSY') return t('settings.computer.busy');
    if (reason === 'SNAPSHOT_UNAVAILABLE') return t('api.apiError.thatIsNoLongerAvailable');
  }
  return message;
}
