// What the first screen loads: the page's script, the room and all that these import.
// It should stay below 350 kB; what is needed later is fetched later.
import { mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { gzipSync } from 'node:zlib';
import { afterAll, bench } from 'vitest';
import { build } from './build';

const folder = mkdtempSync(path.join(os.tmpdir(), 'tovrane-weight-'));
const assets = path.join(folder, 'page/assets');
let weight = 0;

async function weighFirstScreen() {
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
  weight = sizes.reduce((sum, size) => sum + size, 0);
}

bench('build the page and weigh its first screen', weighFirstScreen, {
  iterations: 1,
  time: 0,
  warmupIterations: 0,
});

afterAll(() => {
  console.log(`The first screen loads ${Math.round(weight / 1000)} kB of compressed JavaScript.`);
  rmSync(folder, { recursive: true });
});
