import { ListBotsResponseSchema, type Route } from '@tovrane/shared/rest';
import { REST_CONTRACT } from '@tovrane/shared/rest-contract';
import { parseServerFrame, type ServerFrame } from '@tovrane/shared/ws';
import { createHash, randomUUID } from 'node:crypto';
import { EventEmitter, once } from 'node:events';
import { afterEach, beforeEach, describe, expect, test } from 'vitest';
import { WebSocket } from 'ws';
import { type Orchestrator, startOrchestrator } from './start';
import { otherWords } from './wire/otherWords';

let orchestrator: Orchestrator;
let token: string;

beforeEach(async () => {
  orchestrator = await startOrchestrator();
  token = orchestrator.account.signIn();
});
afterEach(() => orchestrator.close());

function call(method: string, path: string, body?: unknown, headers: Record<string, string> = {}) {
  return fetch(`${orchestrator.url}/api/v1${path}`, {
    method,
    headers: {
      authorization: `Bearer ${token}`,
      ...(body !== undefined && { 'content-type': 'application/json' }),
      ...headers,
    },
    body: body === undefined ? null : JSON.stringify(body),
  });
}

async function read(method: string, path: string, body?: unknown): Promise<any> {
  return (await call(method, path, body)).json();
}

async function connect() {
  const socket = new WebSocket(`${orchestrator.url.replace('http', 'ws')}/ws?token=${token}`);
  const frames: ServerFrame[] = [];
  const refusals: string[] = [];
  socket.on('message', (data) => {
    const result = parseServerFrame(JSON.parse(data.toString()));
    if (result.ok) frames.push(result.frame);
    else refusals.push(result.reason);
  });
  await once(socket, 'open');
  return { socket, frames, refusals };
}

const exchange = (body: object) =>
  call('POST', '/auth/electron/token', body, { origin: 'tovrane-selfhosted:/' });
const session = () => read('GET', '/auth/get-session');

describe('signing in through the browser', () => {
  const verifier = 'v'.repeat(43);
  const challenge = createHash('sha256').update(verifier).digest('base64url');
  const page = `/auth/electron/sign-in?client_id=tovrane-desktop&code_challenge=${challenge}&state=S1`;

  test('the code from the page buys one session', async () => {
    expect(await (await call('GET', page)).text()).toContain('Continue as Robin Castellan');
    const html = await (await call('POST', page)).text();
    const code = /tovrane-selfhosted:\/\/auth\/callback#token=([\w-]+)"/.exec(html)?.[1] ?? '';
    const { identifier, state } = JSON.parse(Buffer.from(code, 'base64url').toString());
    const body = { token: identifier, state, code_verifier: verifier };

    const answer: any = await (await exchange(body)).json();
    expect(answer.user.email).toBe('robin@tovrane.example');
    expect((await exchange(body)).status).toBe(404);

    token = answer.token;
    expect(await session()).toMatchObject({ user: { name: 'Robin Castellan' } });
    await call('POST', '/auth/sign-out', {});
    expect(await session()).toBeNull();
    expect((await call('GET', '/bots')).status).toBe(401);
  });

  test('a code is worthless to another app, and spent by the attempt', async () => {
    const { code } = orchestrator.account.agree(`${orchestrator.url}${page}`);
    const { identifier } = JSON.parse(Buffer.from(code, 'base64url').toString());
    const body = { token: identifier, state: 'S1', code_verifier: 'w'.repeat(43) };
    expect((await exchange(body)).status).toBe(400);
    expect((await exchange({ ...body, code_verifier: verifier })).status).toBe(404);
  });
});

