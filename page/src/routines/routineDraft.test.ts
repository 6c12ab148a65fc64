/*
 * Checks the pure functions behind the routine form and list: validation, the bodies sent on
 * create and update, sorting, the end date and the choice of goals. All cases start from the
 * fixtures below and change a few fields. The clock is fixed and passed in, because whether a date
 * is over depends on the zone: at that instant it is 2027-01-01 in Auckland but still 2026-12-31
 * in UTC.
 */
import type { Routine } from '@tovrane/shared/models';
import { expect, test } from 'vitest';
import { translate } from '../text/translation';
import {
  emptyRoutineForm,
  goalOptions,
  routineFormFromRoutine,
  routinePatch,
  routinePayload,
  validateRoutineDraft,
  type RoutineDraft,
} from './routineDraft';
import { routineHasEnded, routinesOfBot } from './routineList';

/**
 * Its end date already lies before the fixed clock, which lets the first case below show that a
 * saved past date is accepted as long as it is unchanged.
 */
const ROUTINE: Routine = {
  id: 'digest',
  botId: 'ada',
  name: 'Digest',
  cron: '0 8 * * 1-5',
  timezone: 'Pacific/Auckland',
  endsOn: '2026-12-24',
  prompt: 'Sum it up.',
  skillId: null,
  skillParams: null,
  enabled: true,
  lastRunAt: null,
  lastStatus: null,
  origin: 'OPERATOR',
  goalId: 'ship',
};
/**
 * Has a null prompt, which the form holds as an empty string.
 */
const SKILL_ROUTINE: Routine = { ...ROUTINE, prompt: null, skillId: 'tiles' };

/** In Auckland the new year has begun. */
const NOW = new Date('2026-12-31T20:00:00Z');

// The two end dates around the new year differ by the zone: 2026-12-31 is yesterday in Auckland
// and refused, 2027-01-01 is today and allowed.
test.each<[Partial<RoutineDraft>, string | null]>([
  [{}, null],
  [{ name: '  ' }, 'Give the routine a name.'],
  [{ cron: '' }, 'Choose when the routine should repeat.'],
  [{ cron: '0 9 * *' }, 'Choose when the routine should repeat.'],
  [{ timezone: 'Mars/Olympus_Mons' }, 'Choose a timezone from the list.'],
  [{ endsOn: '2027-02-30' }, 'Choose a valid end date.'],
  [{ endsOn: '2026-12-31' }, 'Choose an end date that is today or later.'],
  [{ endsOn: '2027-01-01' }, null],
  [{ prompt: '\n' }, 'Say what the bot should do when it runs.'],
])('a routine with %j: %s', (changes, problem) => {
  const draft = { ...routineFormFromRoutine(ROUTINE), ...changes };
  expect(validateRoutineDraft(draft, ROUTINE, translate, NOW)).toBe(problem);
});

// In the first case the trimmed texts equal the saved ones, so there is nothing to send. In the
// last one the prompt did change, but it is dropped because the routine runs a skill.
test.each<[Routine, Partial<RoutineDraft>, object | null]>([
  [ROUTINE, { name: ' Digest ', prompt: 'Sum it up.\n' }, null],
  [ROUTINE, { endsOn: null, goalId: null }, { endsOn: null, goalId: null }],
  [ROUTINE, { name: ' News', cron: '0 9 * * *' }, { name: 'News', cron: '0 9 * * *' }],
  [SKILL_ROUTINE, { prompt: 'Do something else.' }, null],
])('saving sends only what was changed (%#)', (routine, changes, patch) => {
  expect(routinePatch({ ...routineFormFromRoutine(routine), ...changes }, routine)).toEqual(patch);
});

test('a routine that runs a skill needs no prompt, and a new one names a goal only if it has one', () => {
  const saved = routineFormFromRoutine(SKILL_ROUTINE);
  expect(validateRoutineDraft(saved, SKILL_ROUTINE, translate, NOW)).toBeNull();
  const draft = { ...emptyRoutineForm('UTC'), name: 'Tea ', cron: '0 16 * * *', prompt: 'Brew.' };
  // toEqual overlooks a key that is undefined but not one that is null, so a `goalId` of null in
  // the body would fail here.
  expect(routinePayload(draft, 'ada')).toEqual({
    botId: 'ada',
    name: 'Tea',
    cron: '0 16 * * *',
    timezone: 'UTC',
    endsOn: null,
    prompt: 'Brew.',
  });
});

test('a bot’s own routines stand below those that the person gave it', () => {
  const routines: Routine[] = [
    { ...ROUTINE, id: 'a', name: 'Alpha', origin: 'BOT' },
    { ...ROUTINE, id: 'c', name: 'Beta' },
    { ...ROUTINE, id: 'b', name: 'Beta' },
    { ...ROUTINE, id: 'other', botId: 'otto' },
  ];
  // Alpha comes last despite its name because origin is compared first. The two Betas tie on name
  // and fall back to the id, and the routine of another bot is filtered out.
  expect(routinesOfBot(routines, 'ada').map(({ id }) => id)).toEqual(['b', 'c', 'a']);
});

// The same date gives both answers: 2026-12-31 is before Auckland's today but equal to UTC's. An
// unknown zone or no end date counts as not over.
test.each([
  ['2026-12-31', 'Pacific/Auckland', true],
  ['2026-12-31', 'UTC', false],
  ['2020-01-01', 'Mars/Olympus_Mons', false],
  [null, 'UTC', false],
])('the last day %s in %s is over: %s', (endsOn, timezone, hasEnded) => {
  expect(routineHasEnded({ endsOn, timezone }, NOW)).toBe(hasEnded);
});

test('a routine keeps the goal that it has reached, and no other closed one can be chosen', () => {
  const goals = [
    { id: 'ship', title: 'Ship it', status: 'ACHIEVED' },
    { id: 'rest', title: 'Rest', status: 'ACTIVE' },
    { id: 'move', title: 'Move', status: 'ABANDONED' },
  ] as const;
  const offered = (routine: Routine | null) => goalOptions(goals, routine).map(({ id }) => id);
  // `ship` is offered because it is the routine's own goal, although it is not active. Without a
  // routine there is no own goal, so just `rest` remains.
  expect(offered(ROUTINE)).toEqual(['ship', 'rest']);
  expect(offered(null)).toEqual(['rest']);
});
