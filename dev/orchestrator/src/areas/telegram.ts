/*
 * Imitates pairing with a Telegram bot by the clock alone; no call to Telegram is made. Asking for
 * a link or naming a bot begins a wait, which the status endpoint shows as pending and, some
 * seconds later, as claimed. Confirming then turns the wait into a connection, and disconnecting
 * clears both. The two variables in the closure hold all of this.
 */
import type { TelegramStatus } from '@tovrane/shared/telegram';
import { serve } from '../http/endpoint';
import { conflict, notFound } from '../http/refusal';
import type { Area } from './area';

const CODE = 'K7QM4WXZ';
const MANAGER = 'TovraneManagerBot';
const BOT = 'RobinsCrewBot';

/** After this long, the person seems to have scanned the picture and made their bot. */
const CREATE_MS = 8000;
/** After this long more, someone seems to have sent the code to the bot. */
const CLAIM_MS = 6000;

export function telegram(): Area {
  // Undefined when nobody is pairing. It may lie in the future, which means a link was handed out
  // but the bot does not seem to exist yet.
  let pendingSince: number | undefined;
  let connection: TelegramStatus['connection'] = null;

  const expiresAt = () => new Date((pendingSince ?? Date.now()) + 10 * 60_000);
  const isPending = () => pendingSince !== undefined && Date.now() >= pendingSince;
  // After a fresh link at 0 ms, the bot is pending from 8000 ms and claimed once 14000 ms have
  // passed. A bot given directly is pending at once and claimed after 6000 ms.
  const isClaimed = () => pendingSince !== undefined && Date.now() - pendingSince > CLAIM_MS;
  // The refusal comes first, so an existing connection never gets a wait beside it.
  function begin(pauseMs: number) {
    if (connection) throw conflict('Disconnect the bot that is there first.');
    pendingSince = Date.now() + pauseMs;
  }

  const endpoints = [
    serve('GET /channels/telegram', () => ({
      configured: true,
      canCreateBots: true,
      connection,
      pending: isPending()
        ? {
            botUsername: BOT,
            telegramName: isClaimed() ? 'Robin' : null,
            expiresAt: expiresAt(),
          }
        : null,
    })),
    serve('POST /channels/telegram/link', () => {
      // If a bot is already waiting, a new link keeps it visible instead of hiding it for another
      // CREATE_MS; only the wait for the claim starts over.
      begin(isPending() ? 0 : CREATE_MS);
      const createUrl = `https://t.me/newbot/${MANAGER}/${BOT}`;
      return { code: CODE, expiresAt: expiresAt(), createUrl };
    }),
    serve('POST /channels/telegram/bot', () => {
      begin(0);
      const openUrl = `https://t.me/${BOT}?start=${CODE}`;
      return { botUsername: BOT, code: CODE, expiresAt: expiresAt(), openUrl };
    }),
    serve('POST /channels/telegram/confirm', () => {
      // This one check covers both no pairing at all and one confirmed too early.
      if (!isClaimed()) throw notFound('bot that waits');
      pendingSince = undefined;
      connection = {
        botUsername: BOT,
        displayName: 'Robin',
        selectedBotId: null,
        connectedAt: new Date(),
      };
      return { connected: true as const };
    }),
    serve('DELETE /channels/telegram', () => {
      // Works at any stage: it also calls off a pairing that has not been confirmed.
      pendingSince = undefined;
      connection = null;
      return { disconnected: true as const };
    }),
  ];
  return { endpoints };
}
