// Linking a person's own Telegram bot to their crew.
import { CuidSchema, DateTimeSchema } from './primitives';
import { z } from './zod';

/** Without the signs that are read as one another: I, L, 1, O and 0. */
export const PAIRING_CODE = /^[ABCDEFGHJKMNPQRSTUVWXYZ2-9]{8}$/;

export const TelegramPairingCodeSchema = z.string().regex(PAIRING_CODE);

export const TelegramUsernameSchema = z.string().regex(/^[A-Za-z][A-Za-z0-9_]{4,31}$/);

export const TelegramBotTokenSchema = z
  .string()
  .trim()
  .regex(/^[0-9]{1,20}:[A-Za-z0-9_-]{20,128}$/);

export const TELEGRAM_LINK_HOST = 't.me';

/** The parsed link, or null for one that leads anywhere but to Telegram. */
export function telegramUrl(value: string): URL | null {
  let url: URL;
  try {
    url = new URL(value);
  } catch {
    return null;
  }
  const leadsToTelegram =
    url.protocol === 'https:' &&
    url.host === TELEGRAM_LINK_HOST &&
    url.username === '' &&
    url.password === '' &&
    url.hash === '';
  return leadsToTelegram ? url : null;
}

const isUsername = (text: string | undefined) => TelegramUsernameSchema.safeParse(text).success;

/** Whether the link opens a bot and hands it a pairing code. */
export function isOpenBotLink(value: string): boolean {
  const url = telegramUrl(value);
  return (
    url !== null &&
    isUsername(url.pathname.slice(1)) &&
    url.searchParams.size === 1 &&
    PAIRING_CODE.test(url.searchParams.get('start') ?? '')
  );
}

/** Whether the link makes a bot through the orchestrator's own manager bot. */
export function isCreateBotLink(value: string): boolean {
  const url = telegramUrl(value);
  if (!url) return false;
  const [start, action, managerBot, newBot, ...rest] = url.pathname.split('/');
  return (
    start === '' &&
    action === 'newbot' &&
    isUsername(managerBot) &&
    isUsername(newBot) &&
    rest.length === 0 &&
    Array.from(url.searchParams).every(([name]) => name === 'name')
  );
}

/** In two groups, to be typed from the screen. */
export function formatPairingCode(code: string): string {
  return `${code.slice(0, 4)}-${code.slice(4)}`;
}

export const TelegramStatusSchema = z.object({
  /** Whether this orchestrator offers Telegram at all. */
  configured: z.boolean(),
  /** Whether it has a manager bot, which makes a person's bot for them. */
  canCreateBots: z.boolean(),
  connection: z
    .object({
      botUsername: TelegramUsernameSchema,
      displayName: z.string(),
      /** Whom of the crew the Telegram conversation addresses now. */
      selectedBotId: CuidSchema.nullable(),
      connectedAt: DateTimeSchema,
    })
    .nullable(),
  /** A bot that waits to be linked to this account. */
  pending: z
    .object({
      botUsername: TelegramUsernameSchema,
      /** Who sent the right code. The person confirms them, because a code can be copied off a screen. */
      telegramName: z.string().nullable(),
      expiresAt: DateTimeSchema,
    })
    .nullable(),
});
export type TelegramStatus = z.infer<typeof TelegramStatusSchema>;

export const TelegramLinkResponseSchema = z.object({
  code: TelegramPairingCodeSchema,
  expiresAt: DateTimeSchema,
  /** Null without a manager bot. */
  createUrl: z.string().refine(isCreateBotLink).nullable(),
});
export type TelegramLinkResponse = z.infer<typeof TelegramLinkResponseSchema>;

export const TelegramBotTokenRequestSchema = z.object({ token: TelegramBotTokenSchema });
export type TelegramBotTokenRequest = z.input<typeof TelegramBotTokenRequestSchema>;

export const TelegramBotRegisteredSchema = z.object({
  botUsername: TelegramUsernameSchema,
  code: TelegramPairingCodeSchema,
  expiresAt: DateTimeSchema,
  openUrl: z.string().refine(isOpenBotLink),
});
export type TelegramBotRegistered = z.infer<typeof TelegramBotRegisteredSchema>;

export const TelegramConfirmResponseSchema = z.object({ connected: z.literal(true) });
export type TelegramConfirmResponse = z.infer<typeof TelegramConfirmResponseSchema>;

export const TelegramDisconnectResponseSchema = z.object({ disconnected: z.literal(true) });
export type TelegramDisconnectResponse = z.infer<typeof TelegramDisconnectResponseSchema>;
