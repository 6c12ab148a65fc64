import { toApiFailure, type ApiFailureCode } from '../../api/apiFailure';
import type { MessageKey } from '../../text/messages';
import { translate } from '../../text/translation';
import { RecorderError, type RecorderErrorCode } from './RecorderError';

const RECORDER_TEXTS = {
  PERMISSION_DENIED: 'composer.voice.denied',
  NO_MICROPHONE: 'composer.voice.noMic',
  FAILED: 'composer.voice.startFailed',
} as const satisfies Record<RecorderErrorCode, MessageKey>;

/** On the voice routes, these refusals mean something of their own. */
const REFUSAL_TEXTS: Partial<Record<ApiFailureCode, MessageKey>> = {
  CONFLICT: 'composer.voice.needsKey',
  INVALID_REQUEST: 'composer.voice.nothingHeard',
  TOO_LARGE: 'composer.voice.tooLong',
};

/** Why something could not be recorded, written down or sent. */
export const voiceCaptureErrorText = (error: unknown): string =>
  translate(
    error instanceof RecorderError
      ? RECORDER_TEXTS[error.code]
      : (REFUSAL_TEXTS[toApiFailure(error).code] ?? 'composer.voice.sendFailed'),
  );

/** The same recording would be refused again. */
export const isRefusedForGood = (error: unknown): boolean =>
  ['INVALID_REQUEST', 'TOO_LARGE'].includes(toApiFailure(error).code);
