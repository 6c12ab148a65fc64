/*
 * Checks how bodies for bots, groups and onboarding treat null, missing, padded and conflicting
 * fields.
 */
import { expect, test } from 'vitest';
import { BotThreadSchema, UpdateBotBodySchema } from './bots';
import { CreateBotGroupBodySchema } from './groups';
import { UpdateOnboardingBodySchema } from './onboarding';

// Null has to survive parsing as a value, distinct from a field left out.
test('a bot leaves its group by a change of that field alone', () => {
  expect(UpdateBotBodySchema.parse({ groupId: null })).toEqual({ groupId: null });
});

test('a thread of an older orchestrator has nothing to preview', () => {
  expect(BotThreadSchema.parse({ id: 't1' })).toEqual({ id: 't1', preview: null });
});

// Trimming runs before the length checks: 67 characters come down to 64 and pass, three blanks
// come down to none and fail.
test('a group keeps its name without the blanks around it', () => {
  const name = 'g'.repeat(64);
  expect(CreateBotGroupBodySchema.parse({ name: `  ${name} ` })).toEqual({ name });
  expect(CreateBotGroupBodySchema.safeParse({ name: '   ' }).success).toBe(false);
});

test.each([{}, { reply: 'TASK' }, { welcomeSeen: true, discovery: 'LEARNING' }])(
  'progress may be reported as %o',
  (body) => {
    expect(UpdateOnboardingBodySchema.parse(body)).toEqual(body);
  },
);

// `toMatchObject` also compares the array's length, so exactly one issue may be raised, placed on
// `reply`.
test.each([{ welcomeSeen: true }, { discovery: 'COMPLETE' }])(
  'a reply to the welcome is not mixed with %o',
  (progress) => {
    const { error } = UpdateOnboardingBodySchema.safeParse({ reply: 'TOUR', ...progress });
    expect(error?.issues).toMatchObject([
      { message: 'A reply is an update of its own.', path: ['reply'] },
    ]);
  },
);
