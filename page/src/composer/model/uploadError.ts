// Why a file can't go with a message, told beside the file.
import { ATTACHMENT_MAX_BYTES } from '@tovrane/shared/rest';
import type { ApiFailure, ApiFailureCode } from '../../api/apiFailure';
import type { MessageKey } from '../../text/messages';
import { translate } from '../../text/translation';

type UploadErrorCode =
  | 'INVALID_FILE'
  | 'TOO_LARGE'
  | 'STORAGE_FULL'
  | 'NOT_FOUND'
  | 'ALREADY_CLAIMED'
  | 'EXPIRED'
  | 'NETWORK'
  | 'CONFIGURATION'
  | 'UNKNOWN';

export interface UploadError {
  code: UploadErrorCode;
  /** In the interface's language. */
  message: string;
  detail?: string;
}

const UPLOAD_MIME_TYPES: ReadonlySet<string> = new Set([
  'text/plain',
  'text/csv',
  'text/markdown',
  'application/json',
  'application/pdf',
  'image/png',
  'image/jpeg',
  'image/webp',
  'image/gif',
  'application/zip',
]);

const uploadError = (code: UploadErrorCode, message: MessageKey): UploadError => ({
  code,
  message: translate(message),
});

/** What the person can mend by choosing another file is only a warning; the others went wrong. */
export const uploadErrorTone = (code: UploadErrorCode = 'UNKNOWN') =>
  code === 'EXPIRED' || code === 'TOO_LARGE' ? 'warning' : 'danger';

/** What can be told before the upload. A file without a type is left to the orchestrator. */
export function validateUpload({ size, type }: Pick<File, 'size' | 'type'>): UploadError | null {
  if (size <= 0) return uploadError('INVALID_FILE', 'attachments.error.empty');
  if (size > ATTACHMENT_MAX_BYTES) return uploadError('TOO_LARGE', 'attachments.error.tooLarge');
  if (type && !UPLOAD_MIME_TYPES.has(type)) {
    return uploadError('INVALID_FILE', 'attachments.error.unsupported');
  }
  return null;
}

/** Without a text of their own, these keep the one of the failure. */
const BY_FAILURE: Partial<Record<ApiFailureCode, [UploadErrorCode, MessageKey?]>> = {
  INVALID_REQUEST: ['INVALID_FILE', 'attachments.error.rejected'],
  TOO_LARGE: ['TOO_LARGE', 'attachments.error.tooLarge'],
  STORAGE_FULL: ['STORAGE_FULL'],
  NOT_FOUND: ['NOT_FOUND', 'attachments.error.notFound'],
  CONFLICT: ['ALREADY_CLAIMED', 'attachments.error.claimed'],
  GONE: ['EXPIRED', 'attachments.error.expired'],
  NETWORK: ['NETWORK'],
  CONFIGURATION: ['CONFIGURATION'],
};

export function uploadFailure({ code, message, detail }: ApiFailure): UploadError {
  const [uploadCode, key] = BY_FAILURE[code] ?? ['UNKNOWN', 'attachments.error.unknown'];
  return { code: uploadCode, message: key ? translate(key) : message, detail };
}
