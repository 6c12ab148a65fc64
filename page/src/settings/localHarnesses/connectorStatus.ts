import type { LocalConnectorState, LocalConnectorView } from '@tovrane/shared/bridge';
import type { LocalConnector } from '@tovrane/shared/connectors';

export type ConnectorStatus = 'busy' | 'online' | 'connecting' | 'paused' | 'error' | 'offline';

/** Two see a connector: the orchestrator, and this computer if it runs it. */
export function connectorStatus(
  connector: Pick<LocalConnector, 'status' | 'busy'>,
  managed: Pick<LocalConnectorView, 'state'> | undefined,
): ConnectorStatus {
  const state = managed?.state;
  if (connector.status === 'ONLINE' || state === 'online' || state === 'busy') {
    return connector.busy || state === 'busy' ? 'busy' : 'online';
  }
  if (state === 'starting' || state === 'reconnecting') return 'connecting';
  return state ?? 'offline';
}

export const canPause = (state: LocalConnectorState): boolean =>
  state !== 'paused' && state !== 'error';
