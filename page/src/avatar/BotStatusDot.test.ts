import { expect, test } from 'vitest';
import { translate } from '../text/translation';
import { botStatusLabel } from './BotStatusDot';

test.each([
  ['IDLE', 0, 'Idle'],
  ['IDLE', 4, '4 unread'],
  ['ACTING', 2, 'Acting · 2 unread'],
] as const)('a bot that is %s with %i new messages is called “%s”', (status, unread, expected) => {
  expect(botStatusLabel(status, unread, translate)).toBe(expected);
});
