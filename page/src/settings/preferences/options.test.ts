/*
 * Checks the entries, texts and order of the three option lists, and that a chosen model or time
 * zone stays offered when it isn't listed.
 */
import type { ModelOption } from '@tovrane/shared/providers';
import { expect, test } from 'vitest';
import { translate } from '../../text/translation';
import { codingModelOptions } from './codingModelOptions';
import { languageOptions } from './languageOptions';
import { timezoneOptions } from './timezoneOptions';

const model = (id: string, tools: boolean, available: boolean): ModelOption =>
  ({
    id,
    label: id.toUpperCase(),
    connectionName: 'Lab',
    upstreamModelId: `lab/${id}`,
    available,
    capabilities: { tools, vision: false, reasoning: false },
  }) as ModelOption;

/**
 * One model for each case: 'a' can be used, 'b' has no tools, and 'c' has tools but is
 * unavailable, so it's expected only when it is the chosen one.
 */
const models = [model('a', true, true), model('b', false, true), model('c', true, false)];

test.each([
  [null, ['Same', 'A Lab']],
  ['c', ['Same', 'A Lab', 'C Lab · Unavailable']],
  ['gone', ['Same', 'A Lab', 'Current']],
])('with %s as the coding model these are offered: %j', (chosenId, offered) => {
  const labels = { inherit: 'Same', current: 'Current', unavailable: 'Unavailable' };
  const options = codingModelOptions(models, chosenId, labels);
  // The inherit entry has no detail, and join turns undefined into an empty string; trim then
  // makes 'Same ' into 'Same'.
  expect(options.map(({ label, detail }) => [label, detail].join(' ').trim())).toEqual(offered);
});

test('a time zone shows its present time, and one that the platform does not list stays', () => {
  const options = timezoneOptions(
    {
      locale: 'en',
      deviceZone: 'America/New_York',
      chosenZone: 'Europe/Nowhere',
      now: new Date('2026-01-01T12:05:00Z'),
    },
    translate,
  );
  expect(options[0]).toMatchObject({ id: 'auto', label: 'Auto-detect (America/New York)' });
  // 12:05 UTC is 21:05 in Tokyo. Locale data may put a narrow no-break space before PM, which \s
  // matches too.
  expect(options.find(({ id }) => id === 'Asia/Tokyo')?.detail).toMatch(/^9:05\sPM$/);
  // Intl throws for this made-up zone, and timeIn turns that into an empty text.
  expect(options.find(({ id }) => id === 'Europe/Nowhere')?.detail).toBe('');
  const ids = options.map(({ id }) => id);
  expect(ids.indexOf('Europe/Nowhere')).toBe(ids.indexOf('Europe/Oslo') - 1);
});

test('a language stands in its own words, sorted by its name in the current one', () => {
  const options = languageOptions(['en', 'fr', 'de'], 'en', translate);
  // The order follows English, French, German; sorted by the labels themselves, Deutsch would come
  // first.
  expect(options.map(({ label }) => label)).toEqual([
    'Follow system',
    'English',
    'Français',
    'Deutsch',
  ]);
  expect(options[3]).toMatchObject({ id: 'de', detail: 'German', keywords: 'German de' });
});
