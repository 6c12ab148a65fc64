export type RecorderErrorCode = 'PERMISSION_DENIED' | 'NO_MICROPHONE' | 'FAILED';

/** Why a recording could not begin. */
export class RecorderError extends Error {
  override readonly name = 'RecorderError';
  readonly code: RecorderErrorCode;

  constructor(code: RecorderErrorCode) {
    super(code);
    this.code = code;
  }
}

const CODES: Partial<Record<string, RecorderErrorCode>> = {
  NotAllowedError: 'PERMISSION_DENIED',
  SecurityError: 'PERMISSION_DENIED',
  NotFoundError: 'NO_MICROPHONE',
  OverconstrainedError: 'NO_MICROPHONE',
};

/** Some failures of the platform are no errors to the language, but all of them have names. */
export const recorderErrorCode = (failure: unknown): RecorderErrorCode =>
  CODES[(failure as { name?: string } | null)?.name ?? ''] ?? 'FAILED';
