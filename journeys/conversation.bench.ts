// Conversations of many months, and long answers while they are written.
import { addManyMessages } from '@tovrane/orchestrator/sample/manyMessages';
import { comparable, doFixedWork, figure, median } from '@tovrane/tools/figures';
import { measuredPage, scrollThrough } from './measuredPage';

const FRAMES = 100;

const { page, orchestrator, workOf, memoryMB } = await measuredPage({
  prepare(prepared) {
    addManyMessages(prepared, 'bot-iris', 1000);
    addManyMessages(prepared, 'bot-juno', 3000);
  },
});
const area = page.locator('[data-transcript-scroll]');
const open = (name: string) => page.getByRole('option', { name: new RegExp(`^${name},`) }).click();
const leave = async () => {
  await open('Wren');
  await page.waitForTimeout(1000);
};

figure('1,000 messages: the longest task when they open', { goal: 50 }, async () => {
  await leave();
  return (await workOf(() => open('Iris'), { undo: leave })).longest;
});

figure('1,000 messages: from the click until the newest is there', { goal: 100 }, async () => {
  const times: number[] = [];
  for (let turn = 0; turn < 5; turn += 1) {
    await leave();
    // By the clock, which also runs while the page waits for the orchestrator.
    const fixed: number = await page.evaluate(
      `{ const start = performance.now(); (${doFixedWork})(); performance.now() - start; }`,
    );
    await page.evaluate(noteWhenThere, 'Code:');
    await open('Iris');
    times.push(comparable(await page.evaluate(() => window.thereAfter), fixed));
  }
  return median(times);
});

figure('3,000 messages: a frame of scrolling through them', { goal: 8 }, async () => {
  await open('Juno');
  await area.getByText('Code:').last().waitFor();
  await fetchAll();
  const { all } = await workOf(() => area.evaluate(scrollThrough, FRAMES));
  return all / FRAMES;
});

figure('3,000 messages: what stays of them after leaving', { goal: 5, unit: 'MB' }, async () => {
  await leave();
  const before = await memoryMB();
  await open('Juno');
  await area.getByText('Code:').last().waitFor();
  await fetchAll();
  await leave();
  return Math.max(0, (await memoryMB()) - before);
});

const repeat = (part: (number: number) => string, count: number) =>
  Array.from({ length: count }, (_, index) => part(index)).join('');

// In few words, since each is sent by itself.
for (const [name, text] of [
  ['a table of 240 rows', `|a|b|\n|-|-|\n${repeat((row) => `|Bunting-${row}|**${row}**|\n`, 240)}`],
  ['a list of 20 kB', repeat((item) => `- **${item}**:${'what-was-lost-'.repeat(4)}\n`, 300)],
  ['a paragraph of 20 kB', repeat((part) => `**${part}**:${'what-was-lost-'.repeat(4)} `, 300)],
  [
    'code of 20 kB',
    `\`\`\`ts\n${repeat((line) => `call(${line},${"'what',".repeat(8)});\n`, 300)}`,
  ],
] as const) {
  figure(`${name}: the longest task while it is written`, { goal: 50 }, async () => {
    await open('Iris');
    orchestrator.chat.pace(0.1);
    const field = page.getByRole('textbox', { name: 'Message Iris' });
    const { longest } = await workOf(
      async () => {
        const isSaid = new Promise<void>((resolve) => {
          orchestrator.chat.next('bot-iris', async (stage) => {
            await stage.say(text);
            resolve();
          });
        });
        await page.keyboard.type('Go on');
        await page.keyboard.press('Enter');
        await isSaid;
      },
      { times: 3, undo: () => field.focus() },
    );
    return longest;
  });
}

/** Scrolls back to the first message. */
async function fetchAll(): Promise<void> {
  await area.evaluate(async (element) => {
    for (let height = 0, rests = 0; rests < 10;) {
      element.scrollTo(0, rests % 2);
      await new Promise((resolve) => setTimeout(resolve, 200));
      rests = element.scrollHeight === height ? rests + 1 : 0;
      height = element.scrollHeight;
    }
  });
}

declare global {
  interface Window {
    thereAfter: Promise<number>;
  }
}

/** From the next press on, until the last message has that text. */
function noteWhenThere(text: string) {
  window.thereAfter = new Promise((resolve) => {
    const note = ({ timeStamp }: Event) => {
      const watcher = new MutationObserver(() => {
        const last = [...document.querySelectorAll('[data-motion-message]')].at(-1);
        if (!last?.textContent.includes(text)) return;
        watcher.disconnect();
        resolve(performance.now() - timeStamp);
      });
      watcher.observe(document.body, { childList: true, subtree: true });
    };
    addEventListener('pointerdown', note, { once: true, capture: true });
  });
}
