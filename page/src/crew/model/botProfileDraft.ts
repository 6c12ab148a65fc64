import type { AvatarShape, Bot } from '@tovrane/shared/models';
import type { CreateBotBody, UpdateBotBody } from '@tovrane/shared/rest';
import { DEFAULT_AVATAR_COLOR } from '../../avatar/avatarColors';
import { isColor } from '../../avatar/botAccentPalette';
import { changedFields, hasFields } from '../../store/formFields';
import type { Translate } from '../../text/createTranslation';

/** A bot's profile as it is being typed. */
export interface BotProfileDraft {
  name: string;
  role: string;
  systemPrompt: string;
  avatarColor: string;
  /** Null leaves the shape to the bot's name. */
  avatarShape: AvatarShape | null;
}

export const EMPTY_BOT_DRAFT: BotProfileDraft = {
  name: '',
  role: '',
  systemPrompt: '',
  avatarColor: DEFAULT_AVATAR_COLOR,
  avatarShape: null,
};

const BOT_NAME_MAX = 64;
const BOT_ROLE_MAX = 128;

export const botDraftFromBot = ({
  name,
  role,
  systemPrompt,
  avatarColor,
  avatarShape,
}: Pick<Bot, keyof BotProfileDraft>): BotProfileDraft => ({
  name,
  role,
  systemPrompt,
  avatarColor,
  avatarShape,
});

/** The text that can't stay as it is, if one of them can't. */
export function invalidBotField(draft: BotProfileDraft): 'name' | 'role' | undefined {
  const { name, role } = trimmed(draft);
  if (!name || name.length > BOT_NAME_MAX) return 'name';
  return !role || role.length > BOT_ROLE_MAX ? 'role' : undefined;
}

/** The first thing that keeps a profile from being saved, in words. */
export function validateBotProfile(draft: BotProfileDraft, translate: Translate): string | null {
  const { name, role } = trimmed(draft);
  if (!name) return translate('bots.botProfileForm.nameIsRequired');
  if (name.length > BOT_NAME_MAX) return translate('bots.nameTooLong', { max: BOT_NAME_MAX });
  if (!role) return translate('bots.botProfileForm.labelIsRequired');
  if (role.length > BOT_ROLE_MAX) return translate('bots.labelTooLong', { max: BOT_ROLE_MAX });
  if (!isColor(draft.avatarColor)) return translate('bots.botProfileForm.pickAnAvatarColour');
  return null;
}

/** What was changed since the bot was saved. */
export function botProfilePatch(draft: BotProfileDraft, saved: BotProfileDraft): UpdateBotBody {
  const { avatarShape, ...changes } = changedFields(trimmed(draft), saved);
  return { ...changes, ...(avatarShape && { avatarShape }) };
}

export const botDraftChanged = (draft: BotProfileDraft, saved: BotProfileDraft): boolean =>
  draft.avatarShape !== saved.avatarShape || hasFields(botProfilePatch(draft, saved));

export function createBotBody(draft: BotProfileDraft): CreateBotBody {
  const { avatarShape, ...texts } = trimmed(draft);
  return { ...texts, ...(avatarShape && { avatarShape }) };
}

const trimmed = (draft: BotProfileDraft): BotProfileDraft => ({
  ...draft,
  name: draft.name.trim(),
  role: draft.role.trim(),
});
