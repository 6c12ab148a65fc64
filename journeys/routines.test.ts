import { expect, test } from 'vitest';
import { createHold } from './createHold';
import { launch } from './launch';
import { contrast, cutOff, standsOut } from './looks';

test('a bot gets a weekly routine, runs it at once, and loses it again', async () => {
  const { page, orchestrator } = await launch({ signedIn: true, ownFailures: true });
  // The bot's tasks stand above, and the routines don't wait for them for long.
  const tasks = createHold();
  orchestrator.calls.delay('GET /tasks', tasks.released);
  await page.getByRole('button', { name: 'Expand panel' }).click();
  const rail = page.getByRole('complementary', { name: 'Details' });
  const panel = rail.getByRole('region', { name: 'Routines' });
  await panel.getByText('Set a schedule and a prompt.').waitFor();
  tasks.release();

  await panel.getByRole('button', { name: 'Create routine' }).click();
  const dialog = page.getByRole('dialog', { name: 'Create routine' });
  const create = dialog.getByRole('button', { name: 'Create', exact: true });
  await dialog.getByLabel('Name').fill('Receipts');
  await create.click();
  await dialog.getByText('Choose when the routine should repeat.').waitFor();
  await dialog.getByRole('button', { name: 'Add schedule' }).click();
  await page.getByRole('menuitem', { name: 'Every month', exact: true }).click();
  const monthDay = dialog.getByRole('textbox', { name: 'Day of month' });
  await monthDay.fill('28');
  expect(await cutOff(monthDay)).toBe(0);
  await monthDay.hover();
  await page.mouse.wheel(0, 100);
  await dialog.getByRole('button', { name: 'Timezone' }).click();
  const zones = page.getByRole('dialog', { name: 'Timezone' });
  await expect.poll(() => standsOut(zones, dialog)).toBe(0);
  await page.keyboard.press('Escape');
  expect(await monthDay.inputValue()).toBe('28');

  await dialog.getByRole('button', { name: 'Change schedule' }).click();
  await page.getByRole('menuitem', { name: 'Every week', exact: true }).click();
  const [friday, monday] = [
    dialog.getByRole('button', { name: 'Friday' }),
    dialog.getByRole('button', { name: 'Monday' }),
  ];
  await friday.click();
  await monday.click();
  await dialog.getByLabel('Name').click();
  for (const colorScheme of ['dark', 'light'] as const) {
    await page.emulateMedia({ colorScheme });
    await expect.poll(() => contrast(friday, monday)).toBeGreaterThan(3);
  }
  await dialog.getByText('Say what the bot should do when it runs.').waitFor();
  await dialog.getByLabel('What should the bot do?').fill('File this week’s receipts.');
  orchestrator.calls.refuse('POST /routines', 503, 'DOWN');
  await create.click();
  await dialog.getByRole('alert').waitFor();
  await create.click();
  await dialog.waitFor({ state: 'hidden' });

  const row = panel.getByRole('listitem').filter({ hasText: 'Receipts' });
  await row.getByText('Fridays at 09:00').waitFor();
  expect(orchestrator.state.routines.all.at(-1)).toMatchObject({
    botId: 'bot-ada',
    cron: '0 9 * * 5',
    prompt: 'File this week’s receipts.',
  });

  await row.getByRole('button', { name: 'Run Receipts now' }).click();
  await row.getByText('Running').waitFor();
  await row.getByText(/^Succeeded/).waitFor();
  await row.getByRole('button', { name: 'Delete Receipts' }).click();
  orchestrator.calls.refuse('DELETE /routines/:id', 503, 'DOWN');
  await row.getByRole('button', { name: 'Delete', exact: true }).click();
  await panel.getByRole('alert').getByRole('button', { name: 'Try again' }).click();
  await row.waitFor({ state: 'detached' });
});
