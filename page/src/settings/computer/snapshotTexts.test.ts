/*
 * Checks the size wording at its unit and rounding borders, and the text chosen for each conflict
 * code.
 */
import { expect, test } from 'vitest';
import { translate } from '../../text/translation';
import { snapshotFailureText, snapshotSizeText } from './snapshotTexts';

// 10 MB plus 300,000 bytes is about 10.3, shown without a decimal; 5000 TB stays in the largest
// unit.
test.each([
  [512, '512 byte'],
  [1536, '1.5 kB'],
  [10 * 1024 ** 2 + 300_000, '10 MB'],
  [1_840_000_000, '1.7 GB'],
  [5000 * 1024 ** 4, '5,000 TB'],
])('%i bytes read %j', (bytes, text) => {
  expect(snapshotSizeText(bytes, 'en')).toBe(text);
});

test.each([
  ['COMPUTER_BUSY', 'That could not start right now.'],
  ['SNAPSHOT_UNAVAILABLE', 'That is no longer available.'],
  ['OTHER', 'It changed.'],
])('a conflict for %s says why', (code, text) => {
  const failure = { code: 'CONFLICT', message: 'It changed.', detail: JSON.stringify({ code }) };
  expect(snapshotFailureText(failure as never, translate)).toContain(text);
});
