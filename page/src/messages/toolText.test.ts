import { expect, test } from 'vitest';
import { loadLocale } from '../text/translation';
import { summarizeToolInput, truncateWithCount } from './toolText';

const circular: Record<string, unknown> = {};
circular.self = circular;

test.each([
  [undefined, ''],
  [{}, ''],
  [{ path: 'notes.md' }, 'notes.md'],
  [{ a: 1, b: 'x', c: null }, 'a=1 b=x c=null'],
  [['a', 2], '["a",2]'],
  [circular, '[object Object]'],
  ['x'.repeat(130), `${'x'.repeat(120)}… (130 characters)`],
])('the input %j reads "%s"', (input, text) => {
  expect(summarizeToolInput(input)).toBe(text);
});

test('what is cut short can be copied as it was, in every language', async () => {
  await loadLocale('he');
  expect(truncateWithCount('rm -r notes', 5)).toMatch(/^rm -r… \(11 /);
});
