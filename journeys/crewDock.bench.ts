// What news of one bot costs in a crew of 500, and a frame of scrolling its list.
import { figure } from '@tovrane/tools/figures';
import { measuredPage, scrollThrough } from './measuredPage';

const FRAMES = 100;

const { page, orchestrator, workOf } = await measuredPage({ crew: 500 });
await page.addInitScript(noteDrawnRows);
await page.reload();
const rows = page.getByRole('option');
await rows.first().waitFor();
await page.waitForLoadState('networkidle');
const botId = (await rows.nth(2).getAttribute('data-key'))!;

figure('rows of the crew drawn for news of one bot', { goal: 1, unit: 'rows' }, async () => {
  const drawn: number[] = [];
  for (let turn = 0; turn < 10; turn += 1) {
    const isThinking = turn % 2 === 0;
    await page.evaluate(() => window.drawnRows.clear());
    orchestrator.crew.setStatus(botId, isThinking ? 'THINKING' : 'IDLE');
    await rows
      .nth(2)
      .getByRole('img', { name: 'Thinking' })
      .waitFor({ state: isThinking ? 'attached' : 'detached' });
    drawn.push(await page.evaluate(() => window.drawnRows.size));
  }
  // The first frames may still bring that the open conversation was read.
  return Math.max(...drawn.slice(3));
});

figure('a frame of scrolling the crew of 500', { goal: 8 }, async () => {
  const list = page.getByRole('listbox', { name: 'Bots' });
  const { all } = await workOf(() => list.evaluate(scrollThrough, FRAMES), {
    undo: () => list.evaluate((element) => element.scrollTo(0, 0)),
  });
  return all / FRAMES;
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
