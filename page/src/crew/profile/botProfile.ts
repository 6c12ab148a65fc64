import type { Bot } from '@tovrane/shared/models';
import type { UpdateBotBody } from '@tovrane/shared/rest';
import { changedFields } from '../../store/formFields';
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

export function profilePatch(profile: BotProfile, saved: BotProfile): UpdateBotBody {
  const { draft: _, ...choices } = changedFields(profile, saved);
  return { ...botProfilePatch(profile.draft, saved.draft), ...choices };
}

/** What a person has changed of a profile and not saved: whatever else is saved meanwhile shows. */
export type ProfileChanges = Partial<Omit<BotProfile, 'draft'>> & {
  draft: Partial<BotProfileDraft>;
};

export const NO_CHANGES: ProfileChanges = { draft: {} };

export const changesOf = (profile: BotProfile, saved: BotProfile): ProfileChanges => ({
  ...changedFields(profile, saved),
  draft: changedFields(profile.draft, saved.draft),
});

export const withChanges = <Profile extends BotProfile | ProfileChanges>(
  profile: Profile,
  changes: ProfileChanges,
): Profile => ({ ...profile, ...changes, draft: { ...profile.draft, ...changes.draft } });
