// The links by which the browser brings a sign-in back to the application.
import { DESKTOP_AUTH_CALLBACK_PATH, desktopAuthScheme } from '@tovrane/shared/auth';
import type { Edition } from '@tovrane/shared/enums';

const CODE_PREFIX = '#token=';
const CODE_PATTERN = /^[A-Za-z0-9_-]+={0,2}$/;
const LONGEST_CODE = 1024;

/**
 * The other edition may be installed beside this one: a code on its scheme was
 * made for a verifier that only that application holds.
 */
export function isDesktopAuthCallback(url: unknown, edition: Edition): url is string {
  if (typeof url !== 'string' || !URL.canParse(url)) return false;
  const { protocol, username, password, search, host, pathname, hash } = new URL(url);
  const code = hash.slice(CODE_PREFIX.length);
  return (
    protocol === `${desktopAuthScheme(edition)}:` &&
    !username &&
    !password &&
    !search &&
    // The scheme isn't a standard one, so "auth" is read as the link's host.
    `/${host}${pathname}` === DESKTOP_AUTH_CALLBACK_PATH &&
    hash.startsWith(CODE_PREFIX) &&
    code.length <= LONGEST_CODE &&
    CODE_PATTERN.test(code)
  );
}

export function codeOfCallback(url: string): string {
  return new URL(url).hash.slice(CODE_PREFIX.length);
}
