// What a person has changed of a bot's profile and not saved. It stays while they look at the
// bot's memory, at another bot or at the work.
import type { Bot } from '@tovrane/shared/models';
import { dequal } from 'dequal';
import { useCrew } from '../../live/CrewContext';
import { createStore, useStorePart } from '../../store/store';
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

const editsByBot = createStore<ReadonlyMap<string, ProfileEdits>>(new Map());

const keep = (botId: string, edits: ProfileEdits) =>
  editsByBot.set(new Map(editsByBot.get()).set(botId, edits));

export function useProfileEdits(bot: Bot) {
  const t = useT();
  const { saveBot } = useCrew();
  const saved = savedProfile(bot);
  const kept = useStorePart(editsByBot, (all) => all.get(bot.id));
  // What was saved in another window takes the place of every edit; other news of the bot don't.
  const isCurrent = kept && (kept.sent !== undefined || dequal(kept.saved, saved));
  const edits = isCurrent ? kept : { profile: saved, saved };

  return {
    saved,
    profile: edits.profile,
    isSaving: edits.sent !== undefined,
    failure: edits.failure,
    edit: (changes: Partial<BotProfile>) =>
      keep(bot.id, { ...edits, profile: { ...edits.profile, ...changes } }),
    discard: () => keep(bot.id, { profile: saved, saved }),
    async save() {
      const sent = edits.profile;
      keep(bot.id, { profile: sent, saved, sent });
      const result = await saveBot(bot.id, profilePatch(sent, saved));
      // Whoever typed on meanwhile keeps that.
      const { profile } = editsByBot.get().get(bot.id)!;
      if (result.ok) {
        const answered = savedProfile({ ...bot, ...result.value });
        keep(bot.id, { profile: afterSaving(profile, sent, answered), saved: answered });
      } else {
        keep(bot.id, { profile, saved, failure: apiFailureText(result.failure, t) });
      }
    },
  };
}
