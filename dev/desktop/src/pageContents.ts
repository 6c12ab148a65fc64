// What a window shows: one page, its bridge script, and the way between them
// and the main process.
import { randomUUID } from 'node:crypto';
import type { ContentsEvents, NavigationEvent, WebContents, WebFrameMain } from './api';
import type { OpenPage } from './chromium/browser';
import type { Session } from './chromium/connection';
import { cancellable, emitterOf } from './emitter';
import { answerCall } from './ipcMain';
import type { FromPage, PageSettings, ToPage } from './page/messages';
import { pageScript } from './page/pageSource';
import { isGiven } from './protocol';
import { pack } from './wire';

/** The pages of every open window, the oldest first. */
export const openContents = new Set<PageContents>();

type WindowOpenHandler = Parameters<WebContents['setWindowOpenHandler']>[0];

/** What the page tells that concerns its window or the whole application. */
export type PageReport = Exclude<FromPage, { type: 'document' | 'invoke' }>;

interface PageContentsOptions {
  bridgePath: string | undefined;
  accelerators: () => string[];
  onReport: (report: PageReport) => void;
}

export class PageContents extends emitterOf<ContentsEvents>() implements WebContents {
  mainFrame: WebFrameMain = { url: '' };
  #options: PageContentsOptions;
  #page: OpenPage | undefined;
  #destroyed = false;
  #loading = false;
  #address = '';
  /** The one navigation that nobody is asked about. */
  #ownLoad: string | undefined;
  #openWindow: WindowOpenHandler = () => ({ action: 'deny' });
  /** Chromium's number for the scripts of the current document. */
  #context: number | undefined;
  #binding = `host_${randomUUID().replaceAll('-', '')}`;
  #event = randomUUID();

  constructor(options: PageContentsOptions) {
    super();
    this.#options = options;
    openContents.add(this);
  }

  getURL(): string {
    return this.#address;
  }

  isDestroyed(): boolean {
    return this.#destroyed;
  }

  isLoadingMainFrame(): boolean {
    return this.#loading;
  }

