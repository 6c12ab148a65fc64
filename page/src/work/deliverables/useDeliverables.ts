import type { ListDeliverablesResponse } from '@tovrane/shared/work';
import { useCallback, useState } from 'react';
import type { ApiClient } from '../../api/ApiClient';
import { useApiClient } from '../../api/ApiClientContext';
import { toApiFailure, type ApiFailure } from '../../api/apiFailure';
import { useLoaded } from '../../api/useLoaded';
import { listDeliverables } from '../../api/work';
import { useCrew, useCrewState } from '../../live/CrewContext';
import { workFailureText } from '../model/workFailureText';
import type { DeliverablesQuery } from './deliverablesQuery';

const DELIVERABLES_PAGE_SIZE = 50;

/** A page knows what was asked: the next one must be of the same. */
type FirstPage = ListDeliverablesResponse & { query: DeliverablesQuery };

/** What was loaded below a first page. It goes with that page. */
interface Further extends Pick<ListDeliverablesResponse, 'items' | 'nextCursor'> {
  first: FirstPage;
  isLoading: boolean;
  failure?: ApiFailure;
}

/** The deliverables that a query finds, page after page. `query` changes only with what it asks. */
export function useDeliverables(query: DeliverablesQuery) {
  const client = useApiClient();
  const request = useCallback(
    async (asked: ApiClient): Promise<FirstPage> => ({
      ...(await listDeliverables(asked, { ...query, limit: DELIVERABLES_PAGE_SIZE })),
      query,
    }),
    [query],
  );
  const {
    value: first,
    isCurrent,
    failure,
    reload,
  } = useLoaded(
    request,
    useCrewState((crew) => crew.work.deliverables),
    useCrew().askAgain,
  );

  const [loaded, setFurther] = useState<Further>();
  const further: Further | undefined =
    loaded && loaded.first === first
      ? loaded
      : first && { first, items: [], nextCursor: first.nextCursor, isLoading: false };

  async function loadMore() {
    if (!further?.nextCursor || further.isLoading) return;
    setFurther({ ...further, isLoading: true });
    const settle = (changes: Partial<Further>) =>
      setFurther((now) =>
        now?.first === further.first ? { ...further, isLoading: false, ...changes } : now,
      );
    try {
      const { items, nextCursor } = await listDeliverables(client, {
        ...further.first.query,
        before: further.nextCursor,
        limit: DELIVERABLES_PAGE_SIZE,
      });
      settle({ items: [...further.items, ...items], nextCursor, failure: undefined });
    } catch (error) {
      settle({ failure: toApiFailure(error) });
    }
  }

  const shownFailure = further?.failure ?? failure;
  return {
    /** Undefined until they have once arrived. */
    items: first && further && [...first.items, ...further.items],
    isCurrent,
    /** 0 from an older orchestrator, which doesn't count them. */
    total: first?.total ?? 0,
    failure: shownFailure && workFailureText(shownFailure),
    reload,
    isLoadingMore: further?.isLoading ?? false,
    /** Undefined on the last page. */
    loadMore: further?.nextCursor ? loadMore : undefined,
  };
}
