import { expect, test } from 'vitest';
import type { ApiFailureCode } from '../../api/apiFailure';
import { uploadFailure, validateUpload } from './uploadError';

const LIMIT = 25 * 1024 * 1024;

test.each([
  [0, 'image/png', 'INVALID_FILE'],
  [LIMIT, 'image/png', undefined],
  [LIMIT + 1, 'image/png', 'TOO_LARGE'],
  [1, 'image/svg+xml', 'INVALID_FILE'],
  [1, '', undefined],
])('a file of %i bytes and type %j is refused as %s', (size, type, code) => {
  expect(validateUpload({ size, type })?.code).toBe(code);
});

test.each<[ApiFailureCode, string, boolean]>([
  ['GONE', 'EXPIRED', false],
  ['CONFLICT', 'ALREADY_CLAIMED', false],
  ['STORAGE_FULL', 'STORAGE_FULL', true],
  ['SERVER_MISCONFIGURED', 'UNKNOWN', false],
])('an upload that fails with %s is told as %s', (code, expected, keepsMessage) => {
  const error = uploadFailure({ code, message: 'The failure’s own words.', detail: 'More.' });
  expect(error).toMatchObject({ code: expected, detail: 'More.' });
  expect(error.message === 'The failure’s own words.').toBe(keepsMessage);
});
