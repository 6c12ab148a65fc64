import {
  SCREEN_QUALITY_QUERY_KEY,
  SCREEN_STREAM_PATH,
  SCREEN_TICKET_QUERY_KEY,
  type ScreenStreamEndpoint,
} from '@tovrane/shared/screen-stream';

const SOCKET_SCHEMES: Record<string, string> = {
  'http:': 'ws:',
  'ws:': 'ws:',
  'https:': 'wss:',
  'wss:': 'wss:',
};

/** Throws where the orchestrator's address is missing or leads nowhere. */
export function screenStreamUrl(
  endpoint: ScreenStreamEndpoint,
  orchestratorBaseUrl: string | undefined,
  ticket: string,
  quality: number,
): string {
  const url =
    endpoint.kind === 'direct' ? new URL(endpoint.url) : orchestratorStream(orchestratorBaseUrl);
  url.searchParams.set(SCREEN_TICKET_QUERY_KEY, ticket);
  url.searchParams.set(SCREEN_QUALITY_QUERY_KEY, String(quality));
  return url.href;
}

function orchestratorStream(baseUrl: string | undefined): URL {
  if (!baseUrl?.trim()) throw new Error('No orchestrator address is configured.');
  const { protocol, host } = new URL(baseUrl);
  const scheme = SOCKET_SCHEMES[protocol];
  if (!scheme) throw new Error('Orchestrator URL must use HTTP or HTTPS');
  return new URL(SCREEN_STREAM_PATH, `${scheme}//${host}`);
}
