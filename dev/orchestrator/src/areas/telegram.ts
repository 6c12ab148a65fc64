import type { TelegramStatus } from '@tovrane/shared/telegram';
import { serve } from '../http/endpoint';
import { conflict, notFound } from '../http/refusal';
import type { Area } from './area';

const CODE = 'K7QM4WXZ';
const MANAGER = 'TovraneManagerBot';
const BOT = 'RobinsCrewBot';

/** After this long, someone seems to have sent the code to the bot. */
const CLAIM_MS = 6000;

export function telegram(): Area {
  let pendingSince: number | undefined;
  let connection: TelegramStatus['connection'] = null;

  const expiresAt = () => new Date((pendingSince ?? Date.now()) + 10 * 60_000);
  const isClaimed = () => pendingSince !== undefined && Date.now() - pendingSince > CLAIM_MS;
  function begin() {
    if (connection) throw conflict('Disconnect the bot that is there first.');
    pendingSince = Date.now();
  }

  const endpoints = [
    serve('GET /channels/telegram', () => ({
      configured: true,
      canCreateBots: true,
      connection,
      pending:
        pendingSince === undefined
          ? null
          : {
              botUsername: BOT,
              telegramName: isClaimed() ? 'Robin' : null,
              expiresAt: expiresAt(),
            },
    })),
    serve('POST /channels/telegram/link', () => {
      begin();
      const createUrl = `https://t.me/newbot/${MANAGER}/${BOT}`;
      return { code: CODE, expiresAt: expiresAt(), createUrl };
    }),
    serve('POST /channels/telegram/bot', () => {
      begin();
      const openUrl = `https://t.me/${BOT}?start=${CODE}`;
      return { botUsername: BOT, code: CODE, expiresAt: expiresAt(), openUrl };
    }),
    serve('POST /channels/telegram/confirm', () => {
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
      pendingSince = undefined;
      connection = null;
      return { disconnected: true as const };
    }),
  ];
  return { endpoints };
}
