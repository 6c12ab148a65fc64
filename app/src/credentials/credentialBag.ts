import type { CredentialBag } from '@tovrane/shared/bridge';

/** The bag that a page or the file gave, rebuilt from what may be in one; else null. */
export function parseCredentialBag(value: unknown): CredentialBag | null {
  if (typeof value !== 'object' || value === null || Array.isArray(value)) return null;
  const { orchestratorToken, orchestratorBaseUrl, ...others } = value as Record<string, unknown>;
  if (Object.keys(others).length > 0) return null;
  const bag: CredentialBag = {};
  if (orchestratorToken !== undefined) {
    if (typeof orchestratorToken !== 'string' || !orchestratorToken.trim()) return null;
    bag.orchestratorToken = orchestratorToken;
  }
  if (orchestratorBaseUrl !== undefined) {
    if (!isOrchestratorAddress(orchestratorBaseUrl)) return null;
    bag.orchestratorBaseUrl = orchestratorBaseUrl;
  }
  return bag;
}

/** An address with a name or a password in it would carry them into every request. */
export function isOrchestratorAddress(value: unknown): value is string {
  if (typeof value !== 'string' || value !== value.trim() || !URL.canParse(value)) return false;
  const { protocol, username, password } = new URL(value);
  return (protocol === 'http:' || protocol === 'https:') && !username && !password;
}
