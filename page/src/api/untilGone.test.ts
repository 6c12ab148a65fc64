import { expect, test } from 'vitest';
import { ApiRequestError, apiFailureForStatus } from './apiFailure';
import { untilGone } from './untilGone';

const NO_ANSWER = undefined;

test.each<[string, (number | undefined)[], string]>([
  ['was deleted by somebody else', [404], 'done'],
  ['was deleted, though the answer got lost', [NO_ANSWER, 404], 'done'],
  ['was out of reach for a moment', [NO_ANSWER, 200], 'done'],
  ['is out of reach', [NO_ANSWER, NO_ANSWER], 'NETWORK'],
  ['may not be deleted', [409], 'CONFLICT'],
])('what %s', async (_what, answers, expected) => {
  async function remove() {
    const status = answers.shift();
    if (status !== 200) throw new ApiRequestError(apiFailureForStatus(status));
  }
  const outcome = untilGone(remove).then(
    () => 'done',
    (error: ApiRequestError) => error.failure.code,
  );
  expect(await outcome).toBe(expected);
  expect(answers).toEqual([]);
});
