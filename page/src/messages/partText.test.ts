import { expect, test } from 'vitest';
import { spokenTexts } from './partText';

test('what a bot only thought is no part of what it says', () => {
  expect(
    spokenTexts([
      { type: 'reasoning-block', text: 'They want a table' },
      { type: 'text', text: '<think>or a list</think>Here it is.' },
      { type: 'tool-activity', calls: [] },
    ]),
  ).toEqual(['Here it is.']);
});
