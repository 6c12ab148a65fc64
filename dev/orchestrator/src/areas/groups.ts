/*
 * Keeps the groups that bots are sorted into. Membership is stored on the bots as groupId, so
 * deleting a group also means changing its members.
 */
import { newGroup } from '../crew/newGroup';
import { serve } from '../http/endpoint';
import type { Area, Services } from './area';

export function groups({ state, announce }: Services): Area {
  /** Groups have no frame of their own: pages read them again when a bot changes. */
  function announceGroup(members = state.bots.all) {
    // Any one bot will do to carry the news. A group without members borrows the first bot of all,
    // and with no bots nothing is announced.
    const bot = members[0] ?? state.bots.all[0];
    if (bot) announce('bots.changed', { botId: bot.id, change: 'updated' });
  }
  const membersOf = (groupId: string) => state.bots.all.filter((bot) => bot.groupId === groupId);

  const endpoints = [
    serve('GET /groups', () => state.groups.all.toSorted((a, b) => a.sortOrder - b.sortOrder)),
    serve('POST /groups', ({ body }) => {
      const group = newGroup(state, body);
      state.groups.add(group);
      announceGroup();
      return group;
    }),
    serve('PATCH /groups/:id', ({ parameters: { id }, body }) => {
      const group = state.groups.change(id, body);
      announceGroup(membersOf(id));
      return group;
    }),
    serve('DELETE /groups/:id', ({ parameters: { id } }) => {
      state.groups.remove(id);
      // Collected before the loop clears groupId, since afterwards nobody would be found to
      // announce.
      const members = membersOf(id);
      for (const bot of members) state.bots.change(bot.id, { groupId: null });
      announceGroup(members);
    }),
  ];
  return { endpoints };
}
