import { useCallback, useState } from 'react';
import type { ApiClient } from '../../api/ApiClient';
import { useApiClient } from '../../api/ApiClientContext';
import { toApiFailure } from '../../api/apiFailure';
import { translate } from '../../text/translation';
import { connectionActionErrorText } from './connectionActionErrorText';

/** `action` completes "Could not …", in case it can't be done. */
export type ConnectionChange = (
  action: string,
  request: (client: ApiClient) => Promise<unknown>,
) => void;

/** Every change is one request, after which the list is read again, also when it was refused. */
export function useConnectionChanges(reload: () => Promise<void>) {
  const client = useApiClient();
  const [isBusy, setBusy] = useState(false);
  /** By what was to be changed. */
  const [problems, setProblems] = useState<Readonly<Record<string, string>>>({});

  const run = useCallback(
    async (key: string, ...[action, request]: Parameters<ConnectionChange>) => {
      const tell = (problem: string) =>
        setProblems((problems) => ({ ...problems, [key]: problem }));
      setBusy(true);
      tell('');
      try {
        await request(client);
      } catch (error) {
        tell(connectionActionErrorText(toApiFailure(error), action, translate));
      }
      await reload();
      setBusy(false);
    },
    [client, reload],
  );

  return {
    isBusy,
    problemOf: (key: string): string | undefined => problems[key],
    changeOf:
      (key: string): ConnectionChange =>
      (action, request) =>
        void run(key, action, request),
  };
}
