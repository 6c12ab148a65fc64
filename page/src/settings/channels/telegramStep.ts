import {
  TELEGRAM_LINK_HOST,
  type TelegramBotRegistered,
  type TelegramLinkResponse,
  type TelegramStatus,
} from '@tovrane/shared/telegram';

/** What is known of the way to a linked bot: from the orchestrator, and from this visit. */
export interface TelegramProgress {
  channel: TelegramStatus | null;
  link: TelegramLinkResponse | null;
  /** A bot that the person made, once its token was taken. */
  registered: TelegramBotRegistered | null;
  isTokenFormShown: boolean;
}

export type TelegramStep =
  | { kind: 'connected'; bot: string; person: string }
  /** Somebody sent the code. Only the person can say whether it was them. */
  | { kind: 'claimed'; bot: string; person: string }
  /** Without a code, a new one has to be asked for: it is told only once. */
  | { kind: 'code'; bot: string; code: { text: string; openUrl: string } | null }
  | { kind: 'token' }
  | { kind: 'create'; createUrl: string; code: string }
  | { kind: 'idle' };

const telegramStartLink = (bot: string, code: string) =>
  `https://${TELEGRAM_LINK_HOST}/${bot}?start=${code}`;

export function telegramStep(progress: TelegramProgress): TelegramStep {
  const { channel, link, registered, isTokenFormShown } = progress;
  if (channel?.connection) {
    const { botUsername: bot, displayName: person } = channel.connection;
    return { kind: 'connected', bot, person };
  }
  const pending = channel?.pending;
  if (pending?.telegramName) {
    return { kind: 'claimed', bot: pending.botUsername, person: pending.telegramName };
  }
  const bot = pending?.botUsername ?? registered?.botUsername;
  if (bot) {
    const text = registered?.code ?? link?.code;
    if (!text) return { kind: 'code', bot, code: null };
    const openUrl = registered?.openUrl ?? telegramStartLink(bot, text);
    return { kind: 'code', bot, code: { text, openUrl } };
  }
  if (isTokenFormShown) return { kind: 'token' };
  if (link?.createUrl) return { kind: 'create', createUrl: link.createUrl, code: link.code };
  return { kind: 'idle' };
}
