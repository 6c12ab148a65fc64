import { useCallback, useState } from 'react';
import type { ApiClient } from '../../api/ApiClient';
import { useApiClient } from '../../api/ApiClientContext';
import { toApiFailure } from '../../api/apiFailure';
import { usePressed, type ControlState } from '../../kit/usePressed';
import { translate } from '../../text/translation';
import { connectionActionErrorText } from './connectionActionErrorText';

/** How one connection is changed, or a new one added. */
export interface ConnectionChanges {
  isBusy: boolean;
  problem: string | undefined;
  stateOf(control: string, canPress?: boolean): ControlState;
  /** `action` completes "Could not …", in case it can't be done. Gives whether it was. */
  change(
    control: string,
    action: string,
    request: (client: ApiClient) => Promise<unknown>,
  ): Promise<boolean>;
}

/** Every change is one request, after which the list is read again, also when it was refused. */
export function useConnectionChanges(reload: () => Promise<void>) {
  const client = useApiClient();
  const { isBusy, press, stateOf } = usePressed();
  /** By what was to be changed. */
  const [problems, setProblems] = useState<Readonly<Record<string, string>>>({});

  const run = useCallback(
    async (key: string, action: string, request: (client: ApiClient) => Promise<unknown>) => {
      const tell = (problem: string) =>
        setProblems((problems) => ({ ...problems, [key]: problem }));
      tell('');
      const isDone = await request(client).then(
        () => true,
        (error: unknown) => {
          tell(connectionActionErrorText(toApiFailure(error), action, translate));
          return false;
        },
      );
      await reload();
      return isDone;
    },
    [client, reload],
  );

  return (key: string): ConnectionChanges => ({
    isBusy,
    problem: problems[key],
    stateOf: (control, canPress) => stateOf(`${key} ${control}`, canPress),
    change: (control, action, request) =>
      press(`${key} ${control}`, () => run(key, action, request)),
  });
}
