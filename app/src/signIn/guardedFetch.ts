export type Fetch = typeof globalThis.fetch;

const TIME_LIMIT_MS = 10_000;

/**
 * For what carries a session. A server that accepts a request and never answers would hold
 * sign-in for ever, and one that redirects it would have the session handed to another.
 */
export function guardedFetch(fetch: Fetch, limitMs = TIME_LIMIT_MS): Fetch {
  return (input, init) =>
    fetch(input, { ...init, redirect: 'error', signal: AbortSignal.timeout(limitMs) });
}
