import { expect, test } from 'vitest';
import { translate } from '../text/translation';
import { accountIdentity } from './accountIdentity';

test.each([
  [{ name: ' night owl ', email: 'o@example.org' }, 'night owl', 'NO'],
  [{ name: '', email: 'ada_king@example.org' }, 'ada_king@example.org', 'AK'],
  [{ name: 'Jean-Luc P. Noir', email: '' }, 'Jean-Luc P. Noir', 'JL'],
  [{ name: '', email: ' ' }, 'Account', 'A'],
  [{ name: '--', email: '' }, '--', '?'],
])('%j is shown as %s, %s', (user, name, initials) => {
  expect(accountIdentity(user, translate)).toEqual({ name, initials });
});
