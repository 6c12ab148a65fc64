import { expect, test } from 'vitest';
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
  await expect.poll(() => language().textContent()).toContain('English');

  await journey.page.keyboard.press('Escape');
  await journey.page.getByRole('button', { name: 'Log out' }).click();
  await journey.page.getByRole('heading', { name: 'Sign in to Tovrane' }).waitFor();
});
