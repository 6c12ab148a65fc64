/** Where the app's socket is; null when the address is of no use. */
export function liveSocketUrl(orchestratorBaseUrl: string, token: string): string | null {
  if (!URL.canParse(orchestratorBaseUrl)) return null;
  const { protocol, host } = new URL(orchestratorBaseUrl);
  const scheme = { 'http:': 'ws', 'ws:': 'ws', 'https:': 'wss', 'wss:': 'wss' }[protocol];
  // Unlike the REST routes, the socket is at the host's root whatever the address's path.
  return scheme ? `${scheme}://${host}/ws?${new URLSearchParams({ token })}` : null;
}
