// The wrappers that decide something about what they send or accept.
import { expect, test } from 'vitest';
import type { ApiClient } from './ApiClient';
import { isApiRequestError } from './apiFailure';
import { listModels, markBotRead, stopBotWorkflow } from './bots';
import { fakeOrchestrator } from './fakeOrchestrator';
import { clearBotMessages } from './messages';
import { setBotPlugins } from './plugins';
import { listProviderConnections } from './providers';
import { transcribeVoice } from './voice';
import { listTasks, searchAll, startTask } from './work';

/** The request that a wrapper makes; what it thinks of the empty answer doesn't matter here. */
async function sent(call: (client: ApiClient) => Promise<unknown>): Promise<Request> {
  const { client, requests } = fakeOrchestrator(() => Response.json(null));
  await call(client).catch((error) => {
    if (!isApiRequestError(error)) throw error;
  });
  return requests[0]!;
}

test.each<[string, (client: ApiClient) => Promise<unknown>]>([
  ['/tasks', (client) => listTasks(client)],
  ['/tasks?inbox=false', (client) => listTasks(client, { inbox: false, goalId: undefined })],
  [
    '/tasks?status=TODO%2CDONE&doneSince=2026-03-01T10%3A00%3A00.000Z',
    (client) =>
      listTasks(client, { status: ['TODO', 'DONE'], doneSince: new Date('2026-03-01T10:00Z') }),
  ],
  ['/search?q=a+plan&types=task', (client) => searchAll(client, 'a plan', { types: ['task'] })],
  ['/bots/b1/messages?forget=false', (client) => clearBotMessages(client, 'b1', false)],
])('asks for %s', async (address, call) => {
  expect((await sent(call)).url).toBe(`https://home.test/orch/api/v1${address}`);
});

test.each<[string, (client: ApiClient) => Promise<unknown>]>([
  ['{}', (client) => markBotRead(client, 'b1')],
  ['{"unread":true}', (client) => markBotRead(client, 'b1', true)],
  ['{}', (client) => stopBotWorkflow(client, 'b1')],
  ['{"serverIds":["s2","s1"]}', (client) => setBotPlugins(client, 'b1', new Set(['s2', 's1']))],
])('sends the body %s', async (body, call) => {
  expect(await (await sent(call)).text()).toBe(body);
});

test('one press of Start is named by its key alone', async () => {
  const request = await sent((client) => startTask(client, 't1', 'press-1'));
  expect(request.headers.get('idempotency-key')).toBe('press-1');
  expect(request.headers.has('content-type')).toBe(false);
  expect(request.body).toBe(null);
});

test.each([
  ['audio/mp4;codecs=mp4a', 'recording.m4a'],
  ['audio/webm', 'recording.webm'],
  ['', 'recording.webm'],
])('a clip of the type "%s" goes up as %s', async (type, name) => {
  const request = await sent((client) => transcribeVoice(client, new Blob(['.'], { type })));
  expect((await request.formData()).get('file')).toMatchObject({ name });
});

const at = '2026-03-01T10:00:00Z';
const connection = {
  id: 'c1',
  userId: 'ada',
  kind: 'openai',
  name: 'Mine',
  endpoint: null,
  authKind: 'api_key',
  state: 'ACTIVE',
  hasCredential: true,
  credentialSetAt: at,
  createdAt: at,
  updatedAt: at,
  models: [],
};
const ofNewKind = { id: 'c2', kind: 'quantum' };

test('connections of a kind from the future are left out of the list', async () => {
  const answer = { connections: [ofNewKind, connection, ofNewKind] };
  const { client } = fakeOrchestrator(() => Response.json(answer));
  const { connections } = await listProviderConnections(client);
  expect(connections.map(({ id }) => id)).toEqual(['c1']);
});

test('what can’t be read in the list of models is left out alone', async () => {
  const model = {
    id: 'm1',
    connectionId: 'c1',
    connectionName: 'Mine',
    kind: 'openai',
    upstreamModelId: 'small',
    label: 'Small',
    contextWindow: 1000,
    capabilities: { tools: true, vision: false, reasoning: false },
    available: true,
    connectionState: 'ACTIVE',
  };
  const models = [{ ...model, kind: 'quantum' }, model, 'large'];
  const { client } = fakeOrchestrator(() => Response.json({ models, defaultModelId: null }));
  expect((await listModels(client)).models.map(({ id }) => id)).toEqual(['m1']);
});

test.each([
  { connections: [connection, { ...connection, name: '' }] },
  { connections: ['quantum'] },
  { connections: null },
  [],
])('a list that is broken in another way is refused: %#', async (answer) => {
  const { client } = fakeOrchestrator(() => Response.json(answer));
  await expect(listProviderConnections(client)).rejects.toMatchObject({
    failure: { code: 'CONTRACT' },
  });
});
