// What coding agents say word for word, recorded while each did the same small tasks in /home/ada/shop.
import { readFileSync } from 'node:fs';
import path from 'node:path';
import type {
  RequestPermissionRequest,
  SessionNotification,
  StopReason,
} from '@agentclientprotocol/sdk';
import { beforeEach, expect, test, vi } from 'vitest';
import { runWithAgent } from './fakeAgent';
import type { LocalPermissionRequest } from './workerMessages';

type Said =
  | { method: 'session/update'; params: SessionNotification }
  | { method: 'session/request_permission'; params: RequestPermissionRequest }
  | { result: { stopReason: StopReason } };

beforeEach(() => void vi.stubEnv('HOME', '/home/ada'));

async function replay(recording: string, answer: 'allow' | 'reject') {
  const file = path.join(import.meta.dirname, 'recordings', `${recording}.jsonl`);
  const lines = readFileSync(file, 'utf8').trim().split('\n');
  const questions: Pick<LocalPermissionRequest, 'title' | 'files' | 'changes' | 'input'>[] = [];
  const { output, events } = await runWithAgent(
    async ({ client, params: { sessionId } }) => {
      for (const line of lines) {
        const said = JSON.parse(line) as Said;
        if ('result' in said) return said.result;
        const params = { ...said.params, sessionId };
        if (said.method === 'session/update') await client.notify(said.method, params);
        else await client.request(said.method, params);
      }
      throw new Error('The recording has no end');
    },
    {
      cwd: '/home/ada/shop',
      async onPermissionRequest(request) {
        const { title, files, changes, input } = request;
        questions.push({ title, files, changes, input });
        const { optionId } = request.options.find(({ kind }) => kind === `${answer}_once`)!;
        return { outcome: 'selected', optionId };
      },
    },
  );
  return {
    output,
    questions,
    steps: events.flatMap((event) => (event.kind === 'step' ? [event.target] : [])),
    /** All that leaves the computer. */
    told: JSON.stringify([output, events.filter(({ kind }) => kind !== 'started')]),
  };
}

const COMMAND = 'echo hi > ran.txt && cat ran.txt';

test.each(['claude-code-edit', 'codex-edit', 'opencode-edit'])(
  '%s: the report says what was done, and nothing of where',
  async (recording) => {
    const { output, steps, told } = await replay(recording, 'allow');
    expect(steps).toEqual(['prices.txt', 'notes.txt', COMMAND]);
    expect(output).toMatchObject({
      status: 'completed',
      filesChanged: ['notes.txt'],
      commandsRun: [{ command: COMMAND, status: 'completed' }],
    });
    expect(told).not.toContain('/home');
  },
);

test.each([
  ['claude-code-refused', 'completed', 'Write no.txt', { path: 'no.txt', newText: 'Hello\n' }],
  ['opencode-refused', 'incomplete', 'no.txt', { path: 'no.txt', newText: 'Hello\n' }],
  [
    'codex-outside',
    'cancelled',
    'Edit files',
    { path: '/home/ada/.ssh/authorized_keys', isOutside: true, newText: 'ssh-rsa\n' },
  ],
])('%s: a question shows the whole change, which is none once refused', async (...row) => {
  const [recording, status, title, change] = row;
  const { output, questions, told } = await replay(recording, 'reject');
  const changes = [{ isOutside: false, oldText: '', ...change }];
  expect(questions).toEqual([{ title, files: [], changes, input: {} }]);
  expect(output).toMatchObject({ status, filesChanged: [] });
  expect(told).not.toContain('/home');
});

test('opencode-outside: a folder is asked for by its whole path', async () => {
  const { output, questions } = await replay('opencode-outside', 'reject');
  const files = ['/home/ada/.ssh/authorized_keys', '/home/ada/.ssh'];
  expect(questions).toEqual([
    {
      title: '.ssh',
      files: files.map((file) => ({ path: file, isOutside: true })),
      changes: [],
      input: {},
    },
  ]);
  expect(output).toMatchObject({ status: 'incomplete', filesChanged: [] });
});