test('all that the sample crew has fits the contract', async () => {
  const paths = [
    '/bots',
    '/groups',
    '/settings',
    '/health',
    '/projects',
    '/tasks?status=TODO,DONE',
    '/tasks/task-map',
    '/goals',
    '/goals/goal-ship',
    '/deliverables?limit=2',
    '/routines',
    '/search?q=map',
    '/models',
    '/providers/connections',
    '/templates',
    '/templates/launch-crew',
    '/tools',
    '/skills',
    '/memory?botId=bot-otto',
    '/mcp/directory',
    '/mcp/servers',
    '/bots/bot-pax/approvals',
    '/bots/bot-otto/sandbox',
    '/bots/bot-otto/plugins',
    '/computer/snapshot',
    '/channels/telegram',
    '/voice/status',
    '/voice/voices',
    '/attachments/file-notes/download',
  ];
  const statuses = await Promise.all(
    paths.map(async (path) => `${path} ${(await call('GET', path)).status}`),
  );
  expect(statuses).toEqual(paths.map((path) => `${path} 200`));
});

test('a change through any route reaches the open pages', async () => {
  const { frames } = await connect();
  const created = await read('POST', '/bots', {
    name: 'Lark',
    role: 'Singer',
    avatarColor: '#4c6ef5',
    systemPrompt: '',
  });
  await call('PATCH', '/groups/group-home', { name: 'Household' });
  orchestrator.crew.post('bot-ada', { fromBotId: 'bot-pax', content: 'The refund is through.' });

  await expect
    .poll(() => frames)
    .toMatchObject([
      { type: 'bots.changed', botId: created.id, payload: { change: 'created' } },
      { type: 'bots.changed', botId: 'bot-wren', payload: { change: 'updated' } },
      { type: 'message.created', botId: 'bot-ada', payload: { fromBotId: 'bot-pax' } },
    ]);
  const crew = ListBotsResponseSchema.parse(await read('GET', '/bots'));
  expect(crew.find(({ id }) => id === 'bot-ada')).toMatchObject({
    unreadCount: 2,
    thread: { preview: { text: 'The refund is through.' } },
  });
});

test('a task is started once for each press, and left when its bot is deleted', async () => {
  const start = async (id: string, key: string) => {
    const headers = { 'idempotency-key': key };
    const { messageId, code }: any = await (
      await call('POST', `/tasks/${id}/start`, undefined, headers)
    ).json();
    return messageId ?? code;
  };
  const [press, another] = [randomUUID(), randomUUID()];
  const messageId = await start('task-screen', press);
  expect(await start('task-screen', press)).toBe(messageId);
  expect(await start('task-screen', another)).toBe('TASK_NOT_STARTABLE');
  expect(await start('task-pictures', press)).toBe('START_KEY_REUSED');
  expect(await start('task-pictures', another)).toBe('TASK_UNASSIGNED');
  expect(orchestrator.crew.threadOf('bot-otto').messages.at(-1)).toMatchObject({
    id: messageId,
    author: 'USER',
    content: expect.stringMatching(/^Build the new note screen\n\n.*\n\nTask id: task-screen$/s),
  });

  await call('DELETE', '/bots/bot-otto');
  const { assigneeBotId, status, events } = await read('GET', '/tasks/task-screen');
  expect({ assigneeBotId, status }).toEqual({ assigneeBotId: null, status: 'IN_PROGRESS' });
  expect(events.map(({ type }: { type: string }) => type)).toEqual([
    'UNASSIGNED',
    'STATUS_CHANGED',
    'STARTED',
  ]);
});

test('a crew from a template is added once for each key', async () => {
  const install = (revision: string, idempotencyKey: string) =>
    read('POST', '/template-installations', { templateId: 'care-crew', revision, idempotencyKey });
  const { id, groupId, botIds } = await install('3', 'first-press');
  expect((await install('3', 'first-press')).id).toBe(id);
  expect((await install('2', 'older-page')).code).toBe('CONFLICT');
  const crew = ListBotsResponseSchema.parse(await read('GET', '/bots'));
  expect(crew.filter((bot) => bot.groupId === groupId).map((bot) => bot.id)).toEqual(botIds);
});

test('a new account gets its main bot once, and is shown around in its language', async () => {
  await orchestrator.close();
  orchestrator = await startOrchestrator({ crew: 'none' });
  token = orchestrator.account.signIn();
  const { bot, isNewAccount } = await read('POST', '/onboarding/bootstrap', {});
  expect(isNewAccount).toBe(true);
  expect(await read('POST', '/onboarding/bootstrap', {})).toMatchObject({
    bot: { id: bot.id },
    isNewAccount: false,
  });

  await call('PATCH', '/onboarding', { reply: 'TOUR' });
  const { messages } = orchestrator.crew.threadOf(bot.id);
  expect(messages.map(({ author }) => author)).toEqual(['BOT', 'USER', 'BOT', 'BOT']);
});

