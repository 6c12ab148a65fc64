import { expect, test } from 'vitest';
import { createHold } from './createHold';
import { launch } from './launch';

test('a task is given away, then changed where it stands, and keeps what a refusal left behind', async () => {
  const { page, orchestrator } = await launch({ signedIn: true });
  const tasks = () => orchestrator.state.tasks.all.filter(({ title }) => /ferns/.test(title));
  await page.getByRole('tab', { name: 'Tasks' }).click();

  await page.getByRole('button', { name: 'Add task' }).click();
  const dialog = page.getByRole('dialog', { name: 'New task' });
  await dialog.getByLabel('Title').fill('Water the ferns');
  // What was typed isn't thrown away by one key.
  await page.keyboard.press('Escape');
  await dialog.getByRole('button', { name: 'Assignee' }).click();
  await page.getByRole('option', { name: 'Basil' }).click();
  // The task is there when only its start fails: another attempt must not make a second.
  orchestrator.calls.refuse('POST /tasks/:id/start', 503, 'UNKNOWN');
  await dialog.getByRole('button', { name: 'Add & start' }).click();
  await dialog.getByRole('alert').waitFor();
  await dialog.getByRole('button', { name: 'Add & start' }).click();
  await dialog.waitFor({ state: 'hidden' });

  const details = page.getByRole('complementary', { name: 'Task details' });
  await details.getByText('started it').waitFor();
  expect(tasks()).toMatchObject([{ assigneeBotId: 'bot-basil', status: 'IN_PROGRESS' }]);

  const title = details.getByRole('textbox', { name: 'Title' });
  await title.fill('');
  await title.press('Enter');
  expect(await title.inputValue()).toBe('Water the ferns');
  await title.fill('Water all ferns');
  await title.press('Enter');
  await details.getByRole('spinbutton').first().click();
  await page.keyboard.type('03092027');
  await page.keyboard.press('Enter');
  await expect.poll(tasks).toMatchObject([{ title: 'Water all ferns', dueOn: '2027-03-09' }]);

  // Whoever goes on from the day writes where they pressed.
  await details.getByRole('spinbutton').first().click();
  const note = details.getByRole('textbox', { name: 'Add a note' });
  await note.click();
  await page.keyboard.type('Not the cactus');
  expect(await note.inputValue()).toBe('Not the cactus');

  // Whoever presses beside everything has left the day for good.
  await details.getByRole('spinbutton').first().click();
  await page.keyboard.type('04');
  await details.getByText('started it').click();
  await expect.poll(tasks).toMatchObject([{ dueOn: '2027-04-09' }]);
  await page.keyboard.press('Space');
  expect(await page.getByRole('dialog').count()).toBe(0);

  orchestrator.calls.refuse('POST /tasks/:id/notes', 503, 'UNKNOWN');
  await note.press('Enter');
  await details.getByRole('alert').waitFor();
  await note.press('Enter');
  await details.getByRole('listitem').getByText('Not the cactus').waitFor();

  const reading = createHold();
  orchestrator.calls.delay('GET /tasks/:id', reading.released);
  const status = details.getByRole('button', { name: 'Status' });
  await status.click();
  await page.getByRole('option', { name: 'Review' }).click();
  await status.getByText('Review').waitFor();
  reading.release();

  // The page hears that the task is gone before its own wish is answered: no news to its person.
  const deletion = createHold();
  orchestrator.calls.delay('DELETE /tasks/:id', deletion.released);
  const missing = page.waitForResponse((response) => response.status() === 404);
  await details.getByRole('button', { name: 'Delete' }).click();
  await details.getByRole('button', { name: 'Delete it and its subtasks' }).click();
  await missing;
  await page.getByRole('main').getByText('Water all ferns').waitFor({ state: 'detached' });
  expect(await details.getByRole('alert').count()).toBe(0);
  expect(await title.inputValue()).toBe('Water all ferns');
  deletion.release();
  await details.waitFor({ state: 'hidden' });
  expect(tasks()).toEqual([]);
});

test('a search goes to the message that it found, which then becomes a deliverable', async () => {
  const { page, orchestrator } = await launch({ signedIn: true });
  await page.getByRole('button', { name: 'Search', exact: true }).click();
  const palette = page.getByRole('dialog', { name: 'Search everything' });
  // Whoever opens the search can type at once.
  await palette.locator('input:focus').waitFor();
  await page.keyboard.type('double payment');
  await palette.getByRole('menuitem', { name: 'Get the double payment back' }).waitFor();
  await palette.getByRole('searchbox').fill('charged us twice');
  await palette.getByRole('radio', { name: 'Chat' }).click();
  await palette
    .getByRole('menuitem', { name: /charged us twice/ })
    .first()
    .click();

  const message = page
    .getByRole('main')
    .getByText(/charged us twice/)
    .first();
  await message.hover();
  await page.getByRole('button', { name: 'More' }).last().click();
  await page.getByRole('menuitem', { name: 'Save as deliverable' }).click();
  await page.getByRole('dialog').getByLabel('Title').fill('Kestrel’s mistake');
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: 'Open in Deliverables' }).click();
  await page
    .getByRole('complementary', { name: 'Deliverable' })
    .getByText('Kestrel’s mistake')
    .waitFor();
  expect(orchestrator.state.deliverables.all).toContainEqual(
    expect.objectContaining({ title: 'Kestrel’s mistake', kind: 'MESSAGE', botId: 'bot-ada' }),
  );
});

test('a task is set to repeat, every so many hours and until a day', async () => {
  const { page, orchestrator } = await launch({ signedIn: true });
  const series = () =>
    orchestrator.state.series.all.filter(({ title }) => title === 'Air the shed');
  await page.getByRole('tab', { name: 'Tasks' }).click();
  await page.getByRole('button', { name: 'Add task' }).click();
  const dialog = page.getByRole('dialog', { name: 'New task' });
  await dialog.getByLabel('Title').fill('Air the shed');
  await dialog.getByText('Repeat', { exact: true }).click();
  expect(await dialog.getByRole('button', { name: 'Add', exact: true }).isDisabled()).toBe(true);

  await dialog.getByRole('button', { name: 'Add schedule' }).click();
  await page.getByRole('menuitem', { name: 'Custom' }).click();
  const custom = page.getByRole('dialog', { name: 'Custom repeat' });
  await custom.getByRole('button', { name: 'Repeat unit' }).click();
  await page.getByRole('option', { name: 'hours' }).click();
  for (let press = 0; press < 4; press++) {
    await custom.getByRole('button', { name: /^Increase/ }).click();
  }
  await custom.getByText('Every 6 hours').waitFor();
  await custom.getByRole('radio', { name: 'Ends', exact: true }).press('Space');
  await custom.getByRole('button', { name: 'Confirm' }).click();
  // Only the schedule is confirmed, not the task around it.
  await dialog.getByText('Every 6 hours').waitFor();
  expect(series()).toEqual([]);

  await dialog.getByRole('button', { name: 'Add', exact: true }).click();
  await dialog.waitFor({ state: 'hidden' });
  expect(series()).toMatchObject([{ cron: '0 */6 * * *', endsOn: expect.any(String) }]);
});
