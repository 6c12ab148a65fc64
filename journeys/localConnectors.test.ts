import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { installAgent } from '@tovrane/agent/installAgent';
import { expect, onTestFinished, test } from 'vitest';
import { launch } from './launch';

/** A signed-in person who has a coding agent and lends a folder. The settings stay open. */
async function lendFolder() {
  const home = mkdtempSync(path.join(os.tmpdir(), 'tovrane-lent-'));
  onTestFinished(() => rmSync(home, { recursive: true }));
  installAgent(path.join(home, 'tools'), 'codex-acp');
  const journey = await launch({
    signedIn: true,
    // No login shell answers, so the search path stays this one.
    env: { SHELL: '/bin/false', PATH: `${path.join(home, 'tools')}:${process.env['PATH']}` },
  });
  const { page, desktop } = journey;
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  await page.getByRole('button', { name: /^Account and settings/ }).click();
  await button('Local harnesses').click();
  desktop.willChooseFolder(home);
  await button('Connect a local folder').click();
  await page.getByRole('textbox', { name: 'Folder name' }).fill('The shop');
  await button('Connect folder').click();

  const row = page.locator('[data-local-connector]', { hasText: 'The shop' });
  return {
    ...journey,
    home,
    row,
    isOnline: () => row.getByText('Online', { exact: true }).waitFor(),
    /** Says yes to what is asked next. */
    async agreeTo(title: string, text: string, answer: string) {
      const dialog = page.getByRole('dialog', { name: title });
      await dialog.getByText(text).first().waitFor();
      await dialog.getByRole('button', { name: answer }).click();
      await dialog.waitFor({ state: 'detached' });
    },
  };
}

const TASK = 'Run coding task on this computer?';
const PERMISSION = 'Local harness permission required';

test('a bot’s coding task asks, edits the lent folder and reports', async () => {
  const { desktop, orchestrator, home, isOnline, agreeTo } = await lendFolder();
  await isOnline();
  desktop.leave();
  const task = orchestrator.connectors.dispatch({
    botName: 'Pax',
    prompt: 'ask change the prices\nedit prices.txt Bread 2\nsay Done.',
  });
  await agreeTo(TASK, 'Pax wants to run codex', 'Run locally');
  await agreeTo(PERMISSION, 'change the prices', 'Allow');

  expect(await task.result).toMatchObject({ status: 'completed', filesChanged: ['prices.txt'] });
  expect(readFileSync(path.join(home, 'prices.txt'), 'utf8')).toBe('Bread 2\n');
  await isOnline();
  expect(desktop.notifications.map(({ title }) => title)).toEqual([
    'Tovrane task from Pax',
    PERMISSION,
  ]);
});

test('no agent works on once its connector is paused or the application has ended', async () => {
  const { orchestrator, row, isOnline, agreeTo, quit } = await lendFolder();
  /** An agent that no signal but the last one ends. */
  async function startStubbornAgent(): Promise<() => boolean> {
    await isOnline();
    const { progress } = orchestrator.connectors.dispatch({ prompt: 'ignore everything\nhang' });
    await agreeTo(TASK, 'hang', 'Run locally');
    await expect.poll(() => progress.length).toBeGreaterThan(0);
    const processId = Number(progress[0]?.acpSessionId?.replace('session-', ''));
    expect(isRunning(processId)).toBe(true);
    return () => isRunning(processId);
  }

  const paused = await startStubbornAgent();
  await row.getByRole('button', { name: 'Pause' }).click();
  await expect.poll(paused).toBe(false);

  await row.getByRole('button', { name: 'Connect' }).click();
  const leftAlone = await startStubbornAgent();
  await quit();
  await expect.poll(leftAlone).toBe(false);
});

function isRunning(processId: number): boolean {
  try {
    return process.kill(processId, 0);
  } catch {
    return false;
  }
}
