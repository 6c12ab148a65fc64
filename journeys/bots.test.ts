import { expect, test } from 'vitest';
import { createHold } from './createHold';
import { launch } from './launch';

test('a person without a bot creates their first one, in spite of a failure', async () => {
  const { page, orchestrator } = await launch({ signedIn: true, crew: 'none' });
  // The main assistant comes with the account, unless its orchestrator knows none.
  await page.getByText('Main assistant').first().waitFor();
  for (const { id } of orchestrator.state.bots.all) orchestrator.state.bots.remove(id);
  orchestrator.calls.refuse('POST /onboarding/bootstrap', 404, 'NOT_FOUND');
  await page.reload();
  const dialog = page.getByRole('dialog', { name: 'New Bot' });
  const create = dialog.getByRole('button', { name: 'Create', exact: true });

  await page.getByRole('button', { name: 'Create a bot' }).click();
  await create.click();
  await dialog.getByText('Name is required.').waitFor();
  await dialog.getByLabel('Name').fill(' Wren ');
  await dialog.getByText('Label is required.').waitFor();
  await dialog.getByLabel('Label').fill('Bookkeeper');
  await dialog.getByRole('radio', { name: 'Avatar shape cloud' }).press('Space');

  orchestrator.calls.refuse('POST /bots', 400, 'INVALID_REQUEST');
  await dialog.getByLabel('Label').press('Enter');
  await dialog.getByText('Some of these values were not accepted.').waitFor();
  await create.click();

  await dialog.waitFor({ state: 'hidden' });
  await page.getByRole('main').getByText('Wren').first().waitFor();
  expect(orchestrator.state.bots.all).toMatchObject([
    { name: 'Wren', role: 'Bookkeeper', avatarShape: 'cloud', avatarColor: '#4c6ef5' },
  ]);
});

test('an answer to a dialog that was closed leaves the next one alone, and still opens the bot', async () => {
  const { page, orchestrator } = await launch({ signedIn: true });
  const dialog = page.getByRole('dialog', { name: 'New Bot' });
  const openDialog = () => page.getByRole('button', { name: 'New Bot' }).first().click();
  const answer = createHold();

  await openDialog();
  await dialog.getByLabel('Name').fill('Wren');
  await dialog.getByLabel('Label').fill('Bookkeeper');
  orchestrator.calls.delay('POST /bots', answer.released);
  await dialog.getByLabel('Label').press('Enter');
  await dialog.getByRole('button', { name: 'Creating…' }).waitFor();
  await dialog.getByRole('button', { name: 'Cancel' }).click();
  await dialog.waitFor({ state: 'hidden' });

  await openDialog();
  await dialog.getByLabel('Name').fill('Juno');
  answer.release();
  await page.locator('main').getByText('Wren').first().waitFor({ state: 'attached' });
  expect(await dialog.getByLabel('Name').inputValue()).toBe('Juno');

  // Whoever writes elsewhere by then is left alone, too, until they are done.
  const lateAnswer = createHold();
  orchestrator.calls.delay('POST /bots', lateAnswer.released);
  await dialog.getByLabel('Name').fill('Kit');
  await dialog.getByLabel('Label').fill('Cook');
  await dialog.getByLabel('Label').press('Enter');
  await dialog.getByRole('button', { name: 'Creating…' }).waitFor();
  await dialog.getByRole('button', { name: 'Cancel' }).click();
  await dialog.waitFor({ state: 'hidden' });
  await page.getByRole('button', { name: 'Bot settings' }).click();
  const description = page.getByLabel('Description');
  await description.click();
  await page.keyboard.type('Writes ');
  lateAnswer.release();
  await page.getByRole('option', { name: /^Kit/ }).waitFor();
  await page.keyboard.type('short');
  expect(await description.inputValue()).toMatch(/Writes short/);
  await description.blur();
  await page.getByRole('textbox', { name: 'Message Kit' }).waitFor();
});

test('a bot is changed in place, and forgets what it should not know', async () => {
  const { page, orchestrator } = await launch({ signedIn: true });
  await page.getByText('Ada', { exact: true }).first().click();
  await page.getByRole('button', { name: 'Bot settings' }).click();
  const profile = page.getByRole('complementary', { name: 'Bot profile' });
  await profile.getByLabel('Label').fill('Reads twice');
  await profile.getByRole('button', { name: 'Save' }).click();
  await expect
    .poll(() => orchestrator.state.bots.get('bot-ada'))
    .toMatchObject({ name: 'Ada', role: 'Reads twice' });

  await profile.getByRole('button', { name: 'What Ada knows about you' }).click();
  const memory = profile.getByRole('listitem').filter({ hasText: 'made by two people' });
  await memory.getByRole('button', { name: 'Forget' }).click();
  await memory.waitFor({ state: 'detached' });
});

test('a message goes to the bot that it was begun for, whatever happens to the crew meanwhile', async () => {
  const { page, orchestrator } = await launch({ signedIn: true });
  const { state, socket, calls } = orchestrator;
  const field = (name: string) => page.getByRole('textbox', { name: `Message ${name}` });
  const open = (name: string) => page.getByText(name, { exact: true }).first().click();

  await open('Mira');
  await field('Mira').click();
  await page.keyboard.type('Hello ');
  state.bots.change('bot-mira', { hiddenFromSidebar: true });
  socket.push('bots.changed', { botId: 'bot-mira', change: 'updated' });
  await page.getByRole('option', { name: /^Mira/ }).waitFor({ state: 'detached' });
  await page.keyboard.type('Mira');
  expect(await field('Mira').inputValue()).toBe('Hello Mira');
  await page.keyboard.press('Enter');
  // Then the room shows somebody who is listed.
  await field('Mira').waitFor({ state: 'detached' });

  await page.getByRole('button', { name: 'New Bot' }).first().click();
  const dialog = page.getByRole('dialog', { name: 'New Bot' });
  await dialog.getByLabel('Name').fill('Kit');
  await dialog.getByLabel('Label').fill('Cook');
  const answer = createHold();
  calls.delay('POST /bots', answer.released);
  await dialog.getByLabel('Label').press('Enter');
  await dialog.getByRole('button', { name: 'Creating…' }).waitFor();
  await dialog.getByRole('button', { name: 'Cancel' }).click();
  await open('Otto');
  await field('Otto').click();
  await page.keyboard.type('Hello ');
  answer.release();
  await page.getByRole('option', { name: /^Kit/ }).waitFor();
  await page.keyboard.type('Otto');
  expect(await field('Otto').inputValue()).toBe('Hello Otto');
  await page.keyboard.press('Enter');
  await field('Kit').waitFor();

  await page.keyboard.type('Hello Kit');
  expect(await field('Kit').inputValue()).toBe('Hello Kit');
  const kit = state.bots.all.find(({ name }) => name === 'Kit')!;
  state.bots.remove(kit.id);
  socket.push('bots.changed', { botId: kit.id, change: 'deleted' });
  await field('Kit').waitFor({ state: 'detached' });
  await page.keyboard.type(' and');
  const next = page.getByRole('main').getByRole('textbox', { name: /^Message/ });
  expect(await next.inputValue()).toBe('');
});
