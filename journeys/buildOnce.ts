// Before the first journey: one build for all of them, kept until the sources
// change. Runs that go on side by side never write into each other's.
import {
  existsSync,
  mkdirSync,
  readdirSync,
  renameSync,
  rmSync,
  statSync,
  utimesSync,
} from 'node:fs';
import path from 'node:path';
import { build, stateOfSources } from '@tovrane/tools/build';
import { chromiumRemedy, findChromium, installChromium } from '@tovrane/tools/chromium';

const builds = path.resolve(import.meta.dirname, '../dist/journeys');
/** Since a run last used it. */
const KEPT_FOR_MS = 30 * 60_000;

export default async function buildOnce(): Promise<void> {
  const chromium = findChromium() ?? (installChromium() ? findChromium() : undefined);
  if (!chromium) {
    // Each journey fails with the same words, and all other tests run.
    console.error(chromiumRemedy());
    return;
  }
  process.env['TOVRANE_CHROMIUM'] = chromium;
  const folder = path.join(builds, stateOfSources());
  process.env['TOVRANE_JOURNEYS_BUILD'] = folder;
  if (existsSync(folder)) {
    utimesSync(folder, new Date(), new Date());
    return;
  }

  mkdirSync(builds, { recursive: true });
  const draft = `${folder}.${process.pid}`;
  await build({ folder: draft });
  if (existsSync(folder)) rmSync(draft, { recursive: true });
  else renameSync(draft, folder);

  for (const name of readdirSync(builds)) {
    const old = path.join(builds, name);
    // Another run may be clearing up as well.
    const lastUsed = statSync(old, { throwIfNoEntry: false })?.mtimeMs ?? Date.now();
    if (Date.now() - lastUsed > KEPT_FOR_MS) rmSync(old, { recursive: true, force: true });
  }
}
