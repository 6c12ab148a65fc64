// What people read about their sign-in, wherever it is shown.
import type { SignInErrorCode, SignInStatus } from '@tovrane/shared/bridge';
import type { MessageKey } from '../text/messages';
import { translate } from '../text/translation';

/**
 * For a sign-in that failed to start, so NETWORK reads as noBrowser here and STORAGE shares its
 * text with IPC_ERROR; ACCOUNT_ERRORS words the same codes for the account's status. Both are full
 * Records, so a code added to SignInErrorCode doesn't compile until each table has a text for it.
 */
const START_ERRORS: Record<SignInErrorCode, MessageKey> = {
  NETWORK: 'settings.account.signIn.noBrowser',
  REFUSED: 'settings.account.error.refused',
  STORAGE: 'settings.account.signIn.ipc',
  UNAUTHORIZED: 'settings.account.signIn.unauthorized',
  IPC_ERROR: 'settings.account.signIn.ipc',
};

/** Why the browser didn't open for the sign-in; null when it did. */
export function signInStartErrorText(answer: SignInStatus): string | null {
  if (answer.status === 'unconfigured') return translate('settings.account.unconfigured');
  return answer.status === 'error' ? translate(START_ERRORS[answer.code]) : null;
}

const ACCOUNT_ERRORS: Record<SignInErrorCode, MessageKey> = {
  NETWORK: 'settings.account.error.network',
  REFUSED: 'settings.account.error.refused',
  STORAGE: 'settings.account.error.storage',
  UNAUTHORIZED: 'settings.account.error.unauthorized',
  IPC_ERROR: 'settings.account.error.ipc',
};

const accountErrorText = (code: SignInErrorCode): string => translate(ACCOUNT_ERRORS[code]);

export const ACCOUNT_TONE_CLASSES = {
  ok: 'text-muted',
  muted: 'text-muted',
  danger: 'text-danger',
} as const;

interface AccountStatusLine {
  text: string;
  tone: keyof typeof ACCOUNT_TONE_CLASSES;
}

export function accountStatusLine(status: SignInStatus): AccountStatusLine {
  switch (status.status) {
    case 'signed-in': {
      // With || an empty email falls back to the name as well, which ?? would not do.
      const who = status.user.email || status.user.name;
      return { text: translate('settings.account.signedInAs', { who }), tone: 'ok' };
    }
    case 'unconfigured':
      return { text: translate('settings.account.unconfigured'), tone: 'muted' };
    case 'error':
      return { text: accountErrorText(status.code), tone: 'danger' };
    // Catches whatever status isn't named above, so a new one would read as signed out without a
    // type error.
    default:
      return { text: translate('settings.account.signedOut'), tone: 'muted' };
  }
}

/**
 * An 'error' status counts as configured too: only 'unconfigured' gives false.
 */
export const isAuthConfigured = (status: SignInStatus): boolean => status.status !== 'unconfigured';