const change = (language: string) => call('PATCH', '/settings', { language });

/** What isn't there may also be null. */
const said = (record: unknown): unknown =>
  JSON.parse(JSON.stringify(record), (_name, value) => value ?? undefined);

test('other words say the same', async () => {
  for (const route of ['bots', 'tasks', 'goals', 'routines', 'settings', 'models'] as const) {
    const { answer } = REST_CONTRACT[`GET /${route}`];
    const usual = await read('GET', `/${route}`);
    const other = otherWords(answer, usual);
    expect(JSON.stringify(other)).toContain('unheardOf');
    expect(said(answer.parse(other))).toEqual(said(answer.parse(usual)));
  }
});

test('on a rough line what was refused is answered the next time, and frames keep their order', async () => {
  await orchestrator.close();
  orchestrator = await startOrchestrator({ roughLine: 3 });
  token = orchestrator.account.signIn();
  expect((await call('GET', '/bots')).status).toBe(503);
  expect(ListBotsResponseSchema.parse(await read('GET', '/bots'))).not.toEqual([]);

  const { frames } = await connect();
  const statuses = ['THINKING', 'ACTING', 'IDLE'] as const;
  for (const status of statuses) orchestrator.crew.setStatus('bot-ada', status);
  await expect
    .poll(() => frames.map(({ payload }) => payload))
    .toMatchObject(statuses.map((status) => ({ status })));
});

describe('switches', () => {
  const route: Route = 'PATCH /settings';

  test('calls are refused, answered late, or acted on without an answer', async () => {
    orchestrator.calls.refuse(route, 503, 'SANDBOX_CAPACITY');
    const refused = await change('fr');
    expect(refused.status).toBe(503);
    expect(await refused.json()).toMatchObject({ statusCode: 503, code: 'SANDBOX_CAPACITY' });
    expect(orchestrator.state.settings.language).toBeNull();

    orchestrator.calls.cut(route);
    await expect(change('de')).rejects.toThrow('fetch failed');
    expect(orchestrator.state.settings.language).toBe('de');

    const gate = new EventEmitter();
    let answered = false;
    orchestrator.calls.delay(route, once(gate, 'open'));
    const late = change('nl').then(() => (answered = true));
    await expect.poll(() => orchestrator.state.settings.language).toBe('nl');
    expect(answered).toBe(false);
    gate.emit('open');
    await late;
  });

  test('an answer can say what the contract does not know yet', async () => {
    orchestrator.calls.alter('GET /providers/connections', () => ({
      connections: [{ kind: 'abacus' }],
    }));
    const { connections } = await read('GET', '/providers/connections');
    expect(connections).toEqual([{ kind: 'abacus' }]);
  });

  test('an older orchestrator leaves out what it never had', async () => {
    orchestrator.records.olderRecords(true);
    const [bot] = await read('GET', '/bots');
    expect(bot).not.toHaveProperty('unreadCount');
    expect(bot).not.toHaveProperty('kind');
    expect(bot.thread).not.toHaveProperty('preview');
  });

  test('the socket falls silent, speaks a newer version, drops and lets nobody in', async () => {
    const { socket, frames, refusals } = await connect();
    orchestrator.socket.silence(true);
    orchestrator.crew.setStatus('bot-ada', 'THINKING');
    orchestrator.socket.silence(false);
    orchestrator.socket.pushNewerVersion();
    orchestrator.crew.setStatus('bot-ada', 'IDLE');
    await expect.poll(() => frames.length).toBe(1);
    expect(frames[0]).toMatchObject({ payload: { status: 'IDLE' } });
    expect(refusals).toEqual(['unsupported-version']);

    orchestrator.socket.refuse(true);
    orchestrator.socket.drop();
    await once(socket, 'close');
    await expect(connect()).rejects.toThrow('503');
  });
});
