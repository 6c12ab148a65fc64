import { mkdirSync, mkdtempSync, realpathSync, rmSync } from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { isInside, resolveWorkspaceRoot } from './workspace';

test.each([
  ['/shop', '/shop', '/', true],
  ['/shop', '/shop/src', '/', true],
  ['/shop', '/shop-other', '/', false],
  ['/', '/shop', '/', true],
  ['D:\\', 'D:\\shop', '\\', true],
])('from %s, %s with %s is inside: %s', (root, candidate, separator, expected) => {
  expect(isInside(root, candidate, separator)).toBe(expected);
});

test.each([
  ['shop ', ['shop ', 'shop'], 'shop '],
  ['shop ', ['shop'], 'shop'],
])('"%s" is lent, of %j, as "%s"', (name, folders, workspaceName) => {
  const root = realpathSync(mkdtempSync(path.join(os.tmpdir(), 'tovrane-work-')));
  onTestFinished(() => rmSync(root, { recursive: true }));
  for (const folder of folders) mkdirSync(path.join(root, folder));
  const expected = { root: path.join(root, workspaceName), workspaceName };
  expect(resolveWorkspaceRoot(path.join(root, name))).toEqual(expected);
});
