// How a failed call reaches a screen: as a record whose message is ready to show.
import { ATTACHMENT_MAX_BYTES } from '@tovrane/shared/rest';
import type { MessageKey } from '../text/messages';
import { translate } from '../text/translation';
import { isSandboxCapacityBody, serverMisconfiguredMessage } from './errorBody';

/** Calls that would fail the same way if they were made again. */
const NON_RETRYABLE = [
  'INVALID_REQUEST',
  'UNAUTHORIZED',
  'NOT_FOUND',
  'CONFLICT',
  'GONE',
  'TOO_LARGE',
  'STORAGE_FULL',
  'CONFIGURATION',
  'CONTRACT',
] as const;
const NON_RETRYABLE_CODES: ReadonlySet<string> = new Set(NON_RETRYABLE);

export type ApiFailureCode =
  | (typeof NON_RETRYABLE)[number]
  | 'SANDBOX_CAPACITY'
  | 'SERVER_MISCONFIGURED'
  | 'UNKNOWN'
  | 'NETWORK';

export interface ApiFailure {
  code: ApiFailureCode;
  /** In the interface's language. */
  message: string;
  /** The body that the orchestrator sent, or what about its answer did not fit. */
  detail?: string;
}

export class ApiRequestError extends Error {
  override readonly name = 'ApiRequestError';
  readonly failure: ApiFailure;

  constructor(failure: ApiFailure) {
    super(failure.message);
    this.failure = failure;
  }
}

const BY_STATUS: Partial<Record<number, [ApiFailureCode, MessageKey]>> = {
  400: ['INVALID_REQUEST', 'api.apiError.thatWasNotAcceptedCheck'],
  401: ['UNAUTHORIZED', 'api.apiError.yourSessionHasEndedSign'],
  403: ['UNAUTHORIZED', 'api.apiError.yourSessionHasEndedSign'],
  404: ['NOT_FOUND', 'api.apiError.thatIsNoLongerHere'],
  409: ['CONFLICT', 'api.apiError.thatChangedInTheMeantime'],
  410: ['GONE', 'api.apiError.thatIsNoLongerAvailable'],
  413: ['TOO_LARGE', 'api.apiError.thatIsTooLargeTo'],
  507: ['STORAGE_FULL', 'api.apiError.fileStorageIsFullDelete'],
};

export const apiFailure = (
  code: ApiFailureCode,
  message: MessageKey,
  detail?: string,
): ApiFailure => ({ code, message: translate(message), detail });

/** Without a status, no answer came at all. */
export function apiFailureForStatus(status?: number, detail?: string): ApiFailure {
  if (status === undefined) {
    return apiFailure('NETWORK', 'api.apiError.couldNotReachTheServer', detail);
  }
  if (status === 503) {
    if (isSandboxCapacityBody(detail)) {
      return apiFailure('SANDBOX_CAPACITY', 'api.apiError.thisHostIsAlreadyRunning', detail);
    }
    const message = serverMisconfiguredMessage(detail);
    if (message !== null) return { code: 'SERVER_MISCONFIGURED', message, detail };
  }
  const [code, key] = BY_STATUS[status] ?? ['UNKNOWN', 'api.apiError.somethingWentWrongTryAgain'];
  return apiFailure(code, key, detail);
}

export const downloadTooLargeFailure = (bytes: number): ApiFailure =>
  apiFailure(
    'TOO_LARGE',
    'api.apiClient.thatFileIsTooLarge',
    `${bytes} bytes exceeds the ${ATTACHMENT_MAX_BYTES} byte ceiling`,
  );

export const unreadableAnswer = (detail: string) =>
  new ApiRequestError(apiFailure('CONTRACT', 'api.apiClient.theServerSentAResponse', detail));

export const isApiRequestError = (error: unknown): error is ApiRequestError =>
  error instanceof ApiRequestError;

/** Whether the caller itself stopped the request: nothing to tell anybody. */
export const isAbortError = (error: unknown): boolean =>
  typeof error === 'object' && error !== null && 'name' in error && error.name === 'AbortError';

/** What to show for anything that a call threw. */
export const toApiFailure = (error: unknown): ApiFailure =>
  isApiRequestError(error) ? error.failure : apiFailureForStatus();

/** Whether a screen may offer to try again. */
export const isRetryableCode = (code: string): boolean => !NON_RETRYABLE_CODES.has(code);
