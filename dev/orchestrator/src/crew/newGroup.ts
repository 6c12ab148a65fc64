import type { BotGroup } from '@tovrane/shared/models';
import { newId } from '../state/newId';
import type { State } from '../state/state';

/** A group at the end of the list. */
export function newGroup(
  { person, groups }: State,
  fields: Partial<BotGroup> & Pick<BotGroup, 'name'>,
): BotGroup {
  const now = new Date();
  return {
    id: newId('group'),
    userId: person.id,
    instructions: '',
    sortOrder: Math.max(0, ...groups.all.map(({ sortOrder }) => sortOrder)) + 1,
    collapsed: false,
    createdAt: now,
    updatedAt: now,
    ...fields,
  };
}
