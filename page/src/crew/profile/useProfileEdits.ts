import type { Bot } from '@tovrane/shared/models';
import { dequal } from 'dequal';
import { useCrew } from '../../live/CrewContext';
import { useKept } from '../../store/useKept';
import { useT } from '../../text/translation';
import { apiFailureText } from '../model/apiFailureText';
import { afterSaving, profilePatch, savedProfile, type BotProfile } from './botProfile';

interface ProfileEdits {
  profile: BotProfile;
  /** What the bot was like when the edits began. */
  saved: BotProfile;
  /** What is being saved. */
  sent?: BotProfile;
  failure?: string;
}

/** What a person has changed of a bot's profile and not saved, field by field. */
export function useProfileEdits(bot: Bot) {
  const t = useT();
  const { saveBot } = useCrew();
  const saved = savedProfile(bot);
  const [kept, keep] = useKept<ProfileEdits>(`profile of ${bot.id}`);
  // What was saved in another window takes the place of every edit; other news of the bot don't.
  const isCurrent = kept && (kept.sent !== undefined || dequal(kept.saved, saved));
  const edits = isCurrent ? kept : { profile: saved, saved };

  return {
    saved,
    profile: edits.profile,
    isSaving: edits.sent !== undefined,
    failure: edits.failure,
    edit: (changes: Partial<BotProfile>) =>
      keep({ ...edits, profile: { ...edits.profile, ...changes } }),
    discard: () => keep(undefined),
    async save() {
      const sent = edits.profile;
      keep({ profile: sent, saved, sent });
      const result = await saveBot(bot.id, profilePatch(sent, saved));
      // Whoever typed on meanwhile keeps that.
      keep(({ profile } = { profile: sent, saved }) => {
        if (!result.ok) return { profile, saved, failure: apiFailureText(result.failure, t) };
        const answered = savedProfile({ ...bot, ...result.value });
        return { profile: afterSaving(profile, sent, answered), saved: answered };
      });
    },
  };
}
