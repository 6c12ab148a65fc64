import type { AvatarShape } from '@tovrane/shared/models';

/** A bot's profile as it is being typed. */
export interface BotProfileDraft {
  name: string;
  role: string;
  systemPrompt: string;
  avatarColor: string;
  /** Null leaves the shape to the bot's name. */
  avatarShape: AvatarShape | null;
}
