// One Chromium for all windows. It is started with the first window and ends
// with the last one, as the application's own runtime would.
import { spawn, type ChildProcess } from 'node:child_process';
import { randomUUID } from 'node:crypto';
import type { Socket } from 'node:net';
import type { Readable, Writable } from 'node:stream';
import { createConnection, type Connection, type Session } from './connection';

interface BrowserOptions {
  executable: string;
  profile: string;
  headless: boolean;
  /** A microphone and a camera that are always there, whether a page may use them or not. */
  hasTestDevices: boolean;
  languages: readonly string[];
}

export interface BlankWindow {
  width: number;
  height: number;
  title: string;
  background: string;
}

export interface OpenPage {
  targetId: string;
  session: Session;
  /** What it shows until the application loads something. */
  blankAddress: string;
}

export interface Browser {
  connection: Connection;
  /** Opens an empty window whose page waits until its session lets it run. */
  open(blank: BlankWindow): Promise<OpenPage>;
  /** Ends it as a person would, so that the pages' storage reaches the disk. */
  close(): Promise<void>;
  ended: Promise<void>;
}

/** Generous: one that is killed forgets what its pages stored last. */
const CLOSE_TIME_LIMIT_MS = 30_000;

export async function startBrowser(
  options: BrowserOptions,
  first: BlankWindow,
): Promise<{
  browser: Browser;
  firstPage: OpenPage;
}> {
  const firstAddress = blankAddress(first);
  const child = launch(options, ['--remote-debugging-pipe', ...windowFlags(first, firstAddress)]);
  const ended = new Promise<void>((resolve) => {
    child.once('exit', () => resolve());
    child.once('error', () => resolve());
  });
  const lastWords = readLastWords(child.stderr as Socket);
  const connection = createConnection(child.stdio[4] as Readable, child.stdio[3] as Writable);
  const expected = new Map<string, (page: OpenPage) => void>();

  function expect(address: string): Promise<OpenPage> {
    return new Promise((resolve, reject) => {
      expected.set(address, resolve);
      ended
        .then(() => reject(new Error(`Chromium ended before its window opened.\n${lastWords()}`)))
        .catch(() => {});
    });
  }

  connection.browser.on('Target.attachedToTarget', ({ sessionId, targetInfo }) => {
    const { targetId, url, type } = targetInfo;
    if (type !== 'page') return;
    const session = connection.session(sessionId);
    const opened = expected.get(url);
    expected.delete(url);
    if (opened) opened({ targetId, session, blankAddress: url });
    else refuseWindow(connection, targetId, session).catch(() => {});
  });

  const firstPage = expect(firstAddress);
  firstPage.catch(() => {});
  await Promise.race([
    ended,
    connection.browser.send('Target.setAutoAttach', {
      autoAttach: true,
      waitForDebuggerOnStart: true,
      flatten: true,
      filter: [{ type: 'page' }],
    }),
  ]);

  const browser: Browser = {
    connection,
    ended,
    open(blank) {
      const address = blankAddress(blank);
      const page = expect(address);
      if (options.headless) {
        const { width, height } = blank;
        connection.browser
          .send('Target.createTarget', { url: address, newWindow: true, width, height })
          .catch(() => {});
      } else {
        // The protocol opens only windows with tabs, where Ctrl+N belongs to the
        // browser. A second launch hands its window to the browser that runs.
        launch(options, windowFlags(blank, address));
      }
      return page;
    },
    async close() {
      connection.browser.send('Browser.close').catch(() => {});
      const limit = setTimeout(() => child.kill('SIGKILL'), CLOSE_TIME_LIMIT_MS);
      await ended;
      clearTimeout(limit);
    },
  };
  return { browser, firstPage: await firstPage };
}

/** Why it can't start, such as a display that isn't there, stands in its log alone. */
function readLastWords(log: Socket): () => string {
  let words = '';
  log.on('data', (chunk) => (words = (words + chunk).slice(-1000)));
  // Its crash reporter holds the log open for longer than the application runs.
  log.unref();
  return () => words.trim();
}

/** Nothing but the application opens windows: this one ends before it has asked for anything. */
async function refuseWindow(
  { browser }: Connection,
  targetId: string,
  session: Session,
): Promise<void> {
  await session.send('Fetch.enable');
  // A window that still waits holds up the page that opened it.
  await session.send('Runtime.runIfWaitingForDebugger');
  await browser.send('Target.closeTarget', { targetId });
}

/** Told from every other window's by a number of its own. */
function blankAddress({ title, background }: BlankWindow): string {
  const page = `<!--${randomUUID()}--><title>${title}</title><body style="background:${background}">`;
  return `data:text/html,${encodeURIComponent(page)}`;
}

function windowFlags({ width, height }: BlankWindow, address: string): string[] {
  return [`--window-size=${width},${height}`, `--app=${address}`];
}

/** Under another one, Chromium can't name a folder with an umlaut, and shows nothing of what is in it. */
function utf8Locale({ LC_ALL, LC_CTYPE, LANG }: NodeJS.ProcessEnv): NodeJS.ProcessEnv {
  const isUtf8 = /utf-?8/i.test(LC_ALL || LC_CTYPE || LANG || '');
  return isUtf8 || process.platform !== 'linux' ? {} : { LC_ALL: 'C.UTF-8' };
}

function launch(options: BrowserOptions, flags: string[]): ChildProcess {
  const { executable, profile, headless, hasTestDevices, languages } = options;
  return spawn(
    executable,
    [
      `--user-data-dir=${profile}`,
      '--no-first-run',
      '--no-default-browser-check',
      '--password-store=basic',
      '--use-mock-keychain',
      '--disable-background-networking',
      '--disable-component-update',
      '--disable-default-apps',
      '--disable-extensions',
      '--disable-sync',
      '--disable-session-crashed-bubble',
      // A page asks for the address that it means, also without encryption.
      '--disable-features=Translate,MediaRouter,HttpsUpgrades,HttpsFirstBalancedModeAutoEnable',
      '--autoplay-policy=no-user-gesture-required',
      // The page's module scripts lie beside it, and each file is an origin of its own.
      '--allow-file-access-from-files',
      // Chromium has no sandbox for root, and refuses to start without being told.
      ...(process.getuid?.() === 0 ? ['--no-sandbox', '--test-type'] : []),
      ...(headless ? ['--headless=new'] : []),
      ...(hasTestDevices ? ['--use-fake-device-for-media-stream'] : []),
      ...(languages.length > 0 ? [`--accept-lang=${languages.join(',')}`] : []),
      ...flags,
    ],
    {
      stdio: ['ignore', 'ignore', 'pipe', 'pipe', 'pipe'],
      env: { ...process.env, ...utf8Locale(process.env) },
    },
  );
}
