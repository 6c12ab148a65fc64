import { expect, test } from 'vitest';
import { insertDictation } from './insertDictation';

test.each([
  ['Hello|', 'Hello world|'],
  ['|', 'world|'],
  ['Hello |again', 'Hello world| again'],
  ['Hello\n|\n', 'Hello\nworld|\n'],
])('said at the caret of %j it gives %j', (before, after) => {
  const { draft, caret } = insertDictation(
    { draft: before.replace('|', ''), caret: before.indexOf('|') },
    'world',
  );
  expect(`${draft.slice(0, caret)}|${draft.slice(caret)}`).toBe(after);
});
