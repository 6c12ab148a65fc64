import type { MessageKey } from '../text/messages';
import { translate } from '../text/translation';
import type { LiveConnectionState } from './WsClient';

interface StatusText {
  label: string;
  detail: string;
  tone: 'success' | 'accent' | 'warning' | 'default';
}

const texts: Record<
  LiveConnectionState['status'],
  [label: MessageKey, detail: MessageKey, tone: StatusText['tone']]
> = {
  connected: [
    'connection.connectionStatus.connected',
    'connection.connectionStatus.liveUpdatesOn',
    'success',
  ],
  connecting: [
    'connection.connectionStatus.connecting',
    'connection.connectionStatus.openingLiveUpdates',
    'accent',
  ],
  reconnecting: [
    'connection.connectionStatus.reconnecting',
    'connection.connectionStatus.retryingIn',
    'warning',
  ],
  disconnected: [
    'connection.connectionStatus.offline',
    'connection.connectionStatus.configureTheOrchestratorToConnect',
    'default',
  ],
};

export function liveStatusText({ status, retryDelayMs }: LiveConnectionState): StatusText {
  const [label, detail, tone] = texts[status];
  const seconds = Math.ceil((retryDelayMs ?? 0) / 1000);
  return { label: translate(label), detail: translate(detail, { seconds }), tone };
}
