import { useEffect } from 'react';
import { useApiClient } from '../api/ApiClientContext';
import { authBridgeClient } from '../bridge/bridgeClients';

/**
 * Lent folders work for the session. Where it was ended elsewhere, or is known again, only a page
 * notices at once.
 */
export function useReportSessionEnd(): void {
  const { hasSessionEnded } = useApiClient();
  useEffect(
    () => hasSessionEnded.subscribe(() => void authBridgeClient.status()),
    [hasSessionEnded],
  );
}
