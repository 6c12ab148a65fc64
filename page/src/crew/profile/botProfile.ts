import type { Bot } from '@tovrane/shared/models';
import type { UpdateBotBody } from '@tovrane/shared/rest';
import {
  botDraftChanged,
  botDraftFromBot,
  botProfilePatch,
  type BotProfileDraft,
} from '../model/botProfileDraft';

/** All that the profile pane edits of a bot. */
export interface BotProfile {
  draft: BotProfileDraft;
  /** Null codes with the account's coding model, or else with the bot's own. */
  codingModelId: string | null;
  /** Null is the speech provider's default. */
  voiceId: string | null;
}

export const savedProfile = (bot: Bot): BotProfile => ({
  draft: botDraftFromBot(bot),
  codingModelId: bot.codingModelId ?? null,
  voiceId: bot.voiceId,
});

export const profileChanged = (profile: BotProfile, saved: BotProfile): boolean =>
  botDraftChanged(profile.draft, saved.draft) ||
  profile.codingModelId !== saved.codingModelId ||
  profile.voiceId !== saved.voiceId;

/** Only what differs: the rest may have changed meanwhile in another window. */
export const profilePatch = (
  { draft, codingModelId, voiceId }: BotProfile,
  saved: BotProfile,
): UpdateBotBody => ({
  ...botProfilePatch(draft, saved.draft),
  ...(codingModelId !== saved.codingModelId && { codingModelId }),
  ...(voiceId !== saved.voiceId && { voiceId }),
});

/** What was changed while `sent` was being saved stays; the rest is as the orchestrator has it now. */
export const afterSaving = (
  profile: BotProfile,
  sent: BotProfile,
  saved: BotProfile,
): BotProfile => ({
  ...newerFields(profile, sent, saved),
  draft: newerFields(profile.draft, sent.draft, saved.draft),
});

function newerFields<Fields extends object>(now: Fields, sent: Fields, saved: Fields): Fields {
  const fields = Object.keys(saved) as (keyof Fields)[];
  const changed = fields.filter((field) => now[field] !== sent[field]);
  return { ...saved, ...Object.fromEntries(changed.map((field) => [field, now[field]])) };
}
