// The stored credentials while a person edits them, and what the store says about them.
import type {
  ChannelFailure,
  CredentialBag,
  TokenReadResult,
  TokenWriteResult,
} from '@tovrane/shared/bridge';
import { translate } from '../text/translation';

export interface CredentialsForm {
  baseUrl: string;
  token: string;
}

export const EMPTY_CREDENTIALS_FORM: CredentialsForm = { baseUrl: '', token: '' };

export function credentialsFormFromStore(
  answer: TokenReadResult | ChannelFailure,
): CredentialsForm {
  if (answer.status !== 'configured') return EMPTY_CREDENTIALS_FORM;
  const { orchestratorBaseUrl = '', orchestratorToken = '' } = answer.credentials;
  return { baseUrl: orchestratorBaseUrl, token: orchestratorToken };
}

/** The stored credentials with another address. The token stays behind unless it leads to the same server. */
export const withAddress = (stored: CredentialsForm, baseUrl: string): CredentialsForm => ({
  baseUrl,
  token: isSameServer(stored.baseUrl, baseUrl) ? stored.token : '',
});

const isSameServer = (one: string, other: string): boolean =>
  URL.canParse(one) && URL.canParse(other) && new URL(one).origin === new URL(other).origin;

/** Without a token the bag has none: the store refuses an empty one. */
export function credentialsFromForm({ baseUrl, token }: CredentialsForm): CredentialBag {
  const orchestratorToken = token.trim();
  return {
    orchestratorBaseUrl: baseUrl.trim(),
    ...(orchestratorToken && { orchestratorToken }),
  };
}

export function isCredentialsFormChanged(one: CredentialsForm, other: CredentialsForm): boolean {
  return one.baseUrl.trim() !== other.baseUrl.trim() || one.token.trim() !== other.token.trim();
}

export function credentialReadErrorText(answer: TokenReadResult | ChannelFailure): string | null {
  switch (answer.status) {
    case 'configured':
    case 'missing':
      return null;
    case 'unavailable':
      return translate('settings.store.unavailable');
    case 'error':
      return answer.code === 'STORAGE_ERROR'
        ? translate('settings.store.readFailed')
        : translate('settings.account.error.ipc');
  }
}

export function credentialSaveErrorText(answer: TokenWriteResult | ChannelFailure): string | null {
  switch (answer.status) {
    case 'saved':
    case 'cleared':
      return null;
    case 'unavailable':
      return translate('settings.save.unavailable');
    case 'invalid':
      return translate('settings.save.invalid');
    case 'error':
      return answer.code === 'STORAGE_ERROR'
        ? translate('settings.save.writeFailed')
        : translate('settings.account.error.ipc');
  }
}
