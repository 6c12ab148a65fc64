import type { ApiClient } from '../../api/ApiClient';
import { toApiFailure, type ApiFailureCode } from '../../api/apiFailure';
import {
  confirmTelegram,
  disconnectTelegram,
  getTelegramStatus,
  linkTelegram,
  registerTelegramBot,
} from '../../api/telegram';
import type { shellBridgeClient } from '../../bridge/bridgeClients';
import { createStore, type Store } from '../../store/store';
import type { MessageKey } from '../../text/messages';
import type { TelegramProgress } from './telegramStep';

interface TelegramView extends TelegramProgress {
  /** Of the last look at the channel, until one succeeds. */
  checkProblem: MessageKey | null;
  /** Of what the person did, until they do something else. */
  actionProblem: MessageKey | null;
}

const AT_FIRST: TelegramView = {
  channel: null,
  link: null,
  registered: null,
  isTokenFormShown: false,
  checkProblem: null,
  actionProblem: null,
};

const NO_CODE = { link: null, registered: null };

type Problems = Partial<Record<ApiFailureCode, MessageKey>> & { otherwise: MessageKey };

export type TelegramPairing = ReturnType<typeof createTelegramPairing>;

/** Links the account to a Telegram bot of the person's own, step by step. */
export function createTelegramPairing(client: ApiClient, shell: typeof shellBridgeClient) {
  const view = createStore(AT_FIRST);
  const change = (changes: Partial<TelegramView>) => view.set({ ...view.get(), ...changes });
  let actionsDone = 0;

  async function act(work: () => Promise<void>, { otherwise, ...problems }: Problems) {
    change({ actionProblem: null });
    try {
      await work();
    } catch (error) {
      change({ actionProblem: problems[toApiFailure(error).code] ?? otherwise });
    }
    actionsDone += 1;
  }

  async function check(signal?: AbortSignal): Promise<void> {
    const asked = actionsDone;
    try {
      const channel = await getTelegramStatus(client, signal);
      // An answer from before a disconnection would connect the bot again, on the screen only.
      if (signal?.aborted || asked !== actionsDone) return;
      const { link, registered, channel: before } = view.get();
      const isOver = before?.pending && !channel.pending && !channel.connection;
      change({
        channel,
        checkProblem: null,
        ...(isOver &&
          (link ?? registered) && { ...NO_CODE, actionProblem: 'channels.codeExpired' }),
        ...(channel.connection && { ...NO_CODE, isTokenFormShown: false }),
      });
    } catch {
      if (!signal?.aborted) change({ checkProblem: 'channels.checkFailed' });
    }
  }

  const startLink = () =>
    act(async () => change({ link: await linkTelegram(client), isTokenFormShown: false }), {
      otherwise: 'channels.startFailed',
    });

  const endPairing = (otherwise: MessageKey) =>
    act(
      async () => {
        await disconnectTelegram(client);
        const { channel } = view.get();
        change({
          ...NO_CODE,
          isTokenFormShown: false,
          channel: channel && { ...channel, connection: null, pending: null },
        });
      },
      { otherwise },
    );

  const showTokenForm = (isTokenFormShown: boolean) =>
    change({ isTokenFormShown, actionProblem: null });

  async function open(url: string): Promise<void> {
    const { status } = await shell.open(url);
    if (status !== 'opened') change({ actionProblem: 'channels.openFailed' });
  }

  return {
    view: view as Store<TelegramView>,

    check,

    /** The code has run out. Whoever sent it in time is still asked whether it was them. */
    expire(): void {
      const isClaimed = Boolean(view.get().channel?.pending?.telegramName);
      change({ ...NO_CODE, ...(!isClaimed && { actionProblem: 'channels.codeExpired' }) });
    },

    async connect(): Promise<void> {
      if (view.get().channel?.canCreateBots) await startLink();
      else showTokenForm(true);
    },
    startLink,
    showTokenForm,
    open,

    submitToken: (token: string) =>
      act(
        async () => {
          const registered = await registerTelegramBot(client, token);
          const { botUsername, expiresAt, openUrl } = registered;
          const { channel } = view.get();
          change({
            registered,
            link: null,
            isTokenFormShown: false,
            channel: channel && {
              ...channel,
              pending: { botUsername, telegramName: null, expiresAt },
            },
          });
          void open(openUrl);
        },
        {
          INVALID_REQUEST: 'channels.token.rejected',
          CONFLICT: 'channels.token.conflict',
          otherwise: 'channels.token.unreachable',
        },
      ),

    confirm: () =>
      act(
        async () => {
          await confirmTelegram(client);
          change(NO_CODE);
          await check();
        },
        { NOT_FOUND: 'channels.confirm.gone', otherwise: 'channels.confirm.failed' },
      ),

    /** Also at the orchestrator, if it has heard of it. */
    async cancel(): Promise<void> {
      const { link, registered, channel } = view.get();
      if (link || registered || channel?.pending) await endPairing('channels.cancel.failed');
      else showTokenForm(false);
    },
    disconnect: () => endPairing('channels.disconnect.failed'),
  };
}
