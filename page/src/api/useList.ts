import { useCallback, useEffect, useRef, useState } from 'react';
import { createListLoader } from '../store/createListLoader';
import type { ApiClient } from './ApiClient';
import { useApiClient } from './ApiClientContext';
import { toApiFailure, type ApiFailure } from './apiFailure';

export interface LoadedList<List> {
  /** Undefined until it has once arrived. Stays while it is fetched again, also for another query. */
  list: List | undefined;
  /** Of the last load, until one succeeds. */
  failure: ApiFailure | undefined;
  reload(): Promise<void>;
}

/**
 * A list that is fetched again whenever its revision changes. `request` stays the same function
 * for as long as it asks for the same.
 */
export function useList<List>(
  request: (client: ApiClient) => Promise<List>,
  revision: number | string,
): LoadedList<List> {
  const client = useApiClient();
  const [state, setState] = useState<Pick<LoadedList<List>, 'list' | 'failure'>>({
    list: undefined,
    failure: undefined,
  });
  const load = useRef(() => Promise.resolve());

  useEffect(() => {
    let isAsked = true;
    load.current = createListLoader({
      request: () => request(client),
      loaded: (list) => isAsked && setState({ list, failure: undefined }),
      failed: (error) =>
        isAsked && setState(({ list }) => ({ list, failure: toApiFailure(error) })),
    });
    return () => {
      isAsked = false;
    };
  }, [client, request]);

  // None of these is read here: each is a reason to ask again.
  // oxlint-disable-next-line react/exhaustive-effect-dependencies
  useEffect(() => void load.current(), [client, request, revision]);

  const reload = useCallback(() => load.current(), []);
  return { ...state, reload };
}
