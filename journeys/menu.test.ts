import { expect, test } from 'vitest';
import { launch } from './launch';

test('the menu belongs to the window in front: New Bot opens there, in its language', async () => {
  const { page, desktop, openWindow } = await launch({ signedIn: true });
  const inFront = await openWindow();

  // Chosen at once: the new window's page may still be loading.
  desktop.choose('New Bot');
  await inFront.getByRole('dialog').waitFor();
  expect(await page.getByRole('dialog').count()).toBe(0);

  expect(desktop.menu.at(-4)?.label).toBe('File');
  await inFront.evaluate(() => window.tovrane.app.setLocale('sv'));
  await expect.poll(() => desktop.menu.at(-4)?.label).toBe('Arkiv');
});

test('what is typed after a shortcut is for what it opens, also while that is fetched', async () => {
  const { page } = await launch({ signedIn: true });
  const message = page.getByRole('textbox', { name: 'Message Ada' });
  await message.click();
  for (const [keys, field] of [
    ['Control+k', 'searchbox'],
    ['Control+n', 'textbox'],
  ] as const) {
    await page.keyboard.press(keys);
    await page.keyboard.type('map');
    await page.keyboard.press('Enter');
    const dialog = page.getByRole('dialog');
    await expect.poll(() => dialog.getByRole(field).first().inputValue()).toBe('map');
    await dialog.getByRole('button', { name: /^(Clear search|Cancel)$/ }).click();
    await page.keyboard.press('Escape');
    await dialog.waitFor({ state: 'detached' });
    await page.locator('textarea:focus').and(message).waitFor();
  }
  expect(await message.inputValue()).toBe('');
});

test('what opens without its code says so, takes nothing else along, and can be tried again', async () => {
  const { page } = await launch({ signedIn: true, ownFailures: true });
  let isThere = false;
  await page.route(/\/(ScreenCard|SearchPalette)-[^/]*\.js$/, (route) =>
    isThere ? route.continue() : route.abort(),
  );
  // Of a page that is open already, Chromium lets nobody answer for its files.
  await page.reload();
  await page.getByRole('option', { name: /^Otto,/ }).click();
  const rail = page.getByRole('complementary', { name: 'Details' });
  await rail.getByText('Something went wrong').waitFor();
  await rail.getByRole('button', { name: 'Offline map' }).waitFor();
  await rail.getByRole('region', { name: 'Routines' }).waitFor();

  await page.locator('textarea').click();
  const dialog = page.getByRole('dialog');
  await page.keyboard.press('Control+k');
  await dialog.getByText('Something went wrong').waitFor();
  await page.keyboard.press('Escape');
  await dialog.waitFor({ state: 'detached' });
  await page.locator('textarea:focus').waitFor();

  await page.keyboard.press('Control+k');
  isThere = true;
  await dialog.getByRole('button', { name: 'Try again' }).click();
  await dialog.getByRole('searchbox').waitFor();
  await page.keyboard.press('Escape');
  await rail.getByRole('button', { name: 'Try again' }).click();
  await rail.getByRole('button', { name: 'View full screen' }).waitFor();
  expect(await page.getByText('Something went wrong').count()).toBe(0);
});
