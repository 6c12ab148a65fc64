import { expect, test } from 'vitest';
import { launch } from './launch';

/** What shows where a view takes a value for granted. */
const SLIP = /.*(\bNaN|\bundefined|Infinity|Invalid Date|\[object|Something went wrong).*/g;

test('whatever the contract allows can be looked at', async () => {
  // A refusal would say that something went wrong, too.
  const { page, orchestrator } = await launch({ signedIn: true, ownFailures: true });
  const faults = new Set<string>();
  page.on('console', (message) => {
    const text = message.text();
    if (message.type() === 'error' && !text.startsWith('Failed to load')) faults.add(text);
  });
  async function look() {
    await page.waitForFunction(() => !document.querySelector('[aria-busy=true]'));
    const { text, wide } = await page.evaluate(() => ({
      text: document.body.innerText,
      wide: [...document.querySelectorAll('aside *, [role=dialog] *')]
        .filter(
          (area) =>
            area.scrollWidth > area.clientWidth &&
            /auto|scroll/.test(getComputedStyle(area).overflowX),
        )
        .map((area) => `Wider than its place: ${(area.cloneNode() as Element).outerHTML}`),
    }));
    for (const fault of [...(text.match(SLIP) ?? []), ...wide]) faults.add(fault);
  }

  orchestrator.records.oddRecords(2);
  await page.reload();
  const bots = page.getByRole('listbox', { name: 'Bots' }).getByRole('option');
  await bots.first().waitFor();
  for (const bot of await bots.all()) {
    await bot.click();
    await look();
  }

  const entries = page.getByRole('main').getByRole('listitem');
  const details = page.getByRole('complementary').last();
  for (const tab of ['Tasks', 'Goals', 'Deliverables']) {
    await page.getByRole('tab', { name: tab }).click();
    await entries.first().waitFor();
    for (const entry of (await entries.all()).slice(0, 4)) {
      await entry.getByRole('button').first().click();
      await details.getByRole('heading').first().waitFor();
      await look();
    }
  }

  await page.getByRole('tab', { name: 'Crew' }).click();
  const dialog = page.getByRole('dialog');
  await page.getByRole('button', { name: 'Templates' }).click();
  await dialog.getByRole('listitem').getByRole('button').first().click();
  await look();
  await dialog.getByRole('button', { name: 'Close templates' }).click();
  await page.getByRole('button', { name: /^Account and settings/ }).click();
  for (const pane of ['General', 'Models', 'Channels', 'Computer', 'Local harnesses']) {
    await page.getByRole('button', { name: pane, exact: true }).click();
    await look();
    await page.getByRole('button', { name: 'Back to settings' }).click();
  }
  expect([...faults]).toEqual([]);
});
