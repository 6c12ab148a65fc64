// Starts Chromium with the first window, and again when all had been closed.
import path from 'node:path';
import { app } from './application';
import { startBrowser, type BlankWindow, type Browser, type OpenPage } from './chromium/browser';
import { control } from './control';

/**
 * Set as soon as a start begins, so that a second window asked for meanwhile joins that browser
 * instead of starting another.
 */
let running: Promise<Browser> | undefined;

export async function openWindow(blank: BlankWindow, onClosed: () => void): Promise<OpenPage> {
  const [browser, page] = await (running ? openAnother(running, blank) : openFirst(blank));
  // Closing the page and the end of the browser are both reported, so onClosed can be called more
  // than once.
  browser.connection.browser.on('Target.detachedFromTarget', ({ targetId }) => {
    if (targetId === page.targetId) onClosed();
  });
  browser.ended.then(onClosed).catch(() => {});
  return page;
}

async function openFirst(blank: BlankWindow): Promise<[Browser, OpenPage]> {
  const start = startBrowser(browserOptions(), blank);
  running = start.then(({ browser }) => browser);
  const forget = (): void => void (running = undefined);
  // Runs after a failed start as well as after the browser's end; either way the next window
  // starts a new one.
  running.then(({ ended }) => ended).then(forget, forget);
  const { browser, firstPage } = await start;
  await admitTest(browser);
  return [browser, firstPage];
}

async function openAnother(
  running: Promise<Browser>,
  blank: BlankWindow,
): Promise<[Browser, OpenPage]> {
  // If the start fails, every window that waited for it fails too.
  const browser = await running;
  return [browser, await browser.open(blank)];
}

app.beforeExit(async () => {
  // A start still under way is waited for and then closed. One that failed must not keep the
  // application from quitting.
  const browser = await running?.catch(() => undefined);
  await browser?.close();
});

function browserOptions() {
  const executable = process.env['TOVRANE_CHROMIUM'];
  if (!executable) throw new Error('TOVRANE_CHROMIUM must name an installed Chromium.');
  // Only on Linux can a display be missing here, and an empty variable counts as none.
  const hasDisplay =
    process.platform !== 'linux' ||
    Boolean(process.env['DISPLAY'] || process.env['WAYLAND_DISPLAY']);
  const headless = !hasDisplay || process.env['TOVRANE_DESKTOP_HEADLESS'] === '1';
  if (!hasDisplay && !control) {
    console.log(
      '[tovrane] There is no display, so the window stays invisible. Start the application ' +
        'in a desktop session, or with DISPLAY set, to see it.',
    );
  }
  return {
    executable,
    headless,
    hasTestDevices: control !== undefined,
    profile: path.join(app.getPath('sessionData'), 'Chromium'),
    languages: app.getPreferredSystemLanguages(),
  };
}

/**
 * Passes protocol messages both ways between Chromium and the control. The control hears 'browser'
 * last, when its messages already have a listener.
 */
async function admitTest({ connection }: Browser): Promise<void> {
  if (!control) return;
  const forward = await connection.admit((message) => control?.tell({ type: 'protocol', message }));
  control.on('protocol', ({ message }) => forward(message));
  control.tell({ type: 'browser' });
}
