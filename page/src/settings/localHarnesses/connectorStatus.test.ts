import type { LocalConnectorState } from '@tovrane/shared/bridge';
import { expect, test } from 'vitest';
import { connectorStatus, type ConnectorStatus } from './connectorStatus';

test.each<['ONLINE' | 'OFFLINE', boolean, LocalConnectorState | null, ConnectorStatus]>([
  ['ONLINE', false, null, 'online'],
  ['ONLINE', true, null, 'busy'],
  ['OFFLINE', true, null, 'offline'],
  ['OFFLINE', false, 'online', 'online'],
  ['OFFLINE', false, 'busy', 'busy'],
  ['OFFLINE', false, 'reconnecting', 'connecting'],
  ['OFFLINE', false, 'paused', 'paused'],
  ['ONLINE', false, 'error', 'online'],
  ['OFFLINE', false, 'error', 'error'],
])('%s to the orchestrator (busy: %s) and %s here is %s', (status, busy, state, expected) => {
  expect(connectorStatus({ status, busy }, state ? { state } : undefined)).toBe(expected);
});
