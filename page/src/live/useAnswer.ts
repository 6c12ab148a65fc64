import { useEffect, useState } from 'react';
import type { ApiClient } from '../api/ApiClient';
import { useApiClient } from '../api/ApiClientContext';
import { keepAsking } from '../store/keepAsking';
import { useCrew } from './CrewContext';

/**
 * What a view asks the orchestrator once, and again only after a refusal that can pass. `request`
 * must stay the same function.
 */
export function useAnswer<Answer extends object>(
  request: (client: ApiClient, signal: AbortSignal) => Promise<Answer>,
): Answer | 'loading' | 'unavailable' {
  const client = useApiClient();
  const { askAgain } = useCrew();
  const [answer, setAnswer] = useState<Answer | 'loading' | 'unavailable'>('loading');
  useEffect(() => {
    const view = new AbortController();
    const { signal } = view;
    const ask = () => request(client, signal);
    void keepAsking(ask, askAgain, signal, () => setAnswer('unavailable')).then((value) => {
      if (value && !signal.aborted) setAnswer(value);
    });
    return () => view.abort();
  }, [client, request, askAgain]);
  return answer;
}
