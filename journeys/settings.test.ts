import { Refusal } from '@tovrane/orchestrator/http/refusal';
import { expect, test } from 'vitest';
import { createHold } from './createHold';
import { launch } from './launch';

test('what a person sets stays set, and signing out ends the session', async () => {
  const journey = await launch({ signedIn: true });
  const openGeneral = async () => {
    await journey.page.getByRole('button', { name: /^Account and settings/ }).click();
    await journey.page.getByRole('button', { name: 'General' }).click();
  };
  const night = () => journey.page.getByRole('radio', { name: 'Night' });
  const language = () => journey.page.getByRole('button', { name: /^Language/ });

  await openGeneral();
  await night().click();
  await language().click();
  await journey.page.keyboard.type('engl');
  await journey.page.getByRole('option', { name: 'English' }).click();
  await expect.poll(() => language().textContent()).toContain('English');
  await journey.restart();

  await openGeneral();
  expect(await night().isChecked()).toBe(true);
  expect(await journey.page.locator('html').getAttribute('data-theme')).toBe('tovrane-dark');
  // So are the window's own parts.
  const isDark = () => matchMedia('(prefers-color-scheme: dark)').matches;
  await expect.poll(() => journey.page.evaluate(isDark)).toBe(true);
  await expect.poll(() => language().textContent()).toContain('English');

  await journey.page.keyboard.press('Escape');
  await journey.page.getByRole('button', { name: 'Log out' }).click();
  await journey.page.getByRole('heading', { name: 'Sign in to Tovrane' }).waitFor();
});

test('a provider that is added brings its models to the bots', async () => {
  const { page, orchestrator } = await launch({ signedIn: true });
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  const fill = (name: string, text: string) =>
    page.getByRole('textbox', { name, exact: true }).fill(text);
  await page.getByText('Ada', { exact: true }).first().click();
  await page.getByRole('button', { name: /^Account and settings/ }).click();
  await press('Models');

  await press('Add a connection');
  await press('Custom (OpenAI-compatible)');
  await fill('Name', 'Boat');
  await fill('Base URL', 'https://boat.example/v1');
  await fill('API key', 'a key of the car');
  orchestrator.calls.refuse('POST /providers/connections', 409, 'UNKNOWN');
  await press('Add connection');
  await page.getByRole('alert').getByText('Could not add that connection').waitFor();

  // Nobody sees what stands there: the right key replaces the refused one.
  const key = page.getByRole('textbox', { name: 'API key', exact: true });
  await expect.poll(() => key.evaluate((it) => it === document.activeElement)).toBe(true);
  await page.keyboard.insertText('a key of the boat');
  expect(await key.inputValue()).toBe('a key of the boat');
  await press('Add connection');
  await press('Boat details');
  await press('Replace key');
  await fill('API key', 'a key of the shed');
  orchestrator.calls.refuse('PUT /providers/connections/:id/credential', 409, 'UNKNOWN');
  await press('Save key');
  await page.getByRole('alert').getByText('Could not save that key').waitFor();
  await expect.poll(() => page.locator(':focus').getAttribute('type')).toBe('password');

  // Whoever writes elsewhere when the refusal comes goes on there.
  await press('Add model');
  await fill('Provider model id', 'gull-7b');
  await fill('Context window', '128,000');
  await fill('API key', 'a key of the shop');
  const answer = createHold();
  const refusal = new Refusal(409, 'UNKNOWN', 'Too late.');
  orchestrator.calls.delay(
    'PUT /providers/connections/:id/credential',
    answer.released.then(() => Promise.reject(refusal)),
  );
  await press('Save key');
  await fill('Label', 'Gu');
  answer.release();
  await page.getByRole('button', { name: 'Add model', disabled: false }).last().waitFor();
  await page.keyboard.type('ll');
  await page.keyboard.press('Enter');
  await page.getByText('128K context').last().waitFor();
  // Whoever uses the keyboard goes on where they were.
  await expect.poll(() => page.locator(':focus').textContent()).toBe('Add model');

  await press('Close settings');
  await page.locator('[data-model-picker]').getByRole('button').click();
  await page.getByRole('option', { name: /Gull/ }).click();
  await expect
    .poll(() => page.locator('[data-model-picker]').getByRole('button').textContent())
    .toContain('Gull');
});

test('the bots’ computer is kept as it is now, and brought back', async () => {
  const { page, orchestrator } = await launch({ signedIn: true });
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  await page.getByRole('button', { name: /^Account and settings/ }).click();
  await press('Computer');
  orchestrator.crew.setStatus('bot-otto', 'ACTING');
  await press('Save snapshot');
  await page.getByText('Wait until your bots finish').waitFor();
  orchestrator.crew.setStatus('bot-otto', 'IDLE');
  await press('Save snapshot');
  await page.getByText('Snapshot saved').waitFor();
  await press('Restore…');
  const progress = createHold();
  orchestrator.calls.delay('GET /computer/snapshot', progress.released);
  await press('Restore');
  await page.getByText('Restoring…').waitFor();
  progress.release();
  await page.getByRole('button', { name: 'Restore…' }).waitFor();
  expect(await page.getByRole('dialog').getByRole('alert').count()).toBe(0);
  // The button that asked went away behind its question.
  await expect.poll(() => page.getByRole('dialog').locator(':focus').count()).toBe(1);
});
