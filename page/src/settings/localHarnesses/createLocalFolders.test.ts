import { expect, test } from 'vitest';
import { fakeOrchestrator } from '../../api/fakeOrchestrator';
import { createBridgeClients } from '../../bridge/bridgeClients';
import { connectorCommand, maskConnectorToken } from './connectorTexts';
import { createLocalFolders } from './createLocalFolders';

const connector = {
  id: 'connector-shop',
  name: 'The shop',
  status: 'OFFLINE',
  busy: false,
  tokenPrefix: 'tovr_con_12345',
  reportMode: 'summary',
  workspaceName: null,
  hostName: null,
  harnesses: [],
  defaultHarness: null,
  lastSeenAt: null,
  createdAt: 0,
  updatedAt: 0,
};
const secret = 'tovr_con_1234567890abcdef';
const terms = {
  name: 'The shop',
  directory: '/shop',
  reportMode: 'summary',
  confirmInApp: true,
} as const;

/** This computer runs the connectors of `managed` and answers everything else with `answer`. */
function lend({
  managed = [] as object[],
  answer = { status: 'ok' } as object,
  list = async () => Response.json({ connectors: [connector] }),
} = {}) {
  const { client, requests } = fakeOrchestrator(() =>
    requests.at(-1)?.method === 'GET' ? list() : Response.json({ connector, secret }),
  );
  const sent: unknown[] = [];
  const take = async (request: unknown) => {
    sent.push(request);
    return answer;
  };
  const localConnector = {
    detectHarnesses: async () => ({ status: 'ok', harnesses: [] }),
    list: async () => ({ status: 'ok', connectors: managed }),
    onStateChanged: () => () => {},
    pair: take,
    start: take,
    pause: take,
    update: take,
  };
  const { localConnectorBridgeClient } = createBridgeClients(() => ({ localConnector }) as never);
  const folders = createLocalFolders(client, localConnectorBridgeClient, async () => ({
    orchestratorBaseUrl: ' https://home.test/ ',
  }));
  folders.open();
  return { folders, requests, sent, view: () => folders.view.get() };
}

test('a folder is lent without its token ever being shown', async () => {
  const { folders, sent, view } = lend();
  await expect.poll(() => view().serverAddress).toBe('https://home.test/');
  expect(await folders.pair(terms)).toBe(true);
  expect(sent).toEqual([
    { ...terms, connectorId: connector.id, serverUrl: 'https://home.test/', token: secret },
  ]);
  expect(view()).toMatchObject({ issued: null, connectors: [{ id: connector.id }] });
});

test('a folder that is gone leaves nothing behind but the reason, until something else is done', async () => {
  const { folders, requests, view } = lend({
    answer: { status: 'error', code: 'INVALID_DIRECTORY' },
  });
  await expect.poll(() => view().serverAddress).not.toBeNull();
  expect(await folders.pair(terms)).toBe(false);
  expect(requests.map(({ method }) => method)).toEqual(['POST', 'DELETE', 'GET']);
  expect(view().actionProblem).toBe('That folder is no longer available on this computer.');
  // The line may only just be back: the list arrives again while the person still reads.
  await folders.reload();
  expect(view().actionProblem).not.toBeNull();
  await folders.createToken('Laptop');
  expect(view().actionProblem).toBeNull();
});

test('a paused folder is connecting until this computer has answered', async () => {
  const { folders, sent, view } = lend();
  const connected = folders.toggle({ connectorId: connector.id, state: 'paused' } as never);
  expect(view().connecting).toEqual([connector.id]);
  await connected;
  expect(view().connecting).toEqual([]);
  expect(sent).toEqual([connector.id]);
});

test('a list that never comes holds up no button', async () => {
  const { folders } = lend({ list: () => new Promise(() => {}) });
  expect(await folders.toggle({ connectorId: connector.id, state: 'online' } as never)).toBe(true);
});

test.each([
  ['this computer gets it at once', [{ connectorId: connector.id }], null],
  ['another machine needs it told', [], { name: 'The shop', secret }],
])('of a new token, %s', async (_who, managed, issued) => {
  const { folders, sent, view } = lend({ managed });
  await expect.poll(() => view().managed).toEqual(managed);
  await folders.rotate(connector.id);
  expect(sent).toEqual(issued ? [] : [{ connectorId: connector.id, token: secret }]);
  expect(view().issued).toEqual(issued && { ...issued, connectorId: connector.id });
});

test('a command carries the address alone, and a token is shown by its beginning', () => {
  expect(connectorCommand(' https://home.test/orch// ')).toBe(
    'npx tovrane-connect --url https://home.test/orch',
  );
  expect(connectorCommand(null)).toMatch(/^npx tovrane-connect --url https:\/\/\S+$/);
  expect(maskConnectorToken('t'.repeat(40))).toBe('t'.repeat(14) + '•'.repeat(26));
  expect(maskConnectorToken('t'.repeat(20))).toBe('t'.repeat(14) + '•'.repeat(8));
});
