// What the person learns by "Test connection".
import { API_ROUTES } from '@tovrane/shared/rest';
import type { CredentialsForm } from '../../account/credentialsForm';
import {
  addressProbeText,
  ANSWER_TIMEOUT_MS,
  type AddressProbe,
} from '../../account/orchestratorAddress';
import { ApiClient } from '../../api/ApiClient';
import { toApiFailure, type ApiFailure, type ApiFailureCode } from '../../api/apiFailure';
import type { MessageKey } from '../../text/messages';
import { translate } from '../../text/translation';

export type ConnectionTest =
  | { kind: 'idle' }
  | { kind: 'checking' }
  /** An orchestrator, with nobody signed in yet. */
  | { kind: 'reachable' }
  | { kind: 'ok'; modelCount: number }
  | { kind: 'failed'; message: string };

export interface ConnectionProbes {
  reachAddress(address: string): Promise<AddressProbe>;
  probeModels(form: CredentialsForm): Promise<number>;
}

export async function testConnection(
  form: CredentialsForm,
  { reachAddress, probeModels }: ConnectionProbes,
): Promise<ConnectionTest> {
  if (form.token.trim()) {
    return probeModels(form).then(
      (modelCount) => ({ kind: 'ok', modelCount }),
      (error: unknown) => ({
        kind: 'failed',
        message: connectionCheckErrorText(toApiFailure(error)),
      }),
    );
  }
  const address = form.baseUrl.trim();
  const message = addressProbeText(await reachAddress(address), address);
  return message === null ? { kind: 'reachable' } : { kind: 'failed', message };
}

/** Says whether the token is good there, too. */
export async function probeModels({ baseUrl, token }: CredentialsForm): Promise<number> {
  const client = new ApiClient({
    credentialsProvider: async () => ({
      orchestratorBaseUrl: baseUrl.trim(),
      orchestratorToken: token.trim(),
    }),
  });
  const signal = AbortSignal.timeout(ANSWER_TIMEOUT_MS);
  const { models } = await client.request(API_ROUTES.models, { signal });
  return models.length;
}

const ERRORS: Partial<Record<ApiFailureCode, MessageKey>> = {
  CONFIGURATION: 'settings.check.configuration',
  NETWORK: 'settings.check.network',
  UNAUTHORIZED: 'settings.check.unauthorized',
  NOT_FOUND: 'settings.check.notFound',
  CONTRACT: 'settings.check.contract',
};

function connectionCheckErrorText({ code, message }: ApiFailure): string {
  const key = ERRORS[code];
  return key ? translate(key) : message;
}
