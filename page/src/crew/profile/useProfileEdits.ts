import type { Bot } from '@tovrane/shared/models';
import { useCrew } from '../../live/CrewContext';
import { useRemembered } from '../../store/useRemembered';
import { useT } from '../../text/translation';
import { apiFailureText } from '../model/apiFailureText';
import {
  changesOf,
  NO_CHANGES,
  profilePatch,
  savedProfile,
  withChanges,
  type BotProfile,
  type ProfileChanges,
} from './botProfile';

interface ProfileEdits {
  changes: ProfileChanges;
  /** What is being saved. The changes come on top of it. */
  sent?: ProfileChanges;
  failure?: string;
}

const NO_EDITS: ProfileEdits = { changes: NO_CHANGES };

/** A bot's profile with what a person has changed of it and not saved. */
export function useProfileEdits(bot: Bot) {
  const t = useT();
  const { saveBot } = useCrew();
  const [edits = NO_EDITS, remember] = useRemembered<ProfileEdits>(`profile of ${bot.id}`);
  const { changes, sent, failure } = edits;
  const saved = savedProfile(bot);
  const beneath = withChanges(saved, sent ?? NO_CHANGES);
  const profile = withChanges(beneath, changes);

  return {
    saved,
    profile,
    isSaving: sent !== undefined,
    failure,
    edit: (next: Partial<BotProfile>) =>
      remember({ ...edits, changes: changesOf({ ...profile, ...next }, beneath) }),
    discard: () => remember(undefined),
    async save() {
      remember({ changes: NO_CHANGES, sent: changes });
      const result = await saveBot(bot.id, profilePatch(profile, saved));
      remember(({ changes: since } = NO_EDITS) =>
        result.ok
          ? { changes: since }
          : { changes: withChanges(changes, since), failure: apiFailureText(result.failure, t) },
      );
    },
  };
}
