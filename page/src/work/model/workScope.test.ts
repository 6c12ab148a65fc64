import { expect, test } from 'vitest';
import { decodeWorkScope, encodeWorkScope, validWorkScope } from './workScope';

const projects = [
  { id: 'map', name: 'Map', status: 'ACTIVE' },
  { id: 'old', name: 'Old', status: 'ARCHIVED' },
] as const;

test.each([
  ['all', 'all'],
  ['inbox', 'inbox'],
  ['Inbox', 'all'],
  ['project:map', 'project:map'],
  ['project:old', 'all'],
  ['project:gone', 'all'],
  ['project:', 'all'],
  [null, 'all'],
])('the choice %j shows %s', (key, shown) => {
  expect(encodeWorkScope(validWorkScope(decodeWorkScope(key), projects))).toBe(shown);
});
