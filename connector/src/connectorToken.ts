import { CONNECTOR_TOKEN_PREFIX } from '@tovrane/shared/connectors';

export function validateTokenFormat(text: string): string {
  const token = text.trim();
  if (token.startsWith(CONNECTOR_TOKEN_PREFIX) && token.length >= 24 && token.length <= 256) {
    return token;
  }
  throw new Error(
    `Invalid connector token format (expected a token starting with "${CONNECTOR_TOKEN_PREFIX}").`,
  );
}
