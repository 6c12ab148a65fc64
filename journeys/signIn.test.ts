import { readFileSync, statSync } from 'node:fs';
import path from 'node:path';
import { expect, test } from 'vitest';
import { launch } from './launch';

const signInStatus = () => window.tovrane.auth.status();

test('a new person names their orchestrator and signs in with the browser', async () => {
  const { page, desktop, orchestrator, profile, launchAgain } = await launch();

  await page.getByLabel('Orchestrator address').fill(orchestrator.url);
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByRole('button', { name: /sign in/i }).click();
  const { link } = orchestrator.account.agree(await desktop.nextOpened());
  // The system hands the browser's link to a new launch, which passes it on and ends.
  expect(await launchAgain(link)).toBe(0);

  await expect.poll(() => page.evaluate(signInStatus)).toMatchObject({ status: 'signed-in' });
  const stored = await page.evaluate(() => window.tovrane.token.get());
  const token = 'credentials' in stored ? stored.credentials.orchestratorToken : undefined;
  expect(token).toEqual(expect.any(String));
  const file = path.join(profile, 'token.encrypted');
  expect(statSync(file).mode & 0o777).toBe(0o600);
  expect(readFileSync(file, 'latin1')).not.toContain(token);
});
