import type { BotGroup } from '@tovrane/shared/models';
import type { MutationResult } from '../live/createCrewOperations';
import type { useCrew } from '../live/CrewContext';
import type { GroupDialogRequest } from '../navigation/roomDialogs';

type Crew = Pick<ReturnType<typeof useCrew>, 'createNewGroup' | 'saveGroup' | 'saveBot'>;

/** Saves what one opening of the group dialog holds, as often as the person tries. */
export function createGroupSaver({ group, forBotId }: GroupDialogRequest, crew: Crew) {
  // A group that was made stays, though its bot could not move in: trying again must not make two.
  let saved: BotGroup | null = group;

  return async (draft: {
    name: string;
    instructions: string;
  }): Promise<MutationResult<unknown>> => {
    const result = await (saved ? crew.saveGroup(saved.id, draft) : crew.createNewGroup(draft));
    if (!result.ok) return result;
    saved = result.value;
    return group === null && forBotId !== undefined
      ? crew.saveBot(forBotId, { groupId: saved.id })
      : result;
  };
}
