import { API_ROUTES, type BotWithSandbox } from '@tovrane/shared/rest';
import { expect, test } from 'vitest';
import type { ApiClient } from '../api/ApiClient';
import { ApiRequestError, apiFailureForStatus } from '../api/apiFailure';
import { createCrewController } from './createCrewController';
import { FakeSocket, frame } from './FakeSocket';

const SEQUENCES = 300;

type Chance = <Item>(items: readonly Item[]) => Item;

/** The same choices for the same seed. */
function createChance(seed: number): Chance {
  let state = seed;
  return (items) => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return items[((mixed ^ (mixed >>> 14)) >>> 0) % items.length]!;
  };
}

/** Lets everything happen that waits for nothing but its turn. */
async function settled() {
  for (let turn = 0; turn < 30; turn += 1) await Promise.resolve();
}

/** Whatever is sent stays on its way until chance lets it arrive. Only one road keeps its order. */
function createLine(chance: Chance) {
  const roads = new Set<(() => void)[]>();
  return {
    send(arrive: () => void, road: (() => void)[] = []) {
      road.push(arrive);
      roads.add(road);
    },
    isEmpty: () => roads.size === 0,
    async letOneArrive() {
      const road = chance([...roads]);
      road.shift()!();
      if (road.length === 0) roads.delete(road);
      await settled();
    },
  };
}
type Line = ReturnType<typeof createLine>;

interface Group {
  id: string;
  name: string;
  collapsed: boolean;
  sortOrder: number;
  createdAt: Date;
}

/** Acts on each call when it arrives, and tells every window. */
function createOrchestrator(line: Line) {
  let acts = 0;
  const sockets: { socket: FakeSocket; road: (() => void)[] }[] = [];
  const bots = new Map(
    ['ada', 'bo', 'cy'].map((id) => [
      id,
      {
        id,
        name: id,
        approvalMode: 'ASK',
        groupId: null as string | null,
        status: 'IDLE',
        sandbox: null,
        unreadCount: 0,
        thread: { id, preview: null as { text: string; createdAt: Date } | null },
        updatedAt: new Date(0),
      },
    ]),
  );
  const groups = new Map<string, Group>(
    ['home', 'work'].map((id, sortOrder) => [
      id,
      { id, name: id, collapsed: false, sortOrder, createdAt: new Date(0) },
    ]),
  );

  function found<Item>(items: Map<string, Item>, id: string): Item {
    const item = items.get(id);
    if (!item) throw new ApiRequestError(apiFailureForStatus(404));
    return item;
  }
  function announce(type: string, payload: object, botId: string) {
    const told = frame(type, payload, botId);
    for (const { socket, road } of sockets) line.send(() => socket.receive(told), road);
  }
  const changed = (botId: string) => announce('bots.changed', { botId, change: 'updated' }, botId);

  function act(route: string, id: string, body: object & { unread?: boolean }): unknown {
    // Several changes may bear the same time.
    const updatedAt = new Date(Math.floor((acts += 1) / 4));
    switch (route) {
      case API_ROUTES.bots.list:
        return [...bots.values()];
      case API_ROUTES.bots.update: {
        const {
          sandbox: _,
          thread: _thread,
          unreadCount: _count,
          ...bot
        } = {
          ...found(bots, id),
          ...body,
          updatedAt,
        };
        bots.set(id, { ...found(bots, id), ...bot });
        changed(id);
        return bot;
      }
      case API_ROUTES.bots.markRead: {
        const bot = found(bots, id);
        bot.unreadCount = body.unread ? Math.max(1, bot.unreadCount) : 0;
        return { unreadCount: bot.unreadCount };
      }
      case API_ROUTES.bots.clearMessages:
        found(bots, id).unreadCount = 0;
        announce('message.deleted', { botId: id, messageIds: [], cleared: true }, id);
        return { deletedCount: 1, forgottenCount: 0 };
      case API_ROUTES.groups.list:
        return [...groups.values()];
      case API_ROUTES.groups.update:
        groups.set(id, { ...found(groups, id), ...body });
        changed('ada');
        return groups.get(id);
      case API_ROUTES.groups.remove:
        found(groups, id);
        groups.delete(id);
        for (const bot of bots.values()) if (bot.groupId === id) bot.groupId = null;
        changed('ada');
        return undefined;
      default:
        throw new Error(`Nobody answers ${route}.`);
    }
  }

  const client = {
    request: (
      route: string,
      { params, body = {} }: { params?: { id: string }; body?: object } = {},
    ) =>
      new Promise((resolve, reject) => {
        line.send(() => {
          let answer: () => void;
          try {
            const value = structuredClone(act(route, params?.id ?? '', body));
            answer = () => resolve(value);
          } catch (error) {
            answer = () => reject(error as Error);
          }
          line.send(answer);
        });
      }),
  } as unknown as ApiClient;

  return {
    client,
    bots,
    groups,
    connect: (socket: FakeSocket) => void sockets.push({ socket, road: [] }),
    /** A teammate writes to the bot, and is answered. */
    write(botId: string) {
      const createdAt = (acts += 1);
      const bot = found(bots, botId);
      bot.unreadCount += 1;
      bot.thread.preview = { text: 'Done.', createdAt: new Date(createdAt) };
      const message = {
        id: `m${acts}`,
        conversationId: botId,
        author: 'BOT',
        fromBotId: 'di',
        content: 'Done.',
        parts: null,
        stopReason: null,
        chainId: null,
        hopCount: 0,
        createdAt,
        attachments: [],
      };
      announce('message.created', message, botId);
    },
    setStatus(botId: string, status: string) {
      found(bots, botId).status = status;
      announce('bot.status', { botId, status }, botId);
    },
  };
}

