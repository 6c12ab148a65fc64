/*
 * Pins what the small shared schemas admit, refuse and change. Dates and cron text are tested for
 * their parsed value too, while the table at the end checks only whether a text passes. Records
 * elsewhere are built from these schemas, so a change that fails here affects them as well.
 */
import { describe, expect, test } from 'vitest';
import {
  CronSchema,
  DateTimeSchema,
  HexColorSchema,
  SlugSchema,
  SnakeCaseSchema,
  TimezoneSchema,
} from './primitives';

test('a date is read from ISO text or epoch milliseconds', () => {
  const instant = new Date('2026-03-01T10:00:00.000Z');
  expect(DateTimeSchema.parse('2026-03-01T10:00:00Z')).toEqual(instant);
  expect(DateTimeSchema.parse(instant.getTime())).toEqual(instant);
});

// Null and true would become dates by coercion alone. "yesterday" passes the union as a string and
// fails in the coercion after it.
test.each([null, true, 'yesterday', undefined, []])('%j is no date', (value) => {
  expect(DateTimeSchema.safeParse(value).success).toBe(false);
});

test('a cron expression is trimmed and has five fields', () => {
  // Only the ends are trimmed; the tab between fields stays.
  expect(CronSchema.parse('  0 9\t* * 1 ')).toBe('0 9\t* * 1');
  // One, four and six fields: splitting an empty text still gives one empty part.
  for (const text of ['', '0 9 * *', '0 9 * * 1 2']) {
    expect(CronSchema.safeParse(text).error?.issues[0]?.message).toBe(
      'must be a 5-field cron expression',
    );
  }
});

// "Mars/Olympus" passes because a slash is enough for the form of a zone.
describe.each([
  ['snake case', SnakeCaseSchema, ['send_weekly_report', 'a1_b2'], ['1a', 'A', 'a__b', 'a_']],
  ['slug', SlugSchema, ['google-drive', 'my_tool'], ['a--b', '-a']],
  ['colour', HexColorSchema, ['#aB12Cd'], ['#abc', 'abcdef']],
  ['zone', TimezoneSchema, ['UTC', 'Mars/Olympus'], ['GMT', 'utc', '+01:00']],
])('%s', (_name, schema, admitted, refused) => {
  test.each(admitted)('admits %s', (text) => {
    expect(schema.safeParse(text).success).toBe(true);
  });
  test.each(refused)('refuses %s', (text) => {
    expect(schema.safeParse(text).success).toBe(false);
  });
});
