/*
 * Feeds parseNumberedListing a listing with a header, a wrapped line and a footer, then a text
 * whose number is followed by a space and not a tab, which gives null.
 */
import { expect, test } from 'vitest';
import { parseNumberedListing } from './fileToolCode';

test('reads numbered lines, with what stands around and between them', () => {
  const text = 'Lines 3-5 of 10\n\n     3\talpha\nwrapped\n     5\t\tbeta\n\n(more)';
  expect(parseNumberedListing(text)).toEqual({
    before: ['Lines 3-5 of 10'],
    rows: [{ text: 'alpha', number: 3 }, { text: 'wrapped' }, { text: '\tbeta', number: 5 }],
    after: ['(more)'],
  });
  expect(parseNumberedListing('3 alpha')).toBeNull();
});
