// What typing and bursts of news cost the page, in the time that it works and not by the clock.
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
const app = await startApplication({ profile, env: {}, log: [], credentials });
const page = app.pages()[0]!;
const field = page.getByRole('textbox', { name: /^Message / });
await field.waitFor();
await page.waitForLoadState('networkidle');
const developerTools = await page.context().newCDPSession(page);
await developerTools.send('Performance.enable', { timeDomain: 'threadTicks' });

const KEYS = 40;
const NEWS = 300;
const costs: Record<string, Record<string, number>> = {};

/** Milliseconds of work, for one of as many. */
async function measure(label: string, count: number, act: () => Promise<void>): Promise<void> {
  const before = await worked();
  await act();
  const after = await worked();
  costs[label] = Object.fromEntries(
    Object.entries(after).map(([work, ms]) => [
      work,
      Math.round(((ms - before[work]!) / count) * 100) / 100,
    ]),
  );
}

async function worked(): Promise<Record<string, number>> {
  const { metrics } = await developerTools.send('Performance.getMetrics');
  const msOf = (name: string) => metrics.find((metric) => metric.name === name)!.value * 1000;
  return {
    script: msOf('ScriptDuration'),
    style: msOf('RecalcStyleDuration'),
    layout: msOf('LayoutDuration'),
    all: msOf('TaskDuration'),
  };
}

bench(
  'typing',
  async () => {
    await field.fill('');
    await measure('a key typed', KEYS, () => field.pressSequentially('Well '.repeat(KEYS / 5)));
  },
  { iterations: 3, time: 0, warmupIterations: 1 },
);

bench(
  'a burst of news',
  () =>
    measure('one of 300 frames', NEWS, async () => {
      const bots = orchestrator.state.bots.all;
      for (let index = 0; index < NEWS; index += 1) {
        const isThinking = Math.floor(index / bots.length) % 2 === 0;
        orchestrator.crew.setStatus(
          bots[index % bots.length]!.id,
          isThinking ? 'THINKING' : 'IDLE',
        );
      }
      await page.waitForTimeout(1000);
    }),
  { iterations: 3, time: 0, warmupIterations: 1 },
);

afterAll(async () => {
  console.table(costs);
  await app.quit();
  await orchestrator.close();
  rmSync(profile, { recursive: true });
});
