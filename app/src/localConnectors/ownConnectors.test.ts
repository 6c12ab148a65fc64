import { expect, test } from 'vitest';
import { createOwnConnectors } from './ownConnectors';

const LIST = { status: 200, connectors: [{ id: 'shop' }] };
const REFUSED = { status: 401 };
const DOWN = { status: 503 };
const SESSION = { address: 'https://crew.example', token: 'token', isOwn: true };

test.each([
  ['while nobody answers', [LIST, DOWN], SESSION, true],
  ['when one answer is lost', [DOWN, DOWN, LIST], SESSION, true],
  ['when nobody ever answered', [DOWN, DOWN, DOWN], SESSION, 'no answer'],
  [
    'when another session was theirs',
    [LIST, DOWN, DOWN],
    { ...SESSION, token: 'new' },
    'no answer',
  ],
  ['since the session was refused', [REFUSED, DOWN, DOWN], SESSION, 'no answer'],
  ['once the session is refused', [LIST, REFUSED, DOWN], SESSION, 'no answer'],
])('a folder is the person’s own %s: %j', async (_when, answers, session, expected) => {
  const own = createOwnConnectors(async () => {
    const { status, ...body } = answers.shift()!;
    return Response.json(body, { status });
  });
  await own.list(SESSION).catch(() => {});
  expect(await own.isOwn(session, 'shop').catch(() => 'no answer')).toBe(expected);
});
