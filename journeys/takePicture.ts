// The picture in the README, taken anew: node dev/tools/run.mjs journeys/takePicture.ts
import { mkdtempSync, rmSync } from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { startOrchestrator } from '@tovrane/orchestrator/start';
import buildOnce from './buildOnce';
import { startApplication } from './runningApplication';

await buildOnce();
const orchestrator = await startOrchestrator();
const profile = mkdtempSync(path.join(os.tmpdir(), 'tovrane-picture-'));
const application = await startApplication({
  profile,
  env: { LANGUAGE: 'en', LC_ALL: 'C.UTF-8' },
  log: [],
  signedInTo: orchestrator,
});
const page = application.pages()[0]!;
await page.setViewportSize({ width: 1280, height: 800 });
await page.getByText('Otto', { exact: true }).first().click();
// Until he has answered, and his computer shows what he does there.
await page.getByText('The map comes last.').last().waitFor();
await page.waitForTimeout(5000);
await page.screenshot({ path: path.resolve(import.meta.dirname, '../docs/room.png') });
await application.quit();
await orchestrator.close();
rmSync(profile, { recursive: true, force: true });
