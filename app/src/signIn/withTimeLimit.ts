export type Fetch = typeof globalThis.fetch;

const TIME_LIMIT_MS = 10_000;

/** A server that accepts a request and never answers would hold sign-in for ever. */
export function withTimeLimit(fetch: Fetch, limitMs = TIME_LIMIT_MS): Fetch {
  return (input, init) => fetch(input, { ...init, signal: AbortSignal.timeout(limitMs) });
}
