import type { Translate } from '../text/createTranslation';
import type { Schedule } from './scheduleParts';
import { isKnownZone, todayInZone } from './zoneDates';

/** The first thing that keeps a schedule from being saved, in words. `saved` is what is changed. */
export function scheduleProblem(
  { cron, timezone, endsOn }: Schedule,
  saved: Pick<Schedule, 'endsOn'> | null,
  t: Translate,
  now = new Date(),
): string | null {
  if (cron.trim().split(/\s+/).length !== 5) {
    return t('routines.routinesState.chooseWhenTheRoutineShould');
  }
  if (!isKnownZone(timezone)) return t('routines.routinesState.chooseATimezoneFromThe');
  if (endsOn === null) return null;
  if (!isRealDate(endsOn)) return t('routines.routinesState.chooseAValidEndDate');
  // What has ended can still be changed in other ways.
  if (endsOn !== saved?.endsOn && endsOn < todayInZone(timezone, now)) {
    return t('routines.routinesState.chooseAnEndDateThat');
  }
  return null;
}

/** 30 February reads as a day in March. */
function isRealDate(date: string): boolean {
  const day = new Date(`${date}T00:00:00Z`);
  return !Number.isNaN(day.getTime()) && day.toISOString().startsWith(`${date}T`);
}
