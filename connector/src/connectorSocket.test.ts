import { once } from 'node:events';
import type { AddressInfo } from 'node:net';
import type { ConnectorTaskResultFrame } from '@tovrane/shared/connectors';
import { expect, onTestFinished, test } from 'vitest';
import { WebSocketServer } from 'ws';
import { ConnectorSocket } from './connectorSocket';

test('pings pass a long result, which would look like a dead connection on a slow line', async () => {
  const result: ConnectorTaskResultFrame = {
    type: 'task.result',
    sessionId: 'session-1',
    status: 'completed',
    acpSessionId: null,
    reportMode: 'summary',
    summary: '€'.repeat(20_000),
    filesChanged: [],
    commandsRun: [],
    steps: 0,
    durationMs: 0,
  };
  const server = new WebSocketServer({ host: '127.0.0.1', port: 0 });
  onTestFinished(() => server.close());
  await once(server, 'listening');
  const heard: unknown[] = [];
  server.on('connection', (socket) =>
    socket
      .on('ping', () => heard.push('ping'))
      .on('message', (data) => heard.push(JSON.parse(data.toString()))),
  );
  const { port } = server.address() as AddressInfo;
  await new Promise<void>((resolve) => {
    const socket = new ConnectorSocket(`ws://127.0.0.1:${port}`, '', 'DIRECT', {
      opened: () => socket.send(result),
      reported() {
        socket.close();
        resolve();
      },
      received() {},
      refused() {},
      failed() {},
      closed() {},
    });
  });
  expect(heard[0]).toBe('ping');
  expect(heard).toContainEqual(result);
});
