import type { Routine } from '@tovrane/shared/models';
import { isKnownZone, todayInZone } from '../schedule/zoneDates';

const compare = new Intl.Collator().compare;

/** First what the person set up, then what the bot gave itself to do. */
export const routinesOfBot = (routines: readonly Routine[], botId: string): Routine[] =>
  routines
    .filter((routine) => routine.botId === botId)
    .toSorted(
      (a, b) =>
        Number(a.origin === 'BOT') - Number(b.origin === 'BOT') ||
        compare(a.name, b.name) ||
        compare(a.id, b.id),
    );

/** On its last day a routine still runs. */
export const routineHasEnded = (
  { endsOn, timezone }: Pick<Routine, 'endsOn' | 'timezone'>,
  now: Date,
): boolean => endsOn !== null && isKnownZone(timezone) && endsOn < todayInZone(timezone, now);

export const isUnderWay = ({ lastStatus }: Pick<Routine, 'lastStatus'>): boolean =>
  lastStatus === 'RUNNING' || lastStatus === 'PENDING';
