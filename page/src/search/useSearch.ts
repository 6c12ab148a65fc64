import type { SearchResponse, SearchType } from '@tovrane/shared/work';
import { useEffect, useState } from 'react';
import { useApiClient } from '../api/ApiClientContext';
import { isAbortError, toApiFailure } from '../api/apiFailure';
import { searchAll } from '../api/work';
import { workFailureText } from '../work/model/workFailureText';

/** What each scope asks for; all of them without a list. */
export const SEARCH_SCOPES = {
  all: undefined,
  tasks: ['task', 'goal', 'project'],
  files: ['deliverable'],
  chat: ['message'],
} satisfies Record<string, SearchType[] | undefined>;

export type SearchScope = keyof typeof SEARCH_SCOPES;

/** Long enough that a word is asked for once, not letter by letter. */
const SEARCH_DEBOUNCE_MS = 180;

interface SearchAnswer {
  /** Of the last search that was answered, until the next one is. */
  results?: SearchResponse;
  /** What they answer. */
  question?: string;
  failure?: string;
}

const NOTHING_ASKED: SearchAnswer = {};

/** Searches for what is typed, once the typing pauses. */
export function useSearch(query: string, scope: SearchScope, isOpen: boolean) {
  const client = useApiClient();
  const [attempts, setAttempts] = useState(0);
  const [answer, setAnswer] = useState(NOTHING_ASKED);
  const text = query.trim();
  const question = `${scope} ${text}`;
  if (!text && answer !== NOTHING_ASKED) setAnswer(NOTHING_ASKED);

  useEffect(() => {
    if (!isOpen || !text) return undefined;
    const search = new AbortController();
    const settle = (settled: (last: SearchAnswer) => SearchAnswer) => {
      if (!search.signal.aborted) setAnswer(settled);
    };
    const timer = setTimeout(() => {
      searchAll(client, text, { types: SEARCH_SCOPES[scope], signal: search.signal }).then(
        (results) => settle(() => ({ results, question })),
        (error: unknown) => {
          if (isAbortError(error)) return;
          settle((last) => ({ ...last, failure: workFailureText(toApiFailure(error)) }));
        },
      );
    }, SEARCH_DEBOUNCE_MS);
    return () => {
      clearTimeout(timer);
      search.abort();
    };
    // Another attempt isn't read here, but is a reason to ask again.
    // oxlint-disable-next-line react/exhaustive-effect-dependencies
  }, [client, text, scope, question, isOpen, attempts]);

  return {
    results: answer.results,
    /** Whether they are of what is asked now. */
    isCurrent: answer.question === question,
    failure: answer.failure,
    retry: () => setAttempts(attempts + 1),
  };
}
