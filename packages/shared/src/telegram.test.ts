/*
 * Pins down which Telegram links, pairing codes, usernames and bot tokens are accepted. The link
 * tables run whole URLs through the two link predicates, which share the host check of
 * telegramUrl, and the last tests drive the schemas directly.
 */
import { expect, test } from 'vitest';
import {
  isCreateBotLink,
  isOpenBotLink,
  TelegramBotTokenSchema,
  TelegramPairingCodeSchema,
  TelegramUsernameSchema,
} from './telegram';

// The second row passes because URL parsing lowercases the host, drops the default port 443 and
// reports an empty hash for a bare "#". Port 8443 stays in url.host and so fails the comparison. A
// trailing slash stays in the name after slice(1), and the username pattern refuses it.
test.each([
  ['https://t.me/ada_crew_bot?start=ABCD2345', true],
  ['https://T.ME:443/ada_crew_bot?start=ABCD2345#', true],
  ['http://t.me/ada_crew_bot?start=ABCD2345', false],
  ['https://t.me.example/ada_crew_bot?start=ABCD2345', false],
  ['https://ada@t.me/ada_crew_bot?start=ABCD2345', false],
  ['https://t.me:8443/ada_crew_bot?start=ABCD2345', false],
  ['https://t.me/ada_crew_bot?start=ABCD2345#top', false],
  ['https://t.me/ada_crew_bot/?start=ABCD2345', false],
  ['https://t.me/ada_crew_bot/more?start=ABCD2345', false],
  ['https://t.me/ada_crew_bot?start=ABCD2345&start=ABCD2345', false],
  ['https://t.me/ada_crew_bot?startgroup=ABCD2345', false],
  ['https://t.me/ada_crew_bot?start=ABCD1234', false],
  ['ada_crew_bot?start=ABCD2345', false],
])('%s opens a bot with its code: %s', (link, opens) => {
  expect(isOpenBotLink(link)).toBe(opens);
});

// A repeated "name" passes because the keys are compared but not counted. The trailing slash adds
// an empty fifth segment, so rest has length 1.
test.each([
  ['https://t.me/newbot/tovrane_bot/ada_crew_bot', true],
  ['https://t.me/newbot/tovrane_bot/ada_crew_bot?name=Ada&name=Crew', true],
  ['https://t.me/newbot/tovrane_bot/ada_crew_bot?name=Ada&start=ABCD2345', false],
  ['https://t.me/newbot/tovrane_bot/ada_crew_bot/', false],
  ['https://t.me/newbot/tovrane_bot/ada_crew_bot/other_bot', false],
  ['https://t.me/newbot/tovrane_bot', false],
  ['https://t.me/addbot/tovrane_bot/ada_crew_bot', false],
])('%s makes a bot: %s', (link, makes) => {
  expect(isCreateBotLink(link)).toBe(makes);
});

// Samples sit at the limits: usernames of 5 and 32 characters pass, 4 and 33 fail.
test.each([
  [TelegramPairingCodeSchema, ['ABCD2345'], ['abcd2345', 'ABCD234', 'ABCD23456', 'ABCDIL01']],
  [
    TelegramUsernameSchema,
    ['a_b_c', 'a'.repeat(32)],
    ['abcd', 'a'.repeat(33), '1abcd', '_abcd', 'ab-cd'],
  ],
  [
    TelegramBotTokenSchema,
    [`${'1'.repeat(20)}:${'a'.repeat(20)}`, `1:${'-'.repeat(128)}`],
    [
      'a'.repeat(40),
      `${'1'.repeat(21)}:${'a'.repeat(20)}`,
      `1:${'a'.repeat(19)}`,
      `1:${'a'.repeat(129)}`,
      `1:${'a'.repeat(20)}/x`,
    ],
  ],
])('codes, names and tokens keep their form', (schema, good, bad) => {
  // Filtering makes a failure print the offending texts.
  expect(good.filter((text) => !schema.safeParse(text).success)).toEqual([]);
  expect(bad.filter((text) => schema.safeParse(text).success)).toEqual([]);
});

test('a token may be pasted with blanks around it', () => {
  const token = `42:${'a'.repeat(35)}`;
  expect(TelegramBotTokenSchema.parse(` ${token}\n`)).toBe(token);
});
