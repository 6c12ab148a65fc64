import { createHash } from 'node:crypto';
import { describe, expect, test } from 'vitest';
import { computeLocalTaskPayloadHash } from './payloadHash';
import { normalizeRelativeCwd } from './relativeCwd';

test('the hash is that of the text that orchestrators write for the same task', () => {
  const text = String.raw`["bot","con","lib","codex","say \"ö/\\\" \u0007\n\ud83d 🙂",""]`;
  expect(
    computeLocalTaskPayloadHash({
      botId: 'bot',
      connectorId: 'con',
      relativeCwd: 'src/../lib/',
      harness: 'codex',
      prompt: 'say "ö/\\" \u0007\n\ud83d 🙂',
    }),
  ).toBe(createHash('sha256').update(text).digest('hex'));
});

describe('a task’s folder', () => {
  test.each([
    [undefined, '.'],
    [' ', '.'],
    ['./', '.'],
    ['a/..', '.'],
    ['src/../lib/', 'lib'],
    ['.\\a\\\\b', 'a/b'],
    ['..a', '..a'],
  ])('%j is written as %j', (given, normal) => {
    expect(normalizeRelativeCwd(given)).toBe(normal);
  });

  test.each([
    ['a\0b', 'null bytes'],
    ['/etc', 'must be relative'],
    ['\\\\server\\share', 'must be relative'],
    ['C:\\x', 'must be relative'],
    ['..', 'must stay inside'],
    ['a/../../b', 'must stay inside'],
  ])('%j is refused', (given, reason) => {
    expect(() => normalizeRelativeCwd(given)).toThrow(reason);
  });
});
