import { chmodSync, mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { findExecutableOnPath, searchPathOf } from './executables';
import { detectInstalledHarnesses, resolveHarnessCommand } from './harnesses';

describe('the command of a custom coding agent', () => {
  it.each([
    [`my-agent --mode 'fast run' x\\ y`, ['my-agent', '--mode', 'fast run', 'x y']],
    [`my-agent --mode "fast run" ''`, ['my-agent', '--mode', 'fast run', '']],
    [`/opt/tools/agent it"'"s 'a\\b' "a\\"b"`, ['/opt/tools/agent', `it's`, 'a\\b', 'a"b']],
  ])('is split into words: %s', (line, [command, ...args]) => {
    expect(resolveHarnessCommand('custom', line)).toMatchObject({ command, args });
  });

  it.each([
    [undefined, 'requires a non-empty command'],
    ['  ', 'requires a non-empty command'],
    ["'' run", 'must include a binary name'],
    ["agent 'run", 'unterminated'],
    ['agent run\\', 'unterminated'],
  ])('is refused: %s', (line, reason) => {
    expect(() => resolveHarnessCommand('custom', line)).toThrow(reason);
  });

  it('is named after its program', () => {
    expect(resolveHarnessCommand('custom', '/opt/tools/agent --fast').label).toBe('agent');
  });
});

describe('looking for coding agents', () => {
  let folder: string;
  beforeEach(() => {
    folder = mkdtempSync(path.join(tmpdir(), 'tovrane-harnesses-'));
  });
  afterEach(() => rmSync(folder, { recursive: true }));

  it('finds the programs on the search path, in the order of the table', () => {
    const first = path.join(folder, 'first');
    const second = path.join(folder, 'second');
    mkdirSync(path.join(first, 'codex-acp'), { recursive: true });
    mkdirSync(second);
    for (const program of [path.join(first, 'agy'), path.join(second, 'opencode')]) {
      writeFileSync(program, '');
      chmodSync(program, 0o755);
    }
    writeFileSync(path.join(second, 'claude-agent-acp'), 'not a program');
    const found = detectInstalledHarnesses({ pathEnv: `:${first}::${second}`, platform: 'linux' });
    expect(found.map(({ id, resolvedPath }) => [id, resolvedPath])).toEqual([
      ['opencode', path.join(second, 'opencode')],
      ['antigravity', path.join(first, 'agy')],
    ]);
  });

  it('goes by the endings on Windows, and never by a relative folder', () => {
    const tried: string[] = [];
    const options = {
      platform: 'win32' as const,
      ...searchPathOf({ Path: 'C:\\Tools;.;D:\\npm', PathExt: '.EXE;.CMD' }, 'win32'),
      isExecutable: (file: string) => tried.push(file) > 0 && file === 'D:\\npm\\agy.CMD',
    };
    expect(findExecutableOnPath('agy', options)).toBe('D:\\npm\\agy.CMD');
    expect(tried).toEqual([
      'C:\\Tools\\agy.EXE',
      'C:\\Tools\\agy.CMD',
      'D:\\npm\\agy.EXE',
      'D:\\npm\\agy.CMD',
    ]);
  });
});
