import type { ClientFrame, ServerFrame } from '@tovrane/shared/ws';
import type { ApiClient } from '../api/ApiClient';
import { toApiFailure } from '../api/apiFailure';
import { listBots, listGroups, markBotRead } from '../api/bots';
import { getRecording } from '../api/computer';
import { isPeerMessage } from '../messages/authorship';
import { createLoader } from '../store/createLoader';
import { createStore } from '../store/store';
import { createBotFrames } from './createBotFrames';
import { createComputerOperations } from './createComputerOperations';
import { createCrewOperations } from './createCrewOperations';
import { crewReducer, type CrewAction } from './crewReducer';
import { INITIAL_CREW_STATE } from './crewState';
import { recordingIdOf } from './recordings';
import { WsClient, type WsClientOptions } from './WsClient';

export type CrewController = ReturnType<typeof createCrewController>;

/** A seat is renewed and released by the period in which it was taken. */
type SeatAction =
  | { action: 'take'; epoch?: number }
  | { action: 'renew' | 'release'; epoch: number };

/** Keeps the room's picture of the crew true, and carries out what the person does with it. */
export function createCrewController({
  client,
  ...connection
}: { client: ApiClient } & Omit<WsClientOptions, 'onFrame' | 'onError'>) {
  const state = createStore(INITIAL_CREW_STATE);
  const updateNotice = createStore<string | null>(null);
  const credentialsRevision = createStore(0);
  const { deliver, onBotFrames } = createBotFrames();
  const socket = new WsClient({
    ...connection,
    onFrame: receive,
    onError: ({ code, message }) => {
      if (code === 'UNSUPPORTED_WIRE_VERSION') updateNotice.set(message);
    },
  });

  function dispatch(action: CrewAction): void {
    const next = crewReducer(state.get(), action);
    if (next !== state.get()) state.set(next);
  }

  /** For each list of bots that is on its way, the frames that it may not know of yet. */
  const newerFrames = new Set<ServerFrame[]>();
  const loadBots = createLoader({
    async request() {
      const frames: ServerFrame[] = [];
      newerFrames.add(frames);
      try {
        return { bots: await listBots(client), frames };
      } finally {
        newerFrames.delete(frames);
      }
    },
    loaded: ({ bots, frames }) => dispatch({ type: 'bots/loaded', bots, frames }),
    failed: (error) => dispatch({ type: 'bots/failed', error: toApiFailure(error) }),
  });
  const loadGroups = createLoader({
    request: () => listGroups(client),
    loaded: (groups) => dispatch({ type: 'groups/loaded', groups }),
    failed: () => {}, // the groups stay as they were
  });

  async function reloadBots(): Promise<void> {
    dispatch({ type: 'bots/loading' });
    await Promise.all([loadGroups(), loadBots()]);
  }

  /** Nobody waits for it: the next reading makes up for one that failed. */
  const markRead = (botId: string) => void markBotRead(client, botId).catch(() => {});

  async function refreshRecording(botId: string, recordingId: string): Promise<void> {
    const status = await getRecording(client, recordingId).catch(() => null);
    if (status) dispatch({ type: 'recording/settled', botId, status });
  }

  function receive(frame: ServerFrame): void {
    for (const frames of newerFrames) frames.push(frame);
    dispatch({ type: 'ws/frame', frame });
    deliver(frame);

    const { bots, viewedBotId } = state.get();
    const isViewed = frame.botId !== undefined && frame.botId === viewedBotId;
    switch (frame.type) {
      case 'bots.changed':
        void reloadBots();
        break;
      case 'sandbox.state': {
        // Its first computer: only the list has the whole record.
        const bot = bots.find(({ id }) => id === frame.payload.botId);
        if (bot && !bot.sandbox) void reloadBots();
        break;
      }
      case 'bot.status':
        if (frame.payload.status !== 'IDLE') break;
        // What it said meanwhile is counted by the orchestrator.
        if (frame.payload.botId !== viewedBotId) void reloadBots();
        if (isViewed) markRead(frame.botId!);
        break;
      case 'message.created':
        if (isViewed && isPeerMessage(frame.payload, frame.botId!)) markRead(frame.botId!);
        break;
      case 'recording.state': {
        const { recordingId, state: stage } = frame.payload;
        const isOver = stage === 'READY' || stage === 'FAILED';
        if (isOver && frame.botId) void refreshRecording(frame.botId, recordingId);
        break;
      }
    }
  }

  /** What was pushed while there was no connection is lost: everything is asked for again. */
  function catchUp(): void {
    dispatch({ type: 'work/resync' });
    void reloadBots();
    for (const [botId, recording] of state.get().recordingByBot) {
      const isOpen = recording.kind !== 'ready' && recording.kind !== 'failed';
      const recordingId = recordingIdOf(recording);
      if (isOpen && recordingId) void refreshRecording(botId, recordingId);
    }
  }

  let hasConnected = false;
  function followConnection(): void {
    if (socket.connection.get().status !== 'connected') {
      dispatch({ type: 'seat-control/reset' });
      return;
    }
    updateNotice.set(null);
    if (hasConnected) catchUp();
    // The first list was asked for when there was nobody to answer.
    else if (state.get().botsStatus === 'error') void reloadBots();
    hasConnected = true;
  }

  function sendFrame(type: ClientFrame['type'], botId: string, details: object = {}): void {
    const payload = { ...details, botId };
    const envelope = { id: crypto.randomUUID(), type, botId, ts: Date.now() };
    socket.send({ ...envelope, payload } as ClientFrame);
  }

  let isStarted = false;

  return {
    state,
    updateNotice,
    /** Grows with each change of credentials, for those who talk to the orchestrator themselves. */
    credentialsRevision,
    connection: socket.connection,

    /** Returns what ends it. */
    start(): () => void {
      const unfollow = socket.connection.subscribe(followConnection);
      socket.start();
      isStarted = true;
      void reloadBots();
      return () => {
        isStarted = false;
        unfollow();
        socket.stop();
      };
    },
    select(botId: string | null): void {
      dispatch({ type: 'selection/changed', botId });
      if (botId !== null) markRead(botId);
    },

    reloadBots,
    applyCredentialChange(): void {
      // Whoever signs in as somebody else gets another room: this one must not come back to life.
      if (!isStarted) return;
      socket.stop();
      socket.start();
      void reloadBots();
      credentialsRevision.set(credentialsRevision.get() + 1);
    },

    onBotFrames,
    cancel: (botId: string) => sendFrame('bot.cancel', botId),
    controlScreen: (botId: string, action: SeatAction) =>
      sendFrame('screen.control', botId, action),
    sendScreenInput: (botId: string, rfb: Uint8Array) => socket.sendScreenInput(botId, rfb),
    /** Holds for one connection: whoever watches asks again when the next one is up. */
    watchScreen(botId: string): () => void {
      sendFrame('screen.subscribe', botId);
      return () => sendFrame('screen.unsubscribe', botId);
    },

    ...createCrewOperations(client, dispatch, reloadBots),
    ...createComputerOperations(client, state, dispatch),
  };
}
