import { useCallback, useState } from 'react';
import type { ApiClient } from '../../api/ApiClient';
import { useApiClient } from '../../api/ApiClientContext';
import { useLoaded } from '../../api/useLoaded';
import { useCrew } from '../../live/CrewContext';
import { workFailureText } from '../model/workFailureText';
import { useRefusal } from '../useRefusal';

/**
 * Sends a change. Gives whether it was taken; why it wasn't shows on the pane's failure line.
 * `outcome` is what of the record shows already meanwhile.
 */
export type SendChange<Detail = unknown> = (
  request: (client: ApiClient) => Promise<unknown>,
  outcome?: Partial<Detail>,
) => Promise<boolean>;

interface WorkDetail<Detail> {
  /** Undefined until it has once arrived, and when it was deleted elsewhere. */
  detail: Detail | undefined;
  failure: string | undefined;
  /** Given while there is nothing to show that another attempt could bring. */
  retry: (() => Promise<void>) | undefined;
  change: SendChange<Detail>;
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
  const { refusal, attempt } = useRefusal();
  /** Of the changes that are under way, until the record has them. */
  const [outcomes, setOutcomes] = useState<readonly Partial<Detail>[]>([]);
  const {
    value: detail,
    failure,
    reload,
  } = useLoaded(request, outsideRevision, useCrew().askAgain);

  const change = useCallback<SendChange<Detail>>(
    async (send, outcome = {}) => {
      const settle = () => setOutcomes((all) => all.filter((each) => each !== outcome));
      setOutcomes((all) => [...all, outcome]);
      if (!(await attempt(() => send(client)))) {
        settle();
        return false;
      }
      setOwnChanges((count) => count + 1);
      void reload().then(settle);
      return true;
    },
    [client, attempt, reload],
  );

  const isMissing = failure?.code === 'NOT_FOUND';
  // Whoever deletes it hears of that from the others before the answer is here.
  const isOwnDoing = isMissing && outcomes.length > 0;
  const isGone = isMissing && !isOwnDoing;
  const news = isOwnDoing ? undefined : failure;
  const shown = detail && outcomes.length > 0 ? Object.assign({}, detail, ...outcomes) : detail;
  return {
    detail: isGone ? undefined : shown,
    failure: (isGone ? undefined : refusal) ?? (news && workFailureText(news)),
    retry: detail === undefined && failure && !isMissing ? reload : undefined,
    change,
    revision: outsideRevision + ownChanges,
  };
}