  setWindowOpenHandler(handler: WindowOpenHandler): void {
    this.#openWindow = (details) => {
      const answer = handler(details);
      if (answer.action !== 'deny') throw new Error('This host opens no window for a page.');
      return answer;
    };
  }

  send(channel: string, ...values: unknown[]): void {
    this.tell({ type: 'event', channel, values: values.map(pack) });
  }

  get session(): Session | undefined {
    return this.#page?.session;
  }

  /** The address counts at once: permissions are asked about before the page is there. */
  beginLoad(url: string): void {
    this.#address = url;
    this.#loading = true;
  }

  async load(url: string): Promise<void> {
    this.#ownLoad = url;
    const answer = await this.#page?.session.send('Page.navigate', { url });
    if (answer?.errorText) throw new Error(`${answer.errorText} loading '${url}'`);
  }

  destroy(): void {
    this.#destroyed = true;
    openContents.delete(this);
    this.#context = undefined;
  }

  tell(message: ToPage): void {
    if (this.#context === undefined || !this.#page) return;
    const detail = JSON.stringify(JSON.stringify(message));
    this.#page.session
      .send('Runtime.evaluate', {
        contextId: this.#context,
        expression: `document.dispatchEvent(new CustomEvent('${this.#event}', { detail: ${detail} }))`,
      })
      .catch(() => {}); // The document has ended meanwhile.
  }

  /** Prepares an empty page, so that whatever it loads finds its bridge. */
  async attach(page: OpenPage): Promise<void> {
    const { session, targetId } = page;
    this.#page = page;
    session.on('Runtime.bindingCalled', ({ name, payload, executionContextId }) => {
      if (name === this.#binding) this.#receive(JSON.parse(payload), executionContextId);
    });
    session.on('Page.navigatedWithinDocument', ({ frameId, url }) => {
      if (frameId === targetId) this.#showing(url);
    });
    session.on('Page.frameStartedLoading', ({ frameId }) => {
      if (frameId === targetId) this.#loading = true;
    });
    session.on('Page.loadEventFired', () => {
      if (this.#context === undefined) return; // the empty page
      this.#loading = false;
      this.emit('did-finish-load');
    });
    session.on('Page.frameStoppedLoading', ({ frameId }) => {
      // Also after a load that was refused, which never finishes.
      if (frameId === targetId) this.#loading = false;
    });
    session.on('Inspector.targetCrashed', () => {
      this.emit('render-process-gone', {}, { reason: 'crashed' });
    });
    session.on('Page.windowOpen', ({ url }) => void this.#openWindow({ url }));
    this.#guardNavigation(page);

    const settings: PageSettings = {
      binding: this.#binding,
      event: this.#event,
      platform: process.platform,
      accelerators: this.#options.accelerators(),
    };
    await Promise.all([
      session.send('Page.enable'),
      session.send('Runtime.enable'),
      session.send('Runtime.addBinding', { name: this.#binding }),
      session.send('Page.addScriptToEvaluateOnNewDocument', {
        source: pageScript(settings, this.#options.bridgePath),
      }),
      session.send('Fetch.enable', {
        patterns: [{ resourceType: 'Document' }, { urlPattern: 'file:*' }],
      }),
      session.send('Runtime.runIfWaitingForDebugger'),
    ]);
    await blankPageIsThere(page);
  }

  /** Whatever leads away from the document is asked about first. A refused page stays as it is. */
  #guardNavigation({ session, targetId }: OpenPage): void {
    const mayGo = (name: 'will-navigate' | 'will-redirect', url: string): boolean => {
      const event: NavigationEvent = cancellable({ url, isMainFrame: true });
      this.emit(name, event, url);
      return !event.defaultPrevented;
    };
    session.on('Fetch.requestPaused', (paused) => {
      const { requestId, request, frameId, resourceType, redirectedRequestId } = paused;
      const url = request.url + (request.urlFragment ?? '');
      const isNavigation = frameId === targetId && resourceType === 'Document';
      const isOwn = !isNavigation || (!redirectedRequestId && url === this.#ownLoad);
      if (isNavigation) this.#ownLoad = undefined;
      const goes = isOwn || mayGo(redirectedRequestId ? 'will-redirect' : 'will-navigate', url);
      isGiven(request.url)
        .then((given) =>
          goes && given
            ? session.send('Fetch.continueRequest', { requestId })
            : session.send('Fetch.failRequest', { requestId, errorReason: 'Aborted' }),
        )
        .catch(() => {});
    });
    session.on('Page.frameRequestedNavigation', ({ frameId, url, disposition }) => {
      const isRequested = /^(https?|file):/.test(url);
      if (disposition !== 'currentTab') {
        // A click with Ctrl held, or with the middle button.
        this.#openWindow({ url });
      } else if (frameId === targetId && !isRequested && !mayGo('will-navigate', url)) {
        // Addresses such as blob: and mailto: are never paused above.
        session.send('Page.stopLoading').catch(() => {});
      }
    });
  }

  #showing(url: string): void {
    this.#address = url;
    (this.mainFrame as { url: string }).url = url;
  }

  #receive(message: FromPage, context: number): void {
    if (message.type === 'document') {
      if (message.url === this.#page?.blankAddress) return;
      this.#context = context;
      this.mainFrame = { url: message.url };
      this.#address = message.url;
      this.#options.onReport({ type: 'focus', focused: message.focused });
      this.#options.onReport({ type: 'dark', dark: message.dark });
      return;
    }
    if (context !== this.#context) return; // A document that has ended.
    if (message.type !== 'invoke') {
      this.#options.onReport(message);
      return;
    }
    const caller = this.mainFrame;
    answerCall({ sender: this, senderFrame: caller }, message)
      .then((answer) => {
        // The next document may have got the same context's number, but never the same frame.
        if (caller === this.mainFrame) this.tell(answer);
      })
      .catch(() => {});
  }
}

/** A load that began earlier would be cut off by the empty page's own. */
async function blankPageIsThere({ session, blankAddress }: OpenPage): Promise<void> {
  const arrival = new Promise<void>((resolve) => {
    session.on('Page.frameNavigated', ({ frame }) => {
      if (frame.url === blankAddress) resolve();
    });
  });
  const { frameTree } = await session.send('Page.getFrameTree');
  if (frameTree.frame.url !== blankAddress) await arrival;
}
