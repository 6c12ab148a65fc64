import { expect, test } from 'vitest';
import { createGroupSaver } from './createGroupSaver';

test('a group whose bot could not move in is not made twice', async () => {
  const asked: string[] = [];
  const answer = (call: string, ok = true) => {
    asked.push(call);
    return Promise.resolve(
      ok ? { ok, value: { id: 'home' } } : { ok, failure: { code: 'NETWORK' } },
    );
  };
  let isOnline = false;
  const save = createGroupSaver({ group: null, forBotId: 'ada' }, {
    createNewGroup: ({ name }: { name: string }) => answer(`create ${name}`),
    saveGroup: (id: string, { name }: { name: string }) => answer(`save ${id} ${name}`),
    saveBot: (id: string, { groupId }: { groupId: string }) =>
      answer(`move ${id} to ${groupId}`, isOnline),
  } as never);

  expect((await save({ name: 'Hom', instructions: '' })).ok).toBe(false);
  isOnline = true;
  expect((await save({ name: 'Home', instructions: '' })).ok).toBe(true);
  expect(asked).toEqual(['create Hom', 'move ada to home', 'save home Home', 'move ada to home']);
});
