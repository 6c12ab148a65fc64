import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { installAgent } from '@tovrane/agent/installAgent';
import { expect, onTestFinished, test } from 'vitest';
import { launch } from './launch';

/** A signed-in person who has a coding agent and lends a folder. */
async function lendFolder() {
  const home = mkdtempSync(path.join(os.tmpdir(), 'tovrane-lent-'));
  onTestFinished(() => rmSync(home, { recursive: true }));
  installAgent(path.join(home, 'tools'), 'codex-acp');
  const journey = await launch({
    signedIn: true,
    // No login shell answers, so the search path stays this one.
    env: { SHELL: '/bin/false', PATH: `${path.join(home, 'tools')}:${process.env['PATH']}` },
  });
  const { page, orchestrator } = journey;
  const { connector, secret } = orchestrator.connectors.create('The shop');
  const pairing = {
    connectorId: connector.id,
    name: connector.name,
    directory: home,
    serverUrl: orchestrator.url,
    token: secret,
    reportMode: 'summary' as const,
    confirmInApp: true,
  };
  await page.evaluate((request) => window.tovrane.localConnector.pair(request), pairing);

  const question = () => page.evaluate(() => window.tovrane.localConnector.currentPrompt());
  return {
    ...journey,
    home,
    connectorId: connector.id,
    state: async () => {
      const listed = await page.evaluate(() => window.tovrane.localConnector.list());
      return listed.status === 'ok' ? listed.connectors[0]?.state : listed.code;
    },
    /** Says yes to what is asked next. */
    async agreeTo(expected: object) {
      await expect.poll(question).toMatchObject(expected);
      await page.evaluate(async () => {
        const { localConnector } = window.tovrane;
        const prompt = (await localConnector.currentPrompt())!;
        const { requestId } = prompt;
        await localConnector.respondPrompt(
          prompt.kind === 'confirm_task'
            ? { kind: prompt.kind, requestId, approved: true }
            : {
                kind: prompt.kind,
                requestId,
                outcome: 'selected',
                optionId: prompt.options.find(({ kind }) => kind === 'allow_once')!.optionId,
              },
        );
      });
    },
  };
}

test('a bot’s coding task asks, edits the lent folder and reports', async () => {
  const { desktop, orchestrator, home, state, agreeTo } = await lendFolder();
  await expect.poll(state).toBe('online');
  desktop.leave();
  const task = orchestrator.connectors.dispatch({
    botName: 'Pax',
    prompt: 'ask change the prices\nedit prices.txt Bread 2\nsay Done.',
  });
  await agreeTo({ kind: 'confirm_task', botName: 'Pax', harness: 'codex' });
  await agreeTo({ kind: 'request_permission', title: 'change the prices' });

  expect(await task.result).toMatchObject({ status: 'completed', filesChanged: ['prices.txt'] });
  expect(readFileSync(path.join(home, 'prices.txt'), 'utf8')).toBe('Bread 2\n');
  await expect.poll(state).toBe('online');
  expect(desktop.notifications.map(({ title }) => title)).toEqual([
    'Tovrane task from Pax',
    'Local harness permission required',
  ]);
});

test('no agent works on once its connector is paused or the application has ended', async () => {
  const { page, orchestrator, connectorId, state, agreeTo, quit } = await lendFolder();
  /** An agent that no signal but the last one ends. */
  async function startStubbornAgent(): Promise<() => boolean> {
    await expect.poll(state).toBe('online');
    const { progress } = orchestrator.connectors.dispatch({ prompt: 'ignore everything\nhang' });
    await agreeTo({ kind: 'confirm_task' });
    await expect.poll(() => progress.length).toBeGreaterThan(0);
    const processId = Number(progress[0]?.acpSessionId?.replace('session-', ''));
    expect(isRunning(processId)).toBe(true);
    return () => isRunning(processId);
  }

  const paused = await startStubbornAgent();
  await page.evaluate((id) => window.tovrane.localConnector.pause(id), connectorId);
  await expect.poll(paused).toBe(false);

  await page.evaluate((id) => window.tovrane.localConnector.start(id), connectorId);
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
