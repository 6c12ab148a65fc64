/*
 * Puts requests to the guard through fake channels, then tries the two checks that decide who may
 * ask. The first group covers what a page gets back: the handler's answer or one of two fixed
 * failures. The second builds windows and events from plain objects and compares senders by
 * identity. The last one turns start options into an entry address and holds candidate addresses
 * against it.
 */
import type { BrowserWindow, IpcMainInvokeEvent } from 'electron';
import { describe, expect, it } from 'vitest';
import type { Channel } from './channels';
import { guardedIpc } from './guardedIpc';
import { isRendererUrl, isTrustedRendererSender, rendererEntryUrl } from './rendererLocation';
import { createFakeChannels } from './fakeChannels';

const FALLBACKS = { unauthorized: 'unauthorized', failed: 'failed' };
const ECHO: Channel<() => Promise<unknown>> = 'echo';

describe('a channel', () => {
  it('answers with its handler, given the first value alone', async () => {
    const channels = createFakeChannels();
    // The handler returns all the arguments it gets, so an answer of [1] to the request (1, 2)
    // shows that the guard dropped the second value.
    guardedIpc(channels.options)(ECHO, (...values) => values, FALLBACKS);
    expect(await channels.request(ECHO, 1, 2)).toEqual([1]);
  });

  // A plain throw and a rejected promise have to end alike. The guard awaits the handler inside
  // its try, and the message with the path must not reach the page.
  it.each([
    [
      'throws',
      () => {
        throw new Error('/secret/path');
      },
    ],
    [
      'rejects',
      async () => {
        throw new Error('/secret/path');
      },
    ],
  ])('answers its fixed failure when the handler %s', async (_how, handle) => {
    const channels = createFakeChannels();
    guardedIpc(channels.options)(ECHO, handle, FALLBACKS);
    expect(await channels.request(ECHO)).toBe('failed');
  });

  it('does not run its handler for a sender it does not trust', async () => {
    const channels = createFakeChannels();
    let ran = false;
    guardedIpc(channels.options)(ECHO, () => (ran = true), FALLBACKS);
    expect(await channels.requestUntrusted(ECHO)).toBe('unauthorized');
    expect(ran).toBe(false);
  });
});

describe('the sender of a request', () => {
  const page = 'file:///app/page/index.html';
  const isPage = (url: unknown) => isRendererUrl(url, page);

  // Holds just the members that the sender check reads. Every call makes new objects, so two
  // windows with the same address still differ.
  function openWindow(url = page, destroyed = false) {
    const mainFrame = { url };
    const webContents = { mainFrame };
    return { webContents, isDestroyed: () => destroyed } as unknown as BrowserWindow;
  }
  // The default frame applies to undefined alone, so an explicit null stays null and stands for a
  // frame that is gone.
  const requestOf = (window: BrowserWindow, frame: unknown = window.webContents.mainFrame) =>
    ({ sender: window.webContents, senderFrame: frame }) as IpcMainInvokeEvent;

  const first = openWindow();
  const second = openWindow();
  const strayed = openWindow('https://example.org/');
  const closed = openWindow(page, true);
  // The undefined entry checks that a gap in the list is skipped. Otherwise the second window,
  // which comes after it, would not be found.
  const windows = [first, undefined, second, strayed, closed];

  // The frame inside a window has the page's address but is another object than mainFrame, so it
  // fails on identity alone. The event that is null makes the destructuring throw, which counts as
  // a refusal.
  it.each([
    ['one window of the app', requestOf(first), true],
    ['another window of the app', requestOf(second), true],
    ['a frame inside a window', requestOf(first, { url: page }), false],
    ['a window that shows another page', requestOf(strayed), false],
    ['a closed window', requestOf(closed), false],
    ['a window that the app did not open', requestOf(openWindow()), false],
    ['a frame that is gone', requestOf(first, null), false],
    ['nobody', null as unknown as IpcMainInvokeEvent, false],
  ])('is judged: %s', (_who, request, trusted) => {
    expect(isTrustedRendererSender(request, windows, isPage)).toBe(trusted);
  });
});

describe("the app's own page", () => {
  const indexPath = '/opt/Tovrane Lite/page/index.html';
  // A packaged build ignores startUrl, so this is the file address of indexPath, with the space
  // written as %20.
  const entry = rendererEntryUrl({ packaged: true, startUrl: 'http://localhost:5173/', indexPath });
  const live = rendererEntryUrl({ packaged: false, startUrl: 'http://localhost:5173/', indexPath });

  // File entries compare host and path, so a query and a fragment pass but a server name doesn't.
  // Web entries compare origins: any path on port 5173 passes, port 5174 fails. Other schemes are
  // refused even when both addresses are equal.
  it.each([
    [entry, 'file:///opt/Tovrane%20Lite/page/index.html?x=1#/work', true],
    [entry, 'file:///opt/Tovrane%20Lite/page/other.html', false],
    [entry, 'file://server/opt/Tovrane%20Lite/page/index.html', false],
    [entry, 'http://localhost:5173/', false],
    [entry, undefined, false],
    [live, 'http://localhost:5173/any/path', true],
    [live, 'http://localhost:5174/', false],
    [live, 'file:///opt/Tovrane%20Lite/page/index.html', false],
    ['data:text/html,hi', 'data:text/html,hi', false],
  ])('loaded from %s, is it %s? %s', (from, candidate, isOwn) => {
    expect(isRendererUrl(candidate, from)).toBe(isOwn);
  });
});
