// How this computer reaches its network: Node by itself knows neither the person's proxy
// nor the certificates that their system trusts.
import type { Agent } from 'node:http';
import tls from 'node:tls';
import { HttpsProxyAgent } from 'https-proxy-agent';
import { SocksProxyAgent } from 'socks-proxy-agent';

interface ConnectionRoute {
  agent?: Agent;
  ca?: string[];
}

/** How one attempt to connect goes. */
export interface Way {
  /** As browsers name one: "PROXY proxy.example:3128", or "DIRECT". */
  proxy: string;
  handshakeTimeout: number;
}

interface Attempt {
  /** After the last one named comes the first. */
  turn: number;
  /** The proxy by which the orchestrator answered last. */
  known?: string;
  lostForMs: number;
}

const HANDSHAKE_TIMEOUT_MS = 30_000;
/** Behind some firewalls, what takes another way than the usual one is never answered. */
const DETOUR_TIMEOUT_MS = 5000;
/** For so long a running task waits for its connection. */
const HASTE_MS = 60_000;

/** Takes one after the other of those named: "PROXY proxy.example:3128; DIRECT". */
export function wayOfAttempt(proxies: string, { turn, known, lostForMs }: Attempt): Way {
  const named = proxies.split(';').flatMap((proxy) => proxy.trim() || []);
  const proxy = named[turn % named.length] ?? 'DIRECT';
  const isDetour = proxy !== known && named.some((other) => other === known);
  const isShort = isDetour && lostForMs < HASTE_MS;
  return { proxy, handshakeTimeout: isShort ? DETOUR_TIMEOUT_MS : HANDSHAKE_TIMEOUT_MS };
}

export function connectionRoute(proxy: string): ConnectionRoute {
  const ca = trustedCertificates();
  const [kind = '', address = ''] = proxy.split(/\s+/);
  const agent = proxyAgent(kind.toUpperCase(), address, ca);
  return { ...(ca && { ca }), ...(agent && { agent }) };
}

function proxyAgent(kind: string, address: string, ca?: string[]): Agent | undefined {
  switch (kind) {
    case 'PROXY':
      return new HttpsProxyAgent(`http://${address}`);
    case 'HTTPS':
      return new HttpsProxyAgent(`https://${address}`, { ca });
    case 'SOCKS':
    case 'SOCKS4':
      return new SocksProxyAgent(`socks4://${address}`);
    case 'SOCKS5':
      // The proxy looks the name up: this computer may not know it.
      return new SocksProxyAgent(`socks5h://${address}`);
    default:
      return undefined;
  }
}

/** Undefined in a Node that can't name the system's: its own count then. */
function trustedCertificates(): string[] | undefined {
  const { getCACertificates } = tls as {
    getCACertificates?: (from: 'default' | 'system') => string[];
  };
  return getCACertificates && [...getCACertificates('default'), ...getCACertificates('system')];
}
