import { useCallback, useEffect, useRef, useState } from 'react';
import { createLoader, type AskAgain } from '../store/createLoader';
import type { ApiClient } from './ApiClient';
import { useApiClient } from './ApiClientContext';
import { toApiFailure, type ApiFailure } from './apiFailure';

export interface Loaded<Value> {
  /** Undefined until it has once arrived. Stays while it is fetched again, also for another query. */
  value: Value | undefined;
  /** Whether the value answers what is asked for now. Of another query, it can't say that there is nothing. */
  isCurrent: boolean;
  /** Of the last load, until one succeeds. */
  failure: ApiFailure | undefined;
  reload(): Promise<void>;
}

/**
 * Something of the orchestrator's that a view shows, fetched again whenever its revision
 * changes. `request` stays the same function for as long as it asks for the same. What the room
 * relies on takes `askAgain` of `useCrew()`; elsewhere a failure has its "Try again".
 */
export function useLoaded<Value>(
  request: (client: ApiClient) => Promise<Value>,
  revision: number | string,
  askAgain?: AskAgain,
): Loaded<Value> {
  const client = useApiClient();
  const [{ answered, ...state }, setState] = useState<
    Pick<Loaded<Value>, 'value' | 'failure'> & { answered: unknown }
  >({ answered: undefined, value: undefined, failure: undefined });
  const load = useRef(() => Promise.resolve());

  useEffect(() => {
    let isAsked = true;
    load.current = createLoader({
      request: () => request(client),
      loaded: (value) => isAsked && setState({ answered: request, value, failure: undefined }),
      failed: (error) => isAsked && setState((last) => ({ ...last, failure: toApiFailure(error) })),
      askAgain: askAgain && (async (...refusal) => (await askAgain(...refusal)) && isAsked),
    });
    return () => {
      isAsked = false;
    };
  }, [client, request, askAgain]);

  // None of these is read here: each is a reason to ask again.
  // oxlint-disable-next-line react/exhaustive-effect-dependencies
  useEffect(() => void load.current(), [client, request, revision]);

  const reload = useCallback(() => load.current(), []);
  return { ...state, isCurrent: answered === request, reload };
}
