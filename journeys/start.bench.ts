import { mkdtempSync, rmSync } from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { startOrchestrator } from '@tovrane/orchestrator/start';
import { afterAll, bench } from 'vitest';
import { startApplication } from './runningApplication';

const orchestrator = await startOrchestrator();
const profile = mkdtempSync(path.join(os.tmpdir(), 'tovrane-bench-'));
const credentials = {
  orchestratorBaseUrl: orchestrator.url,
  orchestratorToken: orchestrator.account.signIn(),
};
const launches: Record<string, number>[] = [];

/** Milliseconds from the launch to the end of each stage. */
async function launchOnce(): Promise<void> {
  const app = await startApplication({ profile, env: {}, log: [], credentials });
  const page = app.pages()[0]!;
  await page.getByText('Ada').first().waitFor();
  const crew = Date.now();
  const { opened, frame } = await page.evaluate(() => ({
    opened: performance.timeOrigin,
    frame: performance.timeOrigin + (performance.getEntriesByType('paint')[0]?.startTime ?? 0),
  }));
  const { start = 0, menu = 0, browser = 0 } = app.reached;
  const stages = {
    'main process': menu,
    Chromium: browser,
    page: opened,
    'first frame': frame,
    crew,
  };
  launches.push(
    Object.fromEntries(
      Object.entries(stages).map(([stage, at]) => [stage, Math.round(at - start)]),
    ),
  );
  await app.quit();
}

bench('launch and quit, signed in', launchOnce, { iterations: 5, time: 0, warmupIterations: 1 });

afterAll(async () => {
  console.table(launches);
  await orchestrator.close();
  rmSync(profile, { recursive: true });
});
