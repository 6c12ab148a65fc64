import { mkdtempSync, rmSync } from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { startOrchestrator } from '@tovrane/orchestrator/start';
import { figure, median } from '@tovrane/tools/figures';
import { afterAll, beforeAll } from 'vitest';
import buildOnce from './buildOnce';
import { startApplication } from './runningApplication';

const orchestrator = await startOrchestrator();
const profile = mkdtempSync(path.join(os.tmpdir(), 'tovrane-bench-'));
const LAUNCHES = 5;
const launches: Record<string, number>[] = [];

async function launchOnce(): Promise<void> {
  const app = await startApplication({ profile, env: {}, log: [], signedInTo: orchestrator });
  const page = app.pages()[0]!;
  // A locator looks again after up to half a second, this at every frame.
  const there = await page.waitForFunction(
    () => document.body.textContent.includes('Ada') && Date.now(),
  );
  const crew = Number(await there.jsonValue());
  const { opened, frame } = await page.evaluate(() => ({
    opened: performance.timeOrigin,
    frame: performance.timeOrigin + (performance.getEntriesByType('paint')[0]?.startTime ?? 0),
  }));
  const { start = 0, menu = 0, browser = 0 } = app.reached;
  const reached = { menu, browser, opened, frame, crew };
  launches.push(
    Object.fromEntries(Object.entries(reached).map(([stage, at]) => [stage, at - start])),
  );
  await app.quit();
}

beforeAll(async () => {
  await buildOnce();
  // The first finds nothing in any cache.
  for (let launch = 0; launch <= LAUNCHES; launch += 1) await launchOnce();
  launches.shift();
});

for (const { stage, reached, goal } of [
  { stage: 'menu', reached: 'the main process has its menu' },
  { stage: 'browser', reached: 'Chromium runs' },
  { stage: 'opened', reached: 'the page begins' },
  { stage: 'frame', reached: 'something is drawn' },
  // On a quiet computer.
  { stage: 'crew', reached: 'the crew is there', goal: 1000 },
]) {
  figure(`from the launch until ${reached}`, { goal, unit: 'ms by the clock' }, () =>
    median(launches.map((launch) => launch[stage]!)),
  );
}

afterAll(async () => {
  await orchestrator.close();
  rmSync(profile, { recursive: true });
});
