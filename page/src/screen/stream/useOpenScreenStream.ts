import { useCallback } from 'react';
import { useApiClient } from '../../api/ApiClientContext';
import { requestScreenGrant } from '../../api/computer';
import { readToken } from '../../bridge/bridgeClients';
import { startScreenStreamClient, type ScreenStreamOptions } from './ScreenStreamClient';

export type OpenScreenStream = ReturnType<typeof useOpenScreenStream>;

/** Opens the stream of a bot's screen with the credentials of the moment. */
export function useOpenScreenStream() {
  const client = useApiClient();
  return useCallback(
    (options: Pick<ScreenStreamOptions, 'botId' | 'quality' | 'onRfb' | 'onRestart' | 'onEnded'>) =>
      startScreenStreamClient({
        ...options,
        grant: (botId) => requestScreenGrant(client, botId),
        orchestratorBaseUrl: async () => (await readToken()).orchestratorBaseUrl,
      }),
    [client],
  );
}
