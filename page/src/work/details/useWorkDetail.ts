import { useCallback, useState } from 'react';
import type { ApiClient } from '../../api/ApiClient';
import { useApiClient } from '../../api/ApiClientContext';
import { useLoaded } from '../../api/useLoaded';
import { workFailureText } from '../model/workFailureText';
import { refusalOf } from '../refusalOf';

/** Sends a change. Gives whether it was taken; why it wasn't shows on the pane's failure line. */
export type SendChange = (request: (client: ApiClient) => Promise<unknown>) => Promise<boolean>;

interface WorkDetail<Detail> {
  /** Undefined until it has once arrived, and when it was deleted elsewhere. */
  detail: Detail | undefined;
  failure: string | undefined;
  change: SendChange;
  /** Grows with whatever may have changed the record. */
  revision: number;
}

/** The record that a pane shows. It is fetched again after every change, made here or elsewhere. */
export function useWorkDetail<Detail>(
  request: (client: ApiClient) => Promise<Detail>,
  outsideRevision: number,
): WorkDetail<Detail> {
  const client = useApiClient();
  const [ownChanges, setOwnChanges] = useState(0);
  const [refusal, setRefusal] = useState<string>();
  const revision = outsideRevision + ownChanges;
  const { value: detail, failure } = useLoaded(request, revision);

  const change = useCallback<SendChange>(
    async (send) => {
      setRefusal(undefined);
      const refused = await refusalOf(() => send(client));
      if (refused !== undefined) {
        setRefusal(refused);
        return false;
      }
      setOwnChanges((count) => count + 1);
      return true;
    },
    [client],
  );

  const isGone = failure?.code === 'NOT_FOUND';
  return {
    detail: isGone ? undefined : detail,
    failure: (isGone ? undefined : refusal) ?? (failure && workFailureText(failure)),
    change,
    revision,
  };
}
