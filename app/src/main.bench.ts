import { spawnSync } from 'node:child_process';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { build } from '@tovrane/tools/build';
import { afterAll, bench, describe } from 'vitest';

const folder = mkdtempSync(path.join(tmpdir(), 'tovrane-bench-'));
await build({ only: ['app', 'desktop'], folder });
afterAll(() => rmSync(folder, { recursive: true }));

function runNode(name: string, script: string): () => void {
  const file = path.join(folder, name);
  writeFileSync(file, script);
  return () => {
    const options = [file, `--user-data-dir=${folder}/profile`];
    const { status, stderr } = spawnSync(process.execPath, options, { encoding: 'utf8' });
    if (status !== 0) throw new Error(stderr);
  };
}

// The difference is what the main process takes to load: it should stay under 100 ms.
describe('start of the main process', () => {
  const alone = runNode('alone.js', 'process.exit(0);');
  const withMain = runNode('load.js', "await import('./app/main.js'); process.exit(0);");
  bench('Node alone', alone, { time: 2000 });
  bench('with the main bundle', withMain, { time: 2000 });
});
