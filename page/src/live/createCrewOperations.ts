// What a person does to the crew. The state follows once the orchestrator has agreed.
import type { BotGroup } from '@tovrane/shared/models';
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
  updateBot,
  updateGroup,
} from '../api/bots';
import { releaseBotIdentity } from '../api/computer';
import { clearBotMessages, deleteBotMessage, startBotTopic } from '../api/messages';
import type { CrewLists } from './createCrewLists';
import type { createReadMarks } from './createReadMarks';
import type { CrewAction } from './crewReducer';

export type MutationResult<Value> = { ok: true; value: Value } | { ok: false; failure: ApiFailure };

async function attempt<Value>(operation: () => Promise<Value>): Promise<MutationResult<Value>> {
  try {
    return { ok: true, value: await operation() };
  } catch (error) {
    return { ok: false, failure: toApiFailure(error) };
  }
}

interface CrewOperationsOptions {
  client: ApiClient;
  dispatch(action: CrewAction): void;
  lists: Pick<CrewLists, 'reloadBots' | 'carryOut'>;
  readMarks: ReturnType<typeof createReadMarks>;
}

export function createCrewOperations({
  client,
  dispatch,
  lists: { reloadBots, carryOut },
  readMarks,
}: CrewOperationsOptions) {
  /** For changes after which the list tells more than the answer. */
  const attemptAndReload = <Value>(operation: () => Promise<Value>) =>
    attempt(async () => {
      const value = await operation();
      await reloadBots();
      return value;
    });

  const takeGroup = (group: BotGroup) => dispatch({ type: 'group/saved', group });

  return {
    createNewBot: (body: CreateBotBody) => attemptAndReload(() => createBot(client, body)),
    duplicateExistingBot: (botId: string) => attemptAndReload(() => duplicateBot(client, botId)),
    removeBot: (botId: string) => attemptAndReload(() => deleteBot(client, botId)),
    saveBot: (botId: string, changes: UpdateBotBody) =>
      attempt(() =>
        carryOut(
          () => updateBot(client, botId, changes),
          (bot) => dispatch({ type: 'bot/patched', bot }),
        ),
      ),

    createNewGroup: (body: CreateBotGroupBody) =>
      attempt(() => carryOut(() => createGroup(client, body), takeGroup)),
    saveGroup: (groupId: string, changes: UpdateBotGroupBody) =>
      attempt(() => carryOut(() => updateGroup(client, groupId, changes), takeGroup)),
    removeGroup: (groupId: string) =>
      attempt(() =>
        carryOut(
          () => deleteGroup(client, groupId),
          () => dispatch({ type: 'group/removed', groupId }),
        ),
      ),

    markUnread: (botId: string) =>
      attempt(() =>
        carryOut(
          () => readMarks.mark(botId, true),
          // Who has opened it since has read it.
          (count) => count !== undefined && dispatch({ type: 'unread/set', botId, count }),
        ),
      ),
    deleteMessage: (botId: string, messageId: string, forget: boolean) =>
      attempt(() => deleteBotMessage(client, botId, messageId, forget)),
    clearChat: (botId: string, forget: boolean) =>
      attempt(() =>
        carryOut(
          () => clearBotMessages(client, botId, forget),
          // What came since is unread.
          (_, isCrossed) => isCrossed || dispatch({ type: 'unread/set', botId, count: 0 }),
        ),
      ),
    startTopic: (botId: string) => attempt(() => startBotTopic(client, botId)),
    releaseIdentity: (botId: string) => attempt(() => releaseBotIdentity(client, botId)),
  };
}
