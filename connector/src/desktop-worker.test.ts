// The worker as the application runs it: a process of its own, a real socket, a real
// folder and an agent as its child.
import { type ChildProcess, execFileSync, fork, spawnSync } from 'node:child_process';
import { existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import type {
  MessageFromWorker,
  MessageToWorker,
  WorkerConfig,
} from '@tovrane/acp-core/workerMessages';
import { AGENT, installAgent } from '@tovrane/agent/installAgent';
import { type Orchestrator, startOrchestrator } from '@tovrane/orchestrator/start';
import type { ConnectorTaskDispatchFrame } from '@tovrane/shared/connectors';
import { build } from '@tovrane/tools/build';
import { afterAll, beforeAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest';

// Several programs start in each test.
vi.setConfig({ testTimeout: 30_000 });

const scratch = mkdtempSync(path.join(os.tmpdir(), 'tovrane-connector-'));
const built = path.join(scratch, 'built');
const programs = path.join(scratch, 'programs');
let shop: string;
let orchestrator: Orchestrator;

beforeAll(async () => {
  mkdirSync(built);
  installAgent(programs);
  await build({ only: ['connector', 'desktop'], folder: built });
}, 60_000);
afterAll(() => rmSync(scratch, { recursive: true, force: true }));

beforeEach(async () => {
  shop = path.join(mkdtempSync(path.join(scratch, 'work-')), 'shop');
  mkdirSync(path.join(shop, 'src'), { recursive: true });
  const git = (...args: string[]) => execFileSync('git', args, { cwd: shop });
  git('init', '--quiet', '--initial-branch=opening-hours');
  git(
    '-c',
    'user.name=Robin',
    '-c',
    'user.email=robin@tovrane.example',
    'commit',
    '--quiet',
    '--allow-empty',
    '--message=Open',
  );
  orchestrator = await startOrchestrator();
  return () => orchestrator.close();
});

async function startWorker(config: Partial<WorkerConfig> = {}, env: NodeJS.ProcessEnv = {}) {
  const { connector, secret } = orchestrator.connectors.create('The shop');
  const worker = fork(path.join(built, 'connector/worker.js'), [], {
    env: { PATH: `${programs}${path.delimiter}${process.env['PATH']}`, ...env },
    execArgv: ['--require', path.join(built, 'node_modules/electron/parentPort.js')],
    serialization: 'advanced',
  });
  const messages: MessageFromWorker[] = [];
  worker.on('message', (value) => {
    const message = value as MessageFromWorker;
    if (message.type !== 'find_proxies') messages.push(message);
    else post({ type: 'proxies', requestId: message.requestId, proxies: 'DIRECT' });
  });
  const exited = new Promise<number | null>((resolve) => worker.once('exit', resolve));
  onTestFinished(async () => {
    worker.kill();
    await exited;
  });
  const post = (message: MessageToWorker) => void worker.send(message);
  post({
    type: 'start',
    config: {
      connectorId: connector.id,
      directory: shop,
      serverUrl: orchestrator.url,
      token: secret,
      reportMode: 'summary',
      confirmInApp: false,
      ...config,
    },
  });
  return {
    connector,
    worker,
    exited,
    post,
    messages,
    states: () => messages.flatMap((message) => (message.type === 'state' ? [message.state] : [])),
    next: <Type extends MessageFromWorker['type']>(type: Type) =>
      vi.waitFor(() => {
        const index = messages.findIndex((message) => message.type === type);
        if (index < 0) throw new Error(`No ${type} among ${JSON.stringify(messages)}`);
        return messages.splice(index, 1)[0] as Extract<MessageFromWorker, { type: Type }>;
      }, 10_000),
    until: (state: string) =>
      vi.waitFor(() => expect(messages.at(-1)).toMatchObject({ type: 'state', state }), 10_000),
  };
}

const dispatch = (task: Partial<ConnectorTaskDispatchFrame>) =>
  orchestrator.connectors.dispatch(task);

test('a task that the person allows edits the folder and reports what it did', async () => {
  const { next, post, until } = await startWorker(
    { confirmInApp: true },
    { TOVRANE_CONNECTOR_TOKEN: 'secret' },
  );
  await until('online');
  const task = dispatch({
    botName: 'Ada',
    relativeCwd: 'src/',
    prompt:
      'print Welcome!\nask change the hours\nedit hours.txt 9 to 5\nrun test -z "$TOVRANE_CONNECTOR_TOKEN"\nsay The hours are in.',
    verifyCommand: 'npm test',
  });

  const confirmation = await next('confirm_task');
  expect(confirmation.request).toMatchObject({
    botName: 'Ada',
    workspaceName: 'shop',
    relativeCwd: 'src',
    verifyCommand: 'npm test',
  });
  post({ type: 'confirm_response', requestId: confirmation.requestId, approved: true });
  const permission = await next('request_permission');
  expect(permission.request.title).toBe('change the hours');
  post({
    type: 'permission_response',
    requestId: permission.requestId,
    decision: { outcome: 'selected', optionId: 'yes' },
  });

  expect(await task.result).toMatchObject({
    status: 'completed',
    agentName: 'Test agent',
    summary: 'The hours are in.',
    filesChanged: ['hours.txt'],
    commandsRun: [{ command: 'test -z "$TOVRANE_CONNECTOR_TOKEN"', status: 'completed' }],
    steps: 2,
    gitBranch: 'opening-hours',
    headSha: expect.stringMatching(/^[0-9a-f]{7,}$/),
  });
  expect(readFileSync(path.join(shop, 'src/hours.txt'), 'utf8')).toBe('9 to 5\n');
  expect(task.progress.map(({ kind }) => kind)).toEqual([
    'started',
    'waiting_local_permission',
    'resumed',
    'step',
    'step',
    'finished',
  ]);
  await until('online');
});

test.each<[string, (worker: ChildProcess) => void]>([
  ['the person pauses the connector', (worker) => worker.send({ type: 'stop' })],
  ['the orchestrator revokes it', () => orchestrator.connectors.closeWith(4001)],
])('no agent is left behind when %s', async (_case, end) => {
  const { worker, exited, until, next } = await startWorker();
  await until('online');
  const task = dispatch({
    prompt: `ignore everything\nstart ${sleepAs('server')}\nrun ${sleepAs('shell')}`,
  });
  const [server, shell] = [await processOf('server'), await processOf('shell')];
  const agent = Number(task.progress[0]?.acpSessionId?.replace('session-', ''));
  expect([agent, shell, server].map(isRunning)).toEqual([true, true, true]);
  // By this the main process finds it when the worker can't end it any more.
  expect(await next('agent')).toMatchObject({ agent: { processId: agent } });

  end(worker);
  await exited;
  await vi.waitFor(() =>
    expect([agent, shell, server].map(isRunning)).toEqual([false, false, false]),
  );
});

test('what an agent has started on purpose outlives a task that ended by itself', async () => {
  const { until } = await startWorker();
  await until('online');
  await dispatch({ prompt: `start ${sleepAs('editor')}` }).result;
  const editor = await processOf('editor');
  onTestFinished(() => void process.kill(editor, 'SIGKILL'));
  expect(isRunning(editor)).toBe(true);
});

test('an agent that needs a newer Node than the person’s still works with the person’s tools', async () => {
  const mine = path.join(scratch, 'mine');
  const theirs = path.join(scratch, 'theirs');
  const write = (folder: string, name: string, text: string) =>
    writeFileSync(path.join(folder, name), text, { mode: 0o755 });
  for (const folder of [mine, theirs]) mkdirSync(folder);
  write(mine, 'node', '#!/bin/sh\n[ "$1" = --version ] && echo v18.20.1\n');
  write(theirs, 'node', `#!/bin/sh\nexec "${process.execPath}" "$@"\n`);
  write(theirs, 'codex-acp', `#!/usr/bin/env node\nimport('${AGENT}');\n`);
  const { until } = await startWorker({}, { PATH: [mine, theirs, '/usr/bin', '/bin'].join(':') });
  await until('online');
  const { result } = dispatch({ harness: 'codex', prompt: 'run node --version > node.txt' });
  expect(await result).toMatchObject({ status: 'completed' });
  expect(readFileSync(path.join(shop, 'node.txt'), 'utf8')).toBe('v18.20.1\n');
});

const sleepAs = (name: string) => `echo $$ > ${name}; exec sleep 100`;
const processOf = (name: string) =>
  vi.waitUntil(() => {
    const file = path.join(shop, name);
    return existsSync(file) && Number(readFileSync(file, 'utf8'));
  }, 10_000);

/** A process that has ended can stay listed, as a zombie, until its parent looks. */
const isRunning = (pid: number) =>
  /^[^Z]/.test(spawnSync('ps', ['-o', 'stat=', '-p', String(pid)], { encoding: 'utf8' }).stdout);
