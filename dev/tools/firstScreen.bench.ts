// What the first screen loads: the page's script, the room and all that these import.
// It should stay below 350 kB; what is needed later is fetched later.
import { mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { gzipSync } from 'node:zlib';
import { afterAll } from 'vitest';
import { build } from './build';
import { figure } from './figures';

const folder = mkdtempSync(path.join(os.tmpdir(), 'tovrane-weight-'));
const assets = path.join(folder, 'page/assets');

/** In bytes. */
async function weighFirstScreen(): Promise<number> {
  await build({ only: ['page'], folder });
  const isStart = /^(index|SignedIn)-[\w-]+\.js$/;
  const loaded = new Set(readdirSync(assets).filter((name) => isStart.test(name)));
  for (const name of loaded) {
    const script = readFileSync(path.join(assets, name), 'utf8');
    for (const [, imported] of script.matchAll(/(?:import|from) ?["']\.\/([^"']+\.js)["']/g)) {
      loaded.add(imported!);
    }
  }
  const sizes = Array.from(
    loaded,
    (name) => gzipSync(readFileSync(path.join(assets, name))).length,
  );
  return sizes.reduce((sum, size) => sum + size, 0);
}

figure(
  'scripts of the first screen, compressed',
  { goal: 350, unit: 'kB' },
  async () => (await weighFirstScreen()) / 1000,
);

afterAll(() => rmSync(folder, { recursive: true }));
