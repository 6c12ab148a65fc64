/*
 * Runs the group saver against a fake crew that writes each call down as text, so the tests can
 * compare the exact requests and their order. Creating and saving a group succeed here in every
 * case; switching `world.isOnline` off fails only the bot's move.
 */
import { expect, test } from 'vitest';
import { createGroupSaver } from './createGroupSaver';

function openDialog(group: object | null) {
  const asked: string[] = [];
  const world = { asked, isOnline: true };
  const answer = (call: string, value: object, ok = true) => {
    asked.push(call);
    return Promise.resolve(ok ? { ok, value } : { ok, failure: { code: 'NETWORK' } });
  };
  const save = createGroupSaver(
    { group, forBotId: 'ada' } as never,
    {
      createNewGroup: (draft: object) =>
        answer(`create ${JSON.stringify(draft)}`, { id: 'home', ...draft }),
      saveGroup: (id: string, changes: object) =>
        answer(`save ${id} ${JSON.stringify(changes)}`, { id, ...changes }),
      // Reads `world.isOnline` when called, so a test can change it between two tries of the same
      // saver.
      saveBot: (id: string, { groupId }: { groupId: string }) =>
        answer(`move ${id} to ${groupId}`, {}, world.isOnline),
    } as never,
  );
  return { world, save };
}

test('a group whose bot could not move in is not made twice', async () => {
  const { world, save } = openDialog(null);
  world.isOnline = false;
  expect((await save({ name: 'Hom', instructions: '' })).ok).toBe(false);
  world.isOnline = true;
  expect((await save({ name: 'Home', instructions: '' })).ok).toBe(true);
  // The second try renames `home` instead of creating again, and leaves out the unchanged
  // instructions. The move is sent again because it had failed.
  expect(world.asked).toEqual([
    'create {"name":"Hom","instructions":""}',
    'move ada to home',
    'save home {"name":"Home"}',
    'move ada to home',
  ]);
});

test('renaming a group sends its name alone, and changing nothing sends nothing', async () => {
  const { world, save } = openDialog({ id: 'home', name: 'Home', instructions: 'Be kind.' });
  expect((await save({ name: 'Home', instructions: 'Be kind.' })).ok).toBe(true);
  await save({ name: 'House', instructions: 'Be kind.' });
  expect(world.asked).toEqual(['save home {"name":"House"}']);
});
