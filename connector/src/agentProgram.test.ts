import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { agentProgram } from './agentProgram';

const OLD = 'echo v20.9.0';
const NEW = 'echo v20.19.1';

test.each([
  ['#!/usr/bin/env node', OLD, NEW, ['theirs/node', 'theirs/codex-acp']],
  [
    '#!/usr/bin/env -S node --no-warnings',
    OLD,
    NEW,
    ['theirs/node', '--no-warnings', 'theirs/codex-acp'],
  ],
  ['#!/usr/bin/env node', `echo Welcome; ${NEW}`, OLD, ['codex-acp']],
  // A version manager without a Node for this folder.
  ['#!/usr/bin/env node', 'exit 1', OLD, ['theirs/node', 'theirs/codex-acp']],
  // Another one may be meant where the task runs than where this process does.
  ['#!/usr/bin/env node', 'cat .node-version', NEW, ['theirs/node', 'theirs/codex-acp']],
  ['#!/home/node/bin/python3', OLD, NEW, ['codex-acp']],
])(
  '%s, with a Node that does "%s" before one that does "%s"',
  (firstLine, own, beside, expected) => {
    const root = mkdtempSync(path.join(os.tmpdir(), 'tovrane-program-'));
    onTestFinished(() => rmSync(root, { recursive: true }));
    const files = {
      'mine/node': `#!/bin/sh\n${own}\n`,
      'theirs/node': `#!/bin/sh\n${beside}\n`,
      'theirs/codex-acp': `${firstLine}\n`,
      'shop/.node-version': 'v18.20.1\n',
    };
    for (const [name, text] of Object.entries(files)) {
      mkdirSync(path.join(root, path.dirname(name)), { recursive: true });
      writeFileSync(path.join(root, name), text, { mode: 0o755 });
    }
    const PATH = ['mine', 'theirs'].map((folder) => path.join(root, folder)).join(':');
    const program = agentProgram('codex-acp', {
      cwd: path.join(root, 'shop'),
      env: { PATH: `${PATH}:/usr/bin:/bin` },
    });
    expect(program.map((part) => part.replace(`${root}/`, ''))).toEqual(expected);
  },
);
