import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import type {
  MessageFromWorker,
  MessageToWorker,
  WorkerConfig,
} from '@tovrane/acp-core/workerMessages';
import { type Orchestrator, startOrchestrator } from '@tovrane/orchestrator/start';
import { CONNECTOR_TOKEN_PREFIX } from '@tovrane/shared/connectors';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { attachDesktopWorker, type DesktopWorkerDeps } from './attachDesktopWorker';

let shop: string;
let orchestrator: Orchestrator;
beforeEach(async () => {
  shop = mkdtempSync(path.join(os.tmpdir(), 'tovrane-connector-'));
  orchestrator = await startOrchestrator();
});
afterEach(async () => {
  await orchestrator.close();
  rmSync(shop, { recursive: true });
});

/** A worker's end of the port, with what it posts. */
function attach(deps: DesktopWorkerDeps = { detectHarnesses: () => ['codex'] }) {
  let receive: (event: { data: unknown }) => void;
  const messages: MessageFromWorker[] = [];
  attachDesktopWorker(
    {
      postMessage: (message) => void messages.push(message),
      on: (_event, listener) => (receive = listener),
    },
    deps,
  );
  const post = (message: MessageToWorker) => receive({ data: message });
  const start = (config: Partial<WorkerConfig> = {}) => {
    const { connector, secret } = orchestrator.connectors.create('The shop');
    post({
      type: 'start',
      config: {
        connectorId: connector.id,
        directory: shop,
        serverUrl: orchestrator.url,
        token: secret,
        reportMode: 'summary',
        confirmInApp: true,
        ...config,
      },
    });
  };
  const next = () => vi.waitUntil(() => messages.shift());
  return { post, start, next, messages };
}

test('a connector ends when its token is that of another one', async () => {
  const { start, next } = attach();
  start({ connectorId: 'the-garden' });
  expect(await next()).toMatchObject({ state: 'connecting' });
  const error = expect.stringContaining('another connector');
  expect(await next()).toMatchObject({ state: 'error', error, permanent: true });
});

describe('a connector that cannot start says why, and can still be stopped', () => {
  const token = (length: number) => CONNECTOR_TOKEN_PREFIX.padEnd(length, 'x');
  test.each<[string, Partial<WorkerConfig>]>([
    ['A target repository directory is required.', { directory: ' ' }],
    ['Workspace directory does not exist: /no/such/folder', { directory: '/no/such/folder' }],
    ['Invalid connector token format', { token: token(23) }],
    ['Invalid connector token format', { token: token(257) }],
    ['Invalid connector token format', { token: 'x'.repeat(40) }],
    ['Server URL must not contain embedded credentials.', { serverUrl: 'http://a:b@localhost' }],
  ])('%s', async (error, config) => {
    const { post, start, next } = attach();
    start(config);
    expect(await next()).toEqual({
      type: 'state',
      state: 'error',
      error: expect.stringContaining(error),
      permanent: true,
    });
    post({ type: 'stop' });
    expect(await next()).toEqual({ type: 'state', state: 'stopped' });
  });

  test('a file is no folder to lend', async () => {
    const directory = path.join(shop, 'README.md');
    writeFileSync(directory, '');
    const { start, next } = attach();
    start({ directory });
    expect(await next()).toMatchObject({
      error: `Workspace path is not a directory: ${directory}`,
    });
  });

  test('without any coding agent', async () => {
    const { start, next } = attach({ baseEnv: { PATH: shop } });
    start();
    expect(await next()).toMatchObject({ error: 'NO_HARNESSES_FOUND', harnesses: [] });
  });
});

describe('a task waits for the person', () => {
  async function ask() {
    const worker = attach();
    worker.start();
    await vi.waitUntil(() => worker.messages.length === 2);
    expect(worker.messages.splice(0)).toEqual([
      { type: 'state', state: 'connecting', harnesses: ['codex'] },
      { type: 'state', state: 'online', harnesses: ['codex'] },
    ]);
    const task = orchestrator.connectors.dispatch({});
    expect(await worker.next()).toMatchObject({ state: 'busy' });
    const question = (await worker.next()) as { type: 'confirm_task'; requestId: string };
    expect(question.type).toBe('confirm_task');
    return { ...worker, task, requestId: question.requestId };
  }

  test('who declines it', async () => {
    const { post, task, requestId } = await ask();
    post({ type: 'confirm_response', requestId: 'another', approved: true });
    post({ type: 'confirm_response', requestId, approved: 'yes' as never });
    expect(await task.result).toMatchObject({ error: { code: 'LOCAL_TASK_DECLINED' } });
    post({ type: 'stop' });
  });

  test('who is asked no longer once it is cancelled', async () => {
    const { post, next, task, requestId } = await ask();
    orchestrator.connectors.cancel(task.sessionId);
    expect(await next()).toEqual({ type: 'prompt_cancelled', requestId });
    expect(await task.result).toMatchObject({
      status: 'cancelled',
      summary: 'Local task was cancelled before launch.',
    });
    post({ type: 'stop' });
  });

  test('who stops the connector', async () => {
    const { post, next, messages } = await ask();
    post({ type: 'stop' });
    expect(await next()).toMatchObject({ state: 'stopped' });
    expect(messages).toEqual([]);
  });
});
