import { CONNECTOR_WS_PATH, type ConnectorHelloFrame } from '@tovrane/shared/connectors';
import { once } from 'node:events';
import { expect, test } from 'vitest';
import { WebSocket } from 'ws';
import { startOrchestrator } from '../start';

const hello: ConnectorHelloFrame = {
  type: 'connector.hello',
  protocolVersion: 1,
  cliVersion: '1.0.0',
  workspaceName: 'shop',
  hostName: 'till',
  harnesses: ['codex'],
  defaultHarness: 'codex',
  reportMode: 'summary',
};

test('a connector comes and goes with its token', async () => {
  const orchestrator = await startOrchestrator();
  const token = orchestrator.account.signIn();
  const ask = async (method: string, path = '', body?: object): Promise<any> => {
    const response = await fetch(`${orchestrator.url}/api/v1/connectors${path}`, {
      method,
      headers: { authorization: `Bearer ${token}`, 'content-type': 'application/json' },
      body: body ? JSON.stringify(body) : null,
    });
    return response.status === 204 ? undefined : response.json();
  };
  const connect = (secret: string) =>
    new WebSocket(orchestrator.url.replace('http', 'ws') + CONNECTOR_WS_PATH, {
      headers: { authorization: `Bearer ${secret}` },
    });
  const page = new WebSocket(`${orchestrator.url.replace('http', 'ws')}/ws?token=${token}`);
  const statuses: string[] = [];
  page.on('message', (data) => statuses.push(JSON.parse(data.toString()).payload.status));
  await once(page, 'open');

  const { connector, secret } = await ask('POST', '', { name: 'The shop' });
  const socket = connect(secret);
  await once(socket, 'open');
  socket.send(JSON.stringify(hello));
  const [welcome] = await once(socket, 'message');
  expect(JSON.parse(welcome)).toMatchObject({ connectorId: connector.id, name: 'The shop' });
  expect(await ask('GET')).toMatchObject({
    connectors: [{ status: 'ONLINE', workspaceName: 'shop', harnesses: ['codex'] }],
  });

  const rotated = await ask('POST', `/${connector.id}/rotate`);
  expect(await once(socket, 'close')).toMatchObject({ 0: 4001 });
  await expect(once(connect(secret), 'open')).rejects.toThrow('401');
  const successor = connect(rotated.secret);
  await once(successor, 'open');
  await ask('DELETE', `/${connector.id}`);
  expect(await once(successor, 'close')).toMatchObject({ 0: 4001 });
  expect(await ask('GET')).toEqual({ connectors: [] });
  expect(statuses).toEqual(['ONLINE', 'OFFLINE', 'REVOKED']);
  await orchestrator.close();
});
