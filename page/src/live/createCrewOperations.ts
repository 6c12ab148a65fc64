// What a person does to the crew. The state follows once the orchestrator has agreed.
import type {
  CreateBotBody,
  CreateBotGroupBody,
  UpdateBotBody,
  UpdateBotGroupBody,
} from '@tovrane/shared/rest';
import type { ApiClient } from '../api/ApiClient';
import { toApiFailure, type ApiFailure } from '../api/apiFailure';
import {
  createBot,
  createGroup,
  deleteBot,
  deleteGroup,
  duplicateBot,
  markBotRead,
  updateBot,
  updateGroup,
} from '../api/bots';
import { releaseBotIdentity } from '../api/computer';
import { clearBotMessages, deleteBotMessage, startBotTopic } from '../api/messages';
import type { CrewAction } from './crewReducer';

export type MutationResult<Value> = { ok: true; value: Value } | { ok: false; failure: ApiFailure };

async function attempt<Value>(operation: () => Promise<Value>): Promise<MutationResult<Value>> {
  try {
    return { ok: true, value: await operation() };
  } catch (error) {
    return { ok: false, failure: toApiFailure(error) };
  }
}

export function createCrewOperations(
  client: ApiClient,
  dispatch: (action: CrewAction) => void,
  reloadBots: () => Promise<void>,
) {
  /** For changes after which the list tells more than the answer. */
  const attemptAndReload = <Value>(operation: () => Promise<Value>) =>
    attempt(async () => {
      const value = await operation();
      await reloadBots();
      return value;
    });

  return {
    createNewBot: (body: CreateBotBody) => attemptAndReload(() => createBot(client, body)),
    duplicateExistingBot: (botId: string) => attemptAndReload(() => duplicateBot(client, botId)),
    removeBot: (botId: string) => attemptAndReload(() => deleteBot(client, botId)),
    saveBot: (botId: string, changes: UpdateBotBody) =>
      attempt(async () => {
        const bot = await updateBot(client, botId, changes);
        dispatch({ type: 'bot/patched', bot });
        return bot;
      }),

    createNewGroup: (body: CreateBotGroupBody) =>
      attempt(async () => {
        const group = await createGroup(client, body);
        dispatch({ type: 'group/saved', group });
        return group;
      }),
    saveGroup: (groupId: string, changes: UpdateBotGroupBody) =>
      attempt(async () => {
        const group = await updateGroup(client, groupId, changes);
        dispatch({ type: 'group/saved', group });
        return group;
      }),
    removeGroup: (groupId: string) =>
      attempt(async () => {
        await deleteGroup(client, groupId).catch((error: unknown) => {
          // Another window was faster.
          if (toApiFailure(error).code !== 'NOT_FOUND') throw error;
        });
        dispatch({ type: 'group/removed', groupId });
      }),

    markUnread: (botId: string) =>
      attempt(async () => {
        const { unreadCount } = await markBotRead(client, botId, true);
        dispatch({ type: 'unread/set', botId, count: unreadCount });
      }),
    deleteMessage: (botId: string, messageId: string, forget: boolean) =>
      attempt(() => deleteBotMessage(client, botId, messageId, forget)),
    clearChat: (botId: string, forget: boolean) =>
      attempt(async () => {
        const deleted = await clearBotMessages(client, botId, forget);
        dispatch({ type: 'unread/set', botId, count: 0 });
        return deleted;
      }),
    startTopic: (botId: string) => attempt(() => startBotTopic(client, botId)),
    releaseIdentity: (botId: string) => attempt(() => releaseBotIdentity(client, botId)),
  };
}
