import { expect, test } from 'vitest';
import { createHold } from './createHold';
import { launch } from './launch';

test('a new person finds the way to their crew, and only signing out leads back', async () => {
  const { page, desktop, orchestrator, launchAgain, openWindow } = await launch();
  const address = page.getByLabel('Orchestrator address');
  const problem = page.getByRole('alert');

  await address.fill('ftp://x');
  await address.press('Enter');
  await problem.getByText('The address has to be http:// or https://').waitFor();
  await address.fill('http://localhost:9');
  expect(await problem.count()).toBe(0);
  await address.press('Enter');
  await problem.getByText('Nothing answered at that address.').waitFor();
  await address.fill(` ${orchestrator.url}/ `);
  await address.press('Enter');

  await page.getByRole('button', { name: 'Sign in with browser' }).click();
  const { code } = orchestrator.account.agree(await desktop.nextOpened());
  // The browser is still open, and shows the code that the person carries over.
  await page.getByRole('button', { name: 'Paste a code instead' }).click();
  await page.getByRole('textbox', { name: 'Paste the code from the browser' }).fill(code);
  await page.getByRole('button', { name: 'Use code' }).click();
  const crew = page.getByText('Your crew');
  await crew.waitFor();

  const refused = page.evaluate(
    () => new Promise((resolve) => window.tovrane.auth.onChanged(resolve)),
  );
  await launchAgain('tovrane-selfhosted://auth/callback#token=a');
  expect(await refused).toEqual({ status: 'error', code: 'REFUSED' });
  expect(await crew.isVisible()).toBe(true);

  const second = await openWindow();
  await second.getByText('Your crew').waitFor();
  await second.evaluate(() => window.tovrane.auth.signOut());
  await page.getByRole('heading', { name: 'Sign in to Tovrane' }).waitFor();
});

test('the crew is asked for beside the welcome, and seen after it', async () => {
  const { page, orchestrator } = await launch({ signedIn: true });
  const crew = page.getByText('Your crew');
  await crew.waitFor();
  const welcome = createHold();
  orchestrator.calls.delay('POST /onboarding/bootstrap', welcome.released);
  await page.reload();
  await crew.waitFor({ state: 'attached' });
  const field = page.getByRole('textbox', { name: /^Message /, includeHidden: true });
  await field.waitFor({ state: 'attached' });
  welcome.release();
  await page.locator('.tovrane-gate').waitFor({ state: 'detached' });
  // Whoever sees the room can write at once.
  await page.keyboard.type('Hello');
  expect(await field.inputValue()).toBe('Hello');

  const [askedForWelcome, askedForCrew] = await page.evaluate(() =>
    ['/onboarding/bootstrap', '/bots'].map(
      (route) =>
        performance.getEntriesByType('resource').find(({ name }) => name.endsWith(route))!
          .startTime,
    ),
  );
  // Without an answer, the gate opens by itself after four seconds.
  expect(askedForCrew! - askedForWelcome!).toBeLessThan(3000);
});
