import { CONNECTOR_WS_PATH } from '@tovrane/shared/connectors';

const HTTP_SCHEMES = new Map([
  ['http:', 'http:'],
  ['https:', 'https:'],
  ['ws:', 'http:'],
  ['wss:', 'https:'],
]);

/** The orchestrator's address as people write it, in the one form that the rest relies on. */
function normalizeServerUrl(raw: string): string {
  if (!raw.trim()) throw new Error('Server URL is required (pass --url https://...).');
  if (!URL.canParse(raw)) throw new Error(`Invalid server URL: ${raw}`);
  const url = new URL(raw);
  const scheme = HTTP_SCHEMES.get(url.protocol);
  if (!scheme) {
    throw new Error(`Unsupported server URL scheme "${url.protocol}". Use http:// or https://.`);
  }
  if (url.username || url.password) {
    throw new Error('Server URL must not contain embedded credentials.');
  }
  if (url.hash) throw new Error('Server URL must not contain a #fragment.');
  return `${scheme}//${url.host}${url.pathname.replace(/\/+$/, '')}`;
}

export function buildConnectorWsUrl(serverUrl: string): string {
  return normalizeServerUrl(serverUrl).replace(/^http/, 'ws') + CONNECTOR_WS_PATH;
}
