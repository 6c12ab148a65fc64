// What stays in memory when everything is opened and left again, all day long.
import { figure } from '@tovrane/tools/figures';
import { measuredPage } from './measuredPage';

const { page, memoryMB } = await measuredPage();

async function lookAround(rounds: number): Promise<void> {
  for (let round = 0; round < rounds; round += 1) {
    for (const name of ['Mira', 'Otto', 'Juno', 'Wren', 'Basil', 'Iris']) {
      await page.getByRole('option', { name: new RegExp(`^${name},`) }).click();
      await page.getByRole('textbox', { name: `Message ${name}` }).waitFor();
    }
    for (const view of [/^Tasks/, 'Goals', 'Deliverables', 'Crew']) {
      await page.getByRole('tab', { name: view }).click();
    }
    await page.keyboard.press('Control+k');
    await page.getByRole('dialog').waitFor();
    await page.keyboard.press('Escape');
    await page.getByRole('dialog').waitFor({ state: 'hidden' });
  }
  // What is on its way out goes.
  await page.waitForTimeout(2000);
}

let before = 0;

figure('memory after a look at everything', { goal: 40, unit: 'MB' }, async () => {
  await lookAround(10);
  return (before = await memoryMB());
});

figure('what ten more looks add', { goal: 1, unit: 'MB' }, async () => {
  await lookAround(10);
  return (await memoryMB()) - before;
});
