// The address of a person's orchestrator: checked as typed, then by asking who answers there.
import { AUTH_BASE_PATH } from '@tovrane/shared/auth';
import { translate } from '../text/translation';

/** Shown in the empty field, never filled in. */
export const DEFAULT_ORCHESTRATOR_URL = 'http://localhost:3000';

const LOOPBACK_HOSTS = ['localhost', '127.0.0.1', '::1', '[::1]', '0.0.0.0'];

/** Where a host drops what is sent to it, nothing would ever answer. */
export const ANSWER_TIMEOUT_MS = 15_000;

const parseUrl = (text: string) => (URL.canParse(text) ? new URL(text) : null);

export const withoutTrailingSlashes = (address: string) => address.replace(/\/+$/, '');

/** What is wrong with the address as it is written; null when it can be tried. */
export function validateOrchestratorAddress(typed: string): string | null {
  const address = typed.trim();
  if (!address) return translate('launch.launchState.enterTheAddressYourOrchestrator');
  const url = parseUrl(address);
  // "localhost:3000" parses too, with "localhost:" as its scheme.
  if (!url || !/^[^/]+:\/\//.test(address)) return translate('launch.launchState.thatIsNotAValid');
  return url.protocol === 'http:' || url.protocol === 'https:'
    ? null
    : translate('launch.launchState.theAddressHasToBe');
}

/** Asks without credentials: who answers there isn't known yet. */
export const askOrchestrator = (
  address: string,
  path: string,
  request: typeof fetch = fetch,
): Promise<Response> =>
  request(`${withoutTrailingSlashes(address)}${path}`, {
    credentials: 'omit',
    cache: 'no-store',
    signal: AbortSignal.timeout(ANSWER_TIMEOUT_MS),
  });

export type AddressProbe = number | 'unreachable';

/** The status that the sign-in route answers with. */
export async function probeOrchestratorAddress(
  address: string,
  request?: typeof fetch,
): Promise<AddressProbe> {
  try {
    return (await askOrchestrator(address, `${AUTH_BASE_PATH}/get-session`, request)).status;
  } catch {
    return 'unreachable';
  }
}

/** What to try when an https address of this very machine doesn't answer. */
function loopbackHttpAddress(address: string): string | null {
  const url = parseUrl(address);
  if (url?.protocol !== 'https:' || !LOOPBACK_HOSTS.includes(url.hostname)) return null;
  url.protocol = 'http:';
  return url.href.replace(/\/$/, '');
}

/** Why no orchestrator can be used at the address; null when one answered. */
export function addressProbeText(probe: AddressProbe, address: string): string | null {
  if (probe === 'unreachable') {
    const httpAddress = loopbackHttpAddress(address);
    return httpAddress
      ? translate('launch.launchState.nothingAnsweredOverHttps', { address: httpAddress })
      : translate('launch.launchState.nothingAnsweredAtThatAddress2');
  }
  if (probe === 404) return translate('launch.launchState.somethingAnsweredAtThatAddress');
  if (probe >= 500) return translate('launch.launchState.theOrchestratorAnsweredWithAn');
  return null;
}
