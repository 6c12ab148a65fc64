import type { BotGroup } from '@tovrane/shared/models';
import type { MutationResult } from '../live/createCrewOperations';
import type { useCrew } from '../live/CrewContext';
import type { GroupDialogRequest } from '../navigation/roomDialogs';
import { changedFields, hasFields } from '../store/formFields';

type Crew = Pick<ReturnType<typeof useCrew>, 'createNewGroup' | 'saveGroup' | 'saveBot'>;
type GroupDraft = Pick<BotGroup, 'name' | 'instructions'>;

/** Saves what one opening of the group dialog holds, as often as the person tries. */
export function createGroupSaver({ group, forBotId }: GroupDialogRequest, crew: Crew) {
  // A group that was made stays, though its bot could not move in: trying again must not make two.
  let saved = group;

  async function saveGroup(draft: GroupDraft): Promise<MutationResult<BotGroup>> {
    if (!saved) return crew.createNewGroup(draft);
    const changes = changedFields(draft, saved);
    return hasFields(changes) ? crew.saveGroup(saved.id, changes) : { ok: true, value: saved };
  }

  return async (draft: GroupDraft): Promise<MutationResult<unknown>> => {
    const result = await saveGroup(draft);
    if (!result.ok) return result;
    saved = result.value;
    return group === null && forBotId !== undefined
      ? crew.saveBot(forBotId, { groupId: saved.id })
      : result;
  };
}
