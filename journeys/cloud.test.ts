import { writeFileSync } from 'node:fs';
import path from 'node:path';
import { startOrchestrator } from '@tovrane/orchestrator/start';
import { expect, onTestFinished, test } from 'vitest';
import { launch } from './launch';

test('the cloud edition signs in without an address, even when its credentials are unreadable', async () => {
  const orchestrator = await startOrchestrator({ crew: 'none', edition: 'cloud' });
  onTestFinished(() => orchestrator.close());
  const cloud = await launch({
    env: { TOVRANE_EDITION: 'cloud', TOVRANE_ORCHESTRATOR_URL: orchestrator.url },
  });

  async function signIn() {
    const signInStatus = () => cloud.page.evaluate(() => window.tovrane.auth.status());
    expect(await signInStatus()).toEqual({ status: 'signed-out' });
    await cloud.page.evaluate(() => window.tovrane.auth.start());
    const { link } = orchestrator.account.agree(await cloud.desktop.nextOpened());
    await cloud.launchAgain(link);
    await expect.poll(signInStatus).toMatchObject({ status: 'signed-in' });
  }

  await signIn();
  // As after a new machine or a reset keychain.
  writeFileSync(path.join(cloud.profile, 'token.encrypted'), 'of another key');
  await cloud.restart();
  await signIn();
});
