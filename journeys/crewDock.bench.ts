// What news of one bot costs in a crew of 500, and how smoothly its list scrolls.
import { mkdtempSync, rmSync } from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { startOrchestrator } from '@tovrane/orchestrator/start';
import { afterAll, bench } from 'vitest';
import { startApplication } from './runningApplication';

const orchestrator = await startOrchestrator({ crew: 500 });
const profile = mkdtempSync(path.join(os.tmpdir(), 'tovrane-bench-'));
const credentials = {
  orchestratorBaseUrl: orchestrator.url,
  orchestratorToken: orchestrator.account.signIn(),
};
const app = await startApplication({ profile, env: {}, log: [], credentials });
const page = app.pages()[0]!;
await page.addInitScript(noteDrawnRows);
await page.reload();
const rows = page.getByRole('option');
await rows.first().waitFor();
await page.waitForLoadState('networkidle');
const botId = (await rows.nth(2).getAttribute('data-key'))!;

const drawnRows: number[] = [];
const frameTimes: number[] = [];
let isThinking = false;

bench(
  'a frame about one bot, until its row shows it',
  async () => {
    isThinking = !isThinking;
    await page.evaluate(() => window.drawnRows.clear());
    orchestrator.crew.setStatus(botId, isThinking ? 'THINKING' : 'IDLE');
    await rows
      .nth(2)
      .getByRole('img', { name: 'Thinking' })
      .waitFor({ state: isThinking ? 'attached' : 'detached' });
    drawnRows.push(await page.evaluate(() => window.drawnRows.size));
  },
  { iterations: 20, time: 0 },
);

bench(
  'scrolling through 100 frames',
  async () => {
    frameTimes.push(...(await page.getByRole('listbox', { name: 'Bots' }).evaluate(scroll)));
  },
  { iterations: 3, time: 0, warmupIterations: 1 },
);

afterAll(async () => {
  const smooth = frameTimes.filter((time) => time <= 17).length / frameTimes.length;
  console.table({
    // The first frames may still bring that the open conversation was read.
    'rows drawn for a frame about one bot, at most': Math.max(...drawnRows.slice(3)),
    'frames within 17 ms while scrolling, of 100': Math.round(smooth * 100),
  });
  await app.quit();
  await orchestrator.close();
  rmSync(profile, { recursive: true });
});

declare global {
  interface Window {
    /** The rows of the list in which any part was drawn again. */
    drawnRows: Set<Element>;
  }
}

/** Listens to React where its own developer tools would. */
function noteDrawnRows() {
  interface Fiber {
    tag: number;
    flags: number;
    stateNode: unknown;
    return: Fiber | null;
    child: Fiber | null;
    sibling: Fiber | null;
    alternate: Fiber | null;
  }
  const COMPONENTS = [0, 11, 14, 15]; // functions, forwarded refs, memos
  const DRAWN = 1;
  window.drawnRows = new Set();

  function visit(fiber: Fiber) {
    if (COMPONENTS.includes(fiber.tag) && fiber.flags & DRAWN) {
      let host: Fiber | null = fiber;
      while (host && !(host.stateNode instanceof Element)) host = host.return;
      const row = (host?.stateNode as Element | undefined)?.closest('[role=option]');
      if (row) window.drawnRows.add(row);
    }
    if (fiber.child === fiber.alternate?.child) return;
    for (let child = fiber.child; child; child = child.sibling) visit(child);
  }
  Object.assign(window, {
    __REACT_DEVTOOLS_GLOBAL_HOOK__: {
      supportsFiber: true,
      inject: () => 1,
      onCommitFiberRoot: (_: number, root: { current: Fiber }) => visit(root.current),
      onCommitFiberUnmount() {},
    },
  });
}

/** Scrolls by a brisk turn of the wheel, and gives what each frame took. */
function scroll(list: Element): Promise<number[]> {
  const times: number[] = [];
  let last: number | undefined;
  list.scrollTop = 0;
  return new Promise((resolve) => {
    requestAnimationFrame(function next(now) {
      if (last !== undefined) times.push(now - last);
      last = now;
      list.scrollTop += 24;
      if (times.length < 100) requestAnimationFrame(next);
      else resolve(times);
    });
  });
}
