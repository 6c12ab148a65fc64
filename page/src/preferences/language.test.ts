/*
 * The first preferred language that is supported wins, regional variants included; otherwise it is
 * English.
 */
import { expect, test } from 'vitest';
import { systemLanguage } from './language';

test.each([
  [['pt-BR', 'en-US'], 'pt'],
  [['xx', 'tlh', 'de-AT'], 'de'],
  [['xx'], 'en'],
])('a system that prefers %j is greeted in %s', (preferred, locale) => {
  expect(systemLanguage(preferred)).toBe(locale);
});
