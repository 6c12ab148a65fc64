import { expect, test } from 'vitest';
import type { ApiFailureCode } from '../../api/apiFailure';
import { translate } from '../../text/translation';
import { connectionActionErrorText } from './connectionActionErrorText';

const reason = (message: string) => JSON.stringify({ message });

test.each<[ApiFailureCode, string | undefined, string]>([
  ['CONFLICT', reason(' A bot uses it. '), 'Could not rename it: A bot uses it.'],
  ['CONFLICT', '<html>', 'Could not rename it — something else still refers to it.'],
  ['INVALID_REQUEST', reason('Too short.'), 'Too short.'],
  ['INVALID_REQUEST', reason('r'.repeat(401)), 'The orchestrator refused that rename it.'],
  ['NETWORK', undefined, 'Could not reach the orchestrator. Nothing was changed.'],
  ['UNKNOWN', reason('Secret.'), 'Could not rename it. Something broke.'],
])('%s with %j reads %j', (code, detail, text) => {
  const failure = { code, message: 'Something broke.', detail };
  expect(connectionActionErrorText(failure, 'rename it', translate)).toBe(text);
});
