// One process of the application, and the hands of a test in its pages.
import { fork, spawn, type ChildProcess } from 'node:child_process';
import { once } from 'node:events';
import { setTimeout as wait } from 'node:timers/promises';
import type { DesktopEvent, PersonAction } from '@tovrane/desktop/control';
import type { Orchestrator } from '@tovrane/orchestrator/start';
import type { TovraneBridge } from '@tovrane/shared/bridge';
import { applicationProcess } from '@tovrane/tools/applicationProcess';
import { chromiumRemedy } from '@tovrane/tools/chromium';
import {
  chromium,
  type BrowserContext,
  type ConnectOverCDPTransport,
  type Page,
} from 'playwright-core';
import { Desktop } from './desktop';

declare global {
  interface Window {
    readonly tovrane: TovraneBridge;
  }
}

interface ApplicationOptions {
  folder?: string;
  profile: string;
  env: NodeJS.ProcessEnv;
  /** Receives every line that the application and its pages write. */
  log: string[];
  /** Where the person is signed in already. */
  signedInTo?: Orchestrator;
}

/** For one step of a person, on a computer with much else to do. */
const TIME_LIMIT_MS = 60_000;

export type RunningApplication = Awaited<ReturnType<typeof startApplication>>;

export async function startApplication({
  folder = process.env['TOVRANE_JOURNEYS_BUILD'],
  profile,
  env,
  log,
  signedInTo,
}: ApplicationOptions) {
  if (!folder) throw new Error(chromiumRemedy());
  const credentials = signedInTo && {
    orchestratorBaseUrl: signedInTo.url,
    orchestratorToken: signedInTo.account.signIn(),
  };
  const start = applicationProcess({ folder, profile, credentials });
  const environment = { ...process.env, TOVRANE_DESKTOP_HEADLESS: '1', ...env };
  const reached: Partial<Record<DesktopEvent['type'] | 'start', number>> = { start: Date.now() };
  const child = fork(start.application, start.applicationArguments, {
    execArgv: start.runtimeArguments,
    env: { ...environment, ...start.env },
    stdio: ['ignore', 'pipe', 'pipe', 'ipc'],
  });
  const ended = once(child, 'exit').then(([code]) => code as number | null);
  keepOutput(child, log);

  const act = (action: PersonAction): void => void (child.connected && child.send(action));
  const desktop = new Desktop(act);
  const transport: ConnectOverCDPTransport = {
    send: (message) => act({ type: 'protocol', message }),
    close() {},
  };
  const browserStarted = new Promise<void>((resolve, reject) => {
    child.on('message', (event: DesktopEvent) => {
      reached[event.type] ??= Date.now();
      // Several arrive at once. Playwright has to finish with each before the next, or it misses
      // the scripts of a page that is loaded already, and waits for them forever.
      if (event.type === 'protocol') setImmediate(() => transport.onmessage?.(event.message));
      else if (event.type === 'browser') resolve();
      else desktop.receive(event);
    });
    ended
      .then(() =>
        reject(new Error(['The application ended.', ...desktop.errors, ...log].join('\n'))),
      )
      .catch(reject);
  });

  async function enter(): Promise<BrowserContext> {
    await browserStarted;
    const options = { noDefaults: true, timeout: TIME_LIMIT_MS };
    const browser = await chromium.connectOverCDP(transport, options);
    const context = browser.contexts()[0]!;
    context.setDefaultTimeout(TIME_LIMIT_MS);
    context.on('console', (message) => log.push(`[page] ${message.text()}`));
    context.on('weberror', (error) => log.push(`[page] ${error.error().stack}`));
    const page = context.pages()[0] ?? (await context.waitForEvent('page'));
    await pageIsReady(page).catch(async (error: unknown) => {
      log.push(`[page] not ready: ${await stateOf(page)}`);
      throw error;
    });
    return context;
  }

  // Playwright clears its folder away once it knows that the connection has ended.
  ended.then(() => transport.onclose?.()).catch(() => {});
  const context = await enter().catch(async (error: unknown) => {
    child.kill();
    await ended;
    throw error;
  });

  return {
    desktop,
    /** When it started, and when it first told of each event. */
    reached,
    /** Its exit code, once it has ended. */
    ended,
    pages: () => context.pages(),
    /** As the menu does. Resolves with the new window's page. */
    async openWindow(): Promise<Page> {
      const opening = context.waitForEvent('page');
      desktop.choose('New Window');
      const page = await opening;
      await pageIsReady(page);
      return page;
    },
    async launchAgain(args: string[]): Promise<number> {
      const again = spawn(
        process.execPath,
        [start.application, ...start.applicationArguments, ...args],
        { env: environment, stdio: ['ignore', 'pipe', 'pipe'] },
      );
      keepOutput(again, log);
      const [code] = await once(again, 'exit');
      return code;
    },
    async crash(): Promise<void> {
      child.kill('SIGKILL');
      await ended;
    },
    /** As the person does; whoever ends it otherwise ends it at once. */
    async quit(): Promise<void> {
      if (child.exitCode === null && child.signalCode === null) act({ type: 'quit' });
      await ended;
    },
  };
}

/** A window opens empty and is given its page a moment later. One that is covered draws no frames to count by. */
const pageIsReady = (page: Page): Promise<unknown> =>
  page.waitForFunction(() => 'tovrane' in window && document.readyState === 'complete', undefined, {
    polling: 50,
  });

const stateOf = (page: Page): Promise<string> =>
  Promise.race([
    page.evaluate(
      () => `${document.readyState}, ${'tovrane' in window ? 'with' : 'without'} its bridge`,
    ),
    wait(5000, 'no answer'),
  ]).then(
    (state) => `${page.url().slice(0, 100)}: ${state}`,
    (error: unknown) => String(error),
  );

function keepOutput({ stdout, stderr }: ChildProcess, log: string[]): void {
  for (const output of [stdout, stderr]) {
    output?.setEncoding('utf8').on('data', (text: string) => log.push(text.trimEnd()));
  }
}
