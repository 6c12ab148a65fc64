import type { BotWithSandbox } from '@tovrane/shared/rest';
import type { ServerFrame } from '@tovrane/shared/ws';
import { figure, workOf } from '@tovrane/tools/figures';
import { crewReducer } from './crewReducer';
import { INITIAL_CREW_STATE } from './crewState';
import { frame } from './FakeSocket';

const crewOf500 = () =>
  Array.from({ length: 500 }, (_, number) => ({
    id: `bot-${number}`,
    name: `Bot ${number}`,
    status: 'IDLE',
    unreadCount: 0,
    sandbox: { state: 'RUNNING', widthPx: 1280, heightPx: 800 },
    thread: { id: `t${number}`, preview: { text: 'Done.', createdAt: new Date(number) } },
    createdAt: new Date(number),
  })) as BotWithSandbox[];

const loaded = () =>
  ({ type: 'bots/loaded', bots: crewOf500(), asked: INITIAL_CREW_STATE, since: [] }) as const;
const crew = crewReducer(INITIAL_CREW_STATE, loaded());
const status = frame('bot.status', { botId: 'bot-250', status: 'THINKING' }) as ServerFrame;

figure('a crew of 500 takes in a frame about one bot', {}, () =>
  workOf(() => crewReducer(crew, { type: 'ws/frame', frame: status })),
);

const again = loaded();
figure('a crew of 500 takes in a list in which nothing has changed', {}, () =>
  workOf(() => crewReducer(crew, again)),
);