async function openWindow({ client, connect }: ReturnType<typeof createOrchestrator>) {
  let socket!: FakeSocket;
  const controller = createCrewController({
    client,
    tokenProvider: async () => ({ orchestratorBaseUrl: 'http://home', orchestratorToken: 't' }),
    wait: async () => {},
    webSocketFactory: (url) => (socket = new FakeSocket(url)) as unknown as WebSocket,
  });
  const close = controller.start();
  await settled();
  connect(socket);
  socket.open();
  return { controller, close };
}

type Window = Awaited<ReturnType<typeof openWindow>>['controller'];

/** A crew in a few words. What the open conversation has is read. */
const picture = (
  bots: Iterable<BotWithSandbox>,
  groups: Iterable<Pick<Group, 'name' | 'collapsed'>>,
  viewedBotId: string | null,
  unreadOf: (bot: BotWithSandbox) => number | undefined,
) => [
  ...Array.from(bots, (bot) =>
    [
      bot.name,
      bot.approvalMode,
      bot.groupId,
      bot.status,
      bot.id === viewedBotId || unreadOf(bot),
    ].join(' '),
  ),
  ...Array.from(groups, ({ name, collapsed }) => `${name} ${collapsed}`),
];

/** Gives what each window shows in the end, and what it should show. */
async function play(seed: number) {
  const chance = createChance(seed);
  const line = createLine(chance);
  const orchestrator = createOrchestrator(line);
  const opened = [await openWindow(orchestrator), await openWindow(orchestrator)];
  const windows = opened.map(({ controller }) => controller);
  for (const { readings } of windows) {
    readings.subscribe(() => {
      for (const other of windows) {
        if (other.readings !== readings) line.send(() => void other.reloadBots());
      }
    });
  }
  while (!line.isEmpty()) await line.letOneArrive();

  const inWindow: ((window: Window, botId: string, groupId: string) => unknown)[] = [
    (window, botId) => window.select(botId),
    (window, botId) => window.markUnread(botId),
    (window, botId) => window.clearChat(botId, false),
    (window, botId) => window.saveBot(botId, { name: chance(['Ada', 'Bo', 'Cy']) }),
    (window, botId) => window.saveBot(botId, { approvalMode: chance(['ASK', 'FULL']) }),
    (window, botId, groupId) => window.saveBot(botId, { groupId: chance([groupId, null]) }),
    (window, _, groupId) => window.saveGroup(groupId, { collapsed: chance([true, false]) }),
    (window, _, groupId) => window.saveGroup(groupId, { name: chance(['Home', 'Work']) }),
    (window, _, groupId) => window.removeGroup(groupId),
  ];
  const happenings = [
    orchestrator.write,
    (botId: string) => orchestrator.setStatus(botId, chance(['IDLE', 'THINKING', 'ERROR'])),
    ...inWindow.map(
      (act) => (botId: string) => act(chance(windows), botId, chance(['home', 'work'])),
    ),
  ];
  for (let left = 8; left > 0 || !line.isEmpty();) {
    if (line.isEmpty() || (left > 0 && chance([true, false, false]))) {
      left -= 1;
      void chance(happenings)(chance(['ada', 'bo']));
      await settled();
    } else await line.letOneArrive();
  }

  for (const { close } of opened) close();
  return windows.map(({ state }) => {
    const { bots, groups, viewedBotId, unreadByBot } = state.get();
    const { bots: all, groups: allGroups } = orchestrator;
    return {
      seed,
      shown: picture(bots, groups, viewedBotId, ({ id }) => unreadByBot.get(id)),
      truth: picture(
        all.values() as Iterable<never>,
        allGroups.values(),
        viewedBotId,
        ({ unreadCount }) => unreadCount,
      ),
    };
  });
}

test('whatever crosses on its way to and from two windows, both end with the truth', async () => {
  for (let seed = 0; seed < SEQUENCES; seed += 1) {
    for (const { shown, truth } of await play(seed)) {
      expect(shown, `after sequence ${seed}`).toEqual(truth);
    }
  }
});
