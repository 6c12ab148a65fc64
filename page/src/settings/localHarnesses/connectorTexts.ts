import type { MessageKey } from '../../text/messages';
import { translate } from '../../text/translation';

const PAIRING_ERRORS: Record<string, MessageKey> = {
  ENCRYPTION_UNAVAILABLE: 'settings.localHarnesses.error.encryptionUnavailable',
  INVALID_DIRECTORY: 'settings.localHarnesses.error.invalidDirectory',
};

export const pairingErrorText = (code: string): string =>
  translate(PAIRING_ERRORS[code] ?? 'settings.localHarnesses.error.generic');

/** What a connector itself reports; of its codes only one has words of its own. */
export function harnessErrorText(error: string | undefined): string | undefined {
  if (error === 'NO_HARNESSES_FOUND') return translate('settings.localHarnesses.error.noHarnesses');
  return error?.trim() ? error : undefined;
}

/** Without the token: a command stays in the shell's history. */
export function connectorCommand(serverAddress: string | null): string {
  const address = serverAddress?.trim().replace(/\/+$/, '');
  return `npx tovrane-connect --url ${address || 'https://your-orchestrator.example'}`;
}

const SHOWN_OF_TOKEN = 14;

export const maskConnectorToken = (secret: string): string =>
  secret.slice(0, SHOWN_OF_TOKEN) + '•'.repeat(Math.max(8, secret.length - SHOWN_OF_TOKEN));
