import { useEffect, useState } from 'react';
import type { ApiClient } from './ApiClient';
import { useApiClient } from './ApiClientContext';

/** What a view asks the orchestrator once. `request` must stay the same function. */
export function useAnswer<Answer extends object>(
  request: (client: ApiClient, signal: AbortSignal) => Promise<Answer>,
): Answer | 'loading' | 'unavailable' {
  const client = useApiClient();
  const [answer, setAnswer] = useState<Answer | 'loading' | 'unavailable'>('loading');
  useEffect(() => {
    const view = new AbortController();
    const settle = (value: Answer | 'unavailable') => {
      if (!view.signal.aborted) setAnswer(value);
    };
    request(client, view.signal).then(settle, () => settle('unavailable'));
    return () => view.abort();
  }, [client, request]);
  return answer;
}
