import { expect, test } from 'vitest';
import { launch } from './launch';

const SHIFT = 0xffe1;

test('a person watches a bot at its computer, takes over, and leaves nothing pressed', async () => {
  const { page, orchestrator } = await launch({ signedIn: true });
  const { screens, socket } = orchestrator;
  const heldKeys = () => screens.held('bot-otto').keys;

  await page.getByText('Otto', { exact: true }).first().click();
  await page.getByRole('button', { name: 'View full screen' }).click();
  const fullScreen = page.getByRole('dialog', { name: "Otto's screen" });
  const picture = fullScreen.locator('canvas');
  await fullScreen.getByText('Connecting to display…').waitFor({ state: 'detached' });
  await picture.click();
  await fullScreen.getByText('Click “Take control” above to interact').waitFor();

  await fullScreen.getByRole('button', { name: 'Take control' }).click();
  const handBack = fullScreen.getByRole('button', { name: 'Hand back' });
  await handBack.waitFor();
  await picture.click();
  await page.keyboard.type('seen by Robin');
  await expect.poll(() => screens.notes('bot-otto')).toMatch(/seen by Robin$/);

  await page.keyboard.down('Shift');
  await expect.poll(heldKeys).toEqual([SHIFT]);
  socket.drop();
  await expect.poll(heldKeys).toEqual([]);
  await page.keyboard.up('Shift');

  await handBack.waitFor();
  screens.takeSeat('bot-otto');
  await fullScreen.getByText('Someone else is in control').waitFor();
  await page.keyboard.type('not any more');
  await page.keyboard.press('Escape');
  await fullScreen.waitFor({ state: 'detached' });
  expect(screens.notes('bot-otto')).toMatch(/seen by Robin$/);
});

test('a person wakes a computer and teaches its bot a task', async () => {
  const { page, orchestrator } = await launch({ signedIn: true });
  const skills = () => orchestrator.state.skills.all.map(({ name }) => name);
  await page.getByText('Pax', { exact: true }).first().click();
  await page.getByRole('button', { name: 'Expand panel' }).click();
  await page.getByRole('button', { name: 'Open computer' }).click();
  await page.getByRole('button', { name: 'View full screen' }).click();

  const fullScreen = page.getByRole('dialog', { name: "Pax's screen" });
  await fullScreen.getByRole('button', { name: 'Teach a task' }).click();
  await fullScreen.getByRole('button', { name: 'Take control' }).click();
  await fullScreen.getByRole('button', { name: 'Hand back' }).waitFor();
  await fullScreen.locator('canvas').click();
  await page.keyboard.press('a');
  await fullScreen.getByText('2 events · key').waitFor();
  await fullScreen.getByRole('button', { name: 'Stop' }).click();
  await fullScreen.getByText('Draft skill “shown_task” is ready.').waitFor();
  expect(skills()).toContain('shown_task');
  await fullScreen.getByRole('button', { name: 'Discard draft' }).click();
  await fullScreen.getByText('Draft skill').waitFor({ state: 'detached' });
  expect(skills()).not.toContain('shown_task');
});
