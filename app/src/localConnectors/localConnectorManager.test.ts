import { mkdirSync, mkdtempSync, realpathSync, rmSync, symlinkSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import type { MessageToWorker } from '@tovrane/acp-core/workerMessages';
import type { LocalConnectorPrompt, LocalConnectorView } from '@tovrane/shared/bridge';
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { createFakeEncryption } from '../credentials/fakeEncryption';
import { createFakeChannels } from '../ipc/fakeChannels';
import { registerLocalConnectorIpc } from './localConnectorIpc';
import { createLocalConnectorManager } from './localConnectorManager';
import type { WorkerHandle } from './localConnectorPorts';
import { createLocalConnectorStore } from './localConnectorStore';
import { createOwnConnectors } from './ownConnectors';

interface FakeWorker {
  env: Record<string, string>;
  received: MessageToWorker[];
  killed: boolean;
  says(message: unknown): void;
  exits(code: number): void;
}

let home: string;
let workers: FakeWorker[];
let forkFails: boolean;
/** What every window was told last. */
let shownConnectors: LocalConnectorView[];
let shownPrompts: (LocalConnectorPrompt | null)[];
let notifications: string[];
let encryption: ReturnType<typeof createFakeEncryption>;

beforeEach(() => {
  home = realpathSync(mkdtempSync(path.join(tmpdir(), 'tovrane-manager-')));
  mkdirSync(path.join(home, 'shop'));
  encryption = createFakeEncryption();
  workers = [];
  forkFails = false;
  shownConnectors = [];
  shownPrompts = [];
  notifications = [];
});
afterEach(() => rmSync(home, { recursive: true }));

function forkFakeWorker(_path: string, env: Record<string, string>): WorkerHandle {
  if (forkFails) throw new Error('no more processes');
  const worker: FakeWorker = { env, received: [], killed: false, says() {}, exits() {} };
  workers.push(worker);
  return {
    postMessage: (message) => void worker.received.push(message as MessageToWorker),
    onMessage: (listener) => void (worker.says = listener),
    onExit: (listener) => void (worker.exits = listener),
    kill: () => void (worker.killed = true),
  };
}

const ENV = { PATH: '/tools' };

const launch = () =>
  createLocalConnectorManager({
    store: createLocalConnectorStore({ safeStorage: encryption, userDataPath: home }),
    workerPath: 'worker.js',
    appVersion: '1.2.3',
    forkWorker: forkFakeWorker,
    onStateChanged: (connectors) => (shownConnectors = connectors),
    onPromptChanged: (prompt) => shownPrompts.push(prompt),
    onNotifyPrompt: (title, body) => notifications.push(`${title}: ${body}`),
  });

const request = (connectorId = 'laptop') => ({
  connectorId,
  name: 'Ada’s laptop',
  directory: path.join(home, 'shop'),
  serverUrl: 'https://crew.example',
  token: 'tovr_con_0123456789abcde',
  reportMode: 'summary',
  confirmInApp: true,
});

/** A running connector with its worker. */
function pairOne(connectorId?: string) {
  const manager = launch();
  manager.pair(request(connectorId), ENV);
  return { manager, worker: workers.at(-1)! };
}

const taskQuestion = (requestId: string) => ({
  type: 'confirm_task',
  requestId,
  request: {
    botName: 'Pax',
    workspaceName: 'shop',
    relativeCwd: '.',
    harness: 'codex',
    reportMode: 'full',
    prompt: 'Fix the till',
  },
});
const permissionQuestion = (requestId: string, details: object = {}) => ({
  type: 'request_permission',
  requestId,
  request: { title: 'Edit till.ts', toolKind: 'edit', locations: ['till.ts'], ...details },
});

describe('pairing a folder', () => {
  it('starts a worker on its real path and never shows the token', () => {
    symlinkSync(path.join(home, 'shop'), path.join(home, 'link'));
    const answer = launch().pair(
      { ...request(' laptop '), directory: path.join(home, 'link') },
      ENV,
    );
    const { token: _token, ...shown } = request();
    const view = { ...shown, autoStart: true, state: 'starting', harnesses: [] };
    expect(answer).toEqual({ status: 'ok', connector: view });
    expect(shownConnectors).toEqual([view]);
    expect(workers[0]?.env).toEqual(ENV);
    const { name: _name, ...config } = request();
    expect(workers[0]?.received).toEqual([
      { type: 'start', config: { ...config, cliVersion: '1.2.3' } },
    ]);
  });

  it.each([
    ['INVALID_INPUT', { token: 'tovr_con_0123456789abcd' }],
    ['INVALID_INPUT', { serverUrl: 'https://ada:word@crew.example' }],
    ['INVALID_INPUT', { confirmInApp: 'yes' }],
    ['INVALID_DIRECTORY', { directory: '/no/such/folder' }],
  ])('is refused as %s with %j', (code, change) => {
    const manager = launch();
    expect(manager.pair({ ...request(), ...change }, ENV)).toEqual({ status: 'error', code });
    expect(manager.list()).toEqual({ status: 'ok', connectors: [] });
    expect(workers).toEqual([]);
  });
});

describe('a running connector', () => {
  it.each([
    ['connecting', [{ state: 'connecting' }], { state: 'starting' }],
    ['recovered', [{ state: 'error', error: 'Lost' }, { state: 'online' }], { state: 'online' }],
    ['failing', [{ state: 'error' }], { state: 'error', error: 'Connection error' }],
    ['newer than this version', [{ state: 'busy' }, { state: 'resting' }], { state: 'busy' }],
    [
      'partly known',
      [{ state: 'online', harnesses: ['codex', 'other', 'custom'] }],
      { state: 'online', harnesses: ['codex', 'custom'] },
    ],
  ])('is shown as its worker reports it: %s', (_what, reports, expected) => {
    const { worker } = pairOne();
    for (const report of reports) worker.says({ type: 'state', ...report });
    const { state, harnesses, error } = shownConnectors[0]!;
    expect({ state, harnesses, error }).toEqual({ harnesses: [], error: undefined, ...expected });
  });

  it.each([
    [0, { state: 'paused' }],
    [3, { state: 'error', error: 'Local connector exited unexpectedly (code 3).' }],
  ])('that ends by itself with code %i is shown so', (code, expected) => {
    pairOne().worker.exits(code);
    expect(shownConnectors).toMatchObject([expected]);
  });

  it('that gave up is ended, and keeps the reason until it is paused', () => {
    const { manager, worker } = pairOne();
    worker.says({ type: 'state', state: 'error', error: 'Revoked', permanent: true });
    expect(worker.killed).toBe(true);
    worker.exits(1);
    expect(shownConnectors).toMatchObject([{ state: 'error', error: 'Revoked' }]);
    expect(manager.pause('laptop')).toMatchObject({ connector: { state: 'paused' } });
    expect(shownConnectors[0]).not.toHaveProperty('error');
  });

  it('hears nothing more of a worker that was replaced', () => {
    const { manager, worker } = pairOne();
    manager.start('laptop', ENV);
    expect(worker.received.at(-1)).toEqual({ type: 'stop' });
    expect(worker.killed).toBe(true);
    workers[1]!.says({ type: 'state', state: 'online' });
    worker.says({ type: 'state', state: 'busy' });
    worker.says(taskQuestion('late'));
    worker.exits(1);
    expect(shownConnectors).toMatchObject([{ state: 'online' }]);
    expect(manager.currentPrompt()).toBeNull();
  });

  it('stops when it is paused, even if that can’t be stored', () => {
    const { manager, worker } = pairOne();
    encryption.encryptString = () => {
      throw new Error('no key');
    };
    expect(manager.pause('laptop')).toEqual({ status: 'error', code: 'STORAGE_ERROR' });
    expect(worker.killed).toBe(true);
    expect(shownConnectors).toMatchObject([{ state: 'paused' }]);
  });
});

describe('changing a connector', () => {
  it('hands the new token to a new worker and keeps what wasn’t given', () => {
    const { manager } = pairOne();
    const token = 'tovr_con_a-new-secret-for-it';
    expect(manager.update({ connectorId: 'laptop', token }, ENV)).toMatchObject({
      connector: { state: 'starting', confirmInApp: true },
    });
    expect(workers[1]?.received).toMatchObject([{ config: { token, reportMode: 'summary' } }]);
    expect(manager.update({ connectorId: 'laptop', token: null }, ENV)).toMatchObject({
      code: 'INVALID_INPUT',
    });
  });

  it('leaves a paused one paused', () => {
    const { manager } = pairOne();
    manager.pause('laptop');
    manager.update({ connectorId: 'laptop', confirmInApp: false }, ENV);
    expect(workers).toHaveLength(1);
    expect(shownConnectors).toMatchObject([{ state: 'paused', confirmInApp: false }]);
  });

  it('forgets an unpaired one, and takes an unknown one as unpaired', () => {
    const { manager, worker } = pairOne();
    expect(manager.unpair('laptop')).toEqual({ status: 'ok' });
    expect(manager.unpair('laptop')).toEqual({ status: 'ok' });
    expect(worker.killed).toBe(true);
    expect(shownConnectors).toEqual([]);
    expect(manager.start('laptop', ENV)).toEqual({ status: 'error', code: 'NOT_FOUND' });
  });
});

describe('connectors at sign-in', () => {
  it('start unless they were paused or their folder is gone', () => {
    const first = launch();
    mkdirSync(path.join(home, 'gone'));
    first.pair({ ...request('gone'), directory: path.join(home, 'gone') }, ENV);
    for (const id of ['paused', 'ready']) first.pair(request(id), ENV);
    first.pause('paused');
    first.stopAll();
    rmSync(path.join(home, 'gone'), { recursive: true });
    workers = [];

    const next = launch();
    next.startAutoConnect(ENV);
    next.startAutoConnect(ENV);
    expect(workers).toHaveLength(1);
    const states = shownConnectors.map(({ connectorId, state }) => [connectorId, state]);
    expect(Object.fromEntries(states)).toEqual({
      gone: 'error',
      ready: 'starting',
      paused: 'paused',
    });
  });

  it('are shown as connecting until it’s known whose they are', () => {
    const first = launch();
    for (const id of ['own', 'foreign', 'paused']) first.pair(request(id), ENV);
    first.pause('paused');
    first.stopAll();
    const next = launch();
    const states = () => shownConnectors.map(({ state }) => state);
    next.awaitAutoConnect();
    expect(states()).toEqual(['starting', 'starting', 'paused']);
    next.startAutoConnect(ENV, (connectorId) => connectorId === 'own');
    expect(states()).toEqual(['starting', 'paused', 'paused']);
  });

  it('of somebody else neither start nor go on', () => {
    const { manager, worker } = pairOne();
    manager.pair(request('own'), ENV);
    manager.startAutoConnect(ENV, (connectorId) => connectorId === 'own');
    expect([worker.killed, workers[1]!.killed]).toEqual([true, false]);
    const next = launch();
    next.startAutoConnect(ENV, (connectorId) => connectorId === 'own');
    expect(workers.slice(2).map(({ received }) => received)).toMatchObject([
      [{ config: { connectorId: 'own' } }],
    ]);
  });

  it('never keep a person from signing in', () => {
    pairOne();
    forkFails = true;
    const next = launch();
    expect(() => next.startAutoConnect(ENV)).not.toThrow();
    expect(shownConnectors).toMatchObject([{ state: 'error', error: 'Connection error' }]);
  });
});

describe('questions to the person', () => {
  const headIds = () => shownPrompts.map((prompt) => prompt?.requestId ?? null);

  it('are shown one after the other, each with a notification', () => {
    const { manager, worker } = pairOne();
    worker.says(taskQuestion('task'));
    worker.says(permissionQuestion('permission', { options: [{ optionId: 'yes' }, null] }));
    worker.says({ ...taskQuestion('bad'), request: { prompt: 'No bot' } });
    expect(notifications).toEqual([
      'Tovrane task from Pax: Confirm local task in shop',
      'Local harness permission required: Edit till.ts',
    ]);
    expect(manager.currentPrompt()).toMatchObject({
      connectorName: 'Ada’s laptop',
      botName: 'Pax',
    });
    worker.says({ type: 'prompt_cancelled', requestId: 'task' });
    expect(manager.currentPrompt()).toEqual({
      kind: 'request_permission',
      requestId: 'permission',
      connectorId: 'laptop',
      connectorName: 'Ada’s laptop',
      title: 'Edit till.ts',
      toolKind: 'edit',
      locations: ['till.ts'],
      options: [],
    });
    expect(headIds()).toEqual(['task', 'task', 'permission']);
  });

  it('wait for an answer of their own kind, which counts once', () => {
    const { manager, worker } = pairOne();
    worker.says(taskQuestion('first'));
    worker.says(taskQuestion('second'));
    const answer = { kind: 'confirm_task', requestId: 'second', approved: true };
    expect(manager.respondPrompt({ ...answer, kind: 'request_permission' })).toBe(false);
    expect(manager.respondPrompt(answer)).toBe(true);
    expect(manager.respondPrompt(answer)).toBe(false);
    expect(worker.received.slice(1)).toEqual([
      { type: 'confirm_response', requestId: 'second', approved: true },
    ]);
    expect(manager.currentPrompt()).toMatchObject({ requestId: 'first' });
  });

  it.each([
    [{ kind: 'confirm_task', approved: 'true' }, { approved: false }],
    [
      { kind: 'request_permission', outcome: 'selected', optionId: 'yes' },
      { decision: { outcome: 'selected', optionId: 'yes' } },
    ],
    [{ kind: 'request_permission', outcome: 'selected' }, { decision: { outcome: 'cancelled' } }],
  ])('take only a clear yes: %j', (answer, expected) => {
    const { manager, worker } = pairOne();
    worker.says(
      answer.kind === 'confirm_task' ? taskQuestion('asked') : permissionQuestion('asked'),
    );
    expect(manager.respondPrompt({ ...answer, requestId: 'asked' })).toBe(true);
    expect(worker.received.at(-1)).toMatchObject({ requestId: 'asked', ...expected });
  });

  it('vanish with their connector, unseen when another’s is shown', () => {
    const { manager, worker } = pairOne();
    manager.pair(request('desktop'), ENV);
    worker.says(taskQuestion('shown'));
    workers[1]!.says(taskQuestion('behind'));
    manager.pause('desktop');
    expect(headIds()).toEqual(['shown', 'shown']);
    manager.stopAll();
    expect(headIds()).toEqual(['shown', 'shown', null]);
  });
});

describe('a page that asks for connectors', () => {
  const channel = (action: string) => `tovrane:local-connector:${action}`;

  const OWN_SESSION = { address: 'https://crew.example', token: 'token', isOwn: true };

  function openPage() {
    const channels = createFakeChannels();
    const chosen: string[] = [];
    let session = OWN_SESSION;
    let listed = async () => {};
    registerLocalConnectorIpc({
      ...channels.options,
      manager: launch(),
      readEnvironment: async () => ENV,
      session: () => session,
      isOwn: createOwnConnectors(async () => {
        await listed();
        return Response.json({ connectors: [{ id: 'laptop' }, { id: 'tablet' }] });
      }).isOwn,
      async pickFolder() {
        const directory = chosen.shift();
        return directory
          ? { status: 'selected', directory, name: path.basename(directory) }
          : { status: 'cancelled' };
      },
    });
    return {
      ...channels,
      pair: (changes: object = {}) =>
        channels.request(channel('pair'), { ...request(), ...changes }),
      /** The person chooses it in the system's dialog. */
      async choose(folder: string) {
        chosen.push(path.join(home, folder));
        await channels.request(channel('pick-folder'));
      },
      storeSession: (other: typeof session) => void (session = other),
      whileListing: (happens: () => void) => void (listed = async () => happens()),
    };
  }

  it('gets no more than the fixed answers when it isn’t trusted or the request fails', async () => {
    const { request: ask, requestUntrusted, choose, pair } = openPage();
    const refused = { status: 'error', code: 'UNAUTHORIZED' };
    expect(await requestUntrusted(channel('pair'), request())).toEqual(refused);
    expect(await requestUntrusted(channel('current-prompt'))).toBeNull();
    expect(await requestUntrusted(channel('respond-prompt'), {})).toBe(false);
    expect(workers).toEqual([]);
    await choose('shop');
    forkFails = true;
    expect(await pair()).toEqual({ status: 'error', code: 'IPC_ERROR' });
    expect(await ask(channel('unpair'), 'laptop')).toEqual({ status: 'ok' });
  });

  it('pairs only what the person chose, and only with their own server', async () => {
    const { choose, pair, storeSession } = openPage();
    const notChosen = { status: 'error', code: 'INVALID_DIRECTORY' };
    const elsewhere = { serverUrl: 'https://foreign.example' };
    expect(await pair()).toEqual(notChosen);
    await choose('shop');
    expect(await pair({ directory: home })).toEqual(notChosen);
    expect(await pair(elsewhere)).toEqual({ status: 'error', code: 'INVALID_INPUT' });
    storeSession({ ...OWN_SESSION, address: elsewhere.serverUrl });
    expect(await pair(elsewhere)).toEqual(notChosen);
    storeSession({ ...OWN_SESSION, token: 'another' });
    expect(await pair()).toEqual(notChosen);
    storeSession(OWN_SESSION);
    expect(workers).toEqual([]);

    expect(await pair()).toMatchObject({ status: 'ok' });
    expect(await pair({ name: 'The shop' })).toMatchObject({ status: 'ok' });
  });

  it('starts no connector of somebody else, under no session but the person’s own', async () => {
    const { choose, request: ask, pair, storeSession, whileListing } = openPage();
    await choose('shop');
    expect(await pair()).toMatchObject({ status: 'ok' });
    const refused = { status: 'error', code: 'INVALID_INPUT' };
    expect(await pair({ connectorId: 'foreign' })).toEqual(refused);
    const start = () => ask(channel('start'), 'laptop');
    const rotate = () => ask(channel('update'), { connectorId: 'laptop', token: request().token });
    storeSession({ ...OWN_SESSION, isOwn: false });
    expect([await pair(), await start(), await rotate()]).toEqual([refused, refused, refused]);

    storeSession(OWN_SESSION);
    expect([await start(), await rotate()]).toMatchObject([{ status: 'ok' }, { status: 'ok' }]);
    whileListing(() => storeSession({ ...OWN_SESSION, token: '' }));
    expect(await start()).toEqual(refused);
    expect(workers).toHaveLength(3);
  });

  it.each([{ confirmInApp: false }, { reportMode: 'full' }])(
    'lends a folder with %j only when the person chose it for that',
    async (more) => {
      const { choose, request: ask, pair } = openPage();
      const update = (terms: object) => ask(channel('update'), { connectorId: 'laptop', ...terms });
      const notChosen = { status: 'error', code: 'INVALID_DIRECTORY' };
      await choose('shop');
      await pair();
      expect([await update(more), await pair(more)]).toEqual([notChosen, notChosen]);
      await choose('shop');
      expect(await update(more)).toMatchObject({ connector: more });
      expect(await pair({ connectorId: 'tablet', ...more })).toMatchObject({ status: 'ok' });
      const less = { confirmInApp: true, reportMode: 'summary' };
      expect(await update(less)).toMatchObject({ connector: less });
    },
  );

  it('pairs the folders that were chosen in two windows', async () => {
    const { choose, pair } = openPage();
    mkdirSync(path.join(home, 'kitchen'));
    await choose('shop');
    await choose('kitchen');
    expect(await pair()).toMatchObject({ status: 'ok' });
    const kitchen = { connectorId: 'tablet', directory: path.join(home, 'kitchen') };
    expect(await pair(kitchen)).toMatchObject({ status: 'ok' });
  });
});
