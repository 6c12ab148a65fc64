import { expect, test } from 'vitest';
import { launch } from './launch';

test('New Bot opens its dialog in the window in front, and in no other', async () => {
  const { page, desktop, nextWindow } = await launch({ signedIn: true });
  const opening = nextWindow();
  desktop.choose('New Window');
  const inFront = await opening;

  // Chosen at once: the new window's page may still be loading.
  desktop.choose('New Bot');
  await inFront.getByRole('dialog').waitFor();
  expect(await page.getByRole('dialog').count()).toBe(0);
});
