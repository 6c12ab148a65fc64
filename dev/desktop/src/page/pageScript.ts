/// <reference lib="dom" />
// Runs in every document of a window, before its own scripts, and gives the
// bridge script there what a sandboxed one has of Electron.
import type { ContextBridge, IpcRenderer, RendererListener } from '../api';
import { pressedKeys } from '../accelerators';
import { pack, unpack } from '../wire';
import type { FromPage, PageSettings, ToPage } from './messages';

/**
 * The parameters stand in for Node's own names inside the bridge script, which is wrapped in a
 * function of this shape.
 */
type BridgeScript = (require: (name: string) => unknown, process: object) => void;

export function runInPage(settings: PageSettings, runBridge: BridgeScript): void {
  const scope = globalThis as unknown as Record<string, (text: string) => void>;
  const post = scope[settings.binding]!;
  // The page must find no way to the host but the object that the bridge gives it.
  delete scope[settings.binding];
  // Inner frames get no bridge. The deletion has to come before this return, or they would keep
  // the binding.
  if (window !== window.top) return;

  const tell = (message: FromPage): void => post(JSON.stringify(message));
  const darkTheme = matchMedia('(prefers-color-scheme: dark)');
  // Must go out before the bridge script runs: the host learns the document's context from this
  // message and ignores calls from a context it doesn't know.
  tell({
    type: 'document',
    url: location.href,
    focused: document.hasFocus(),
    dark: darkTheme.matches,
  });

  // Calls still waiting, by id. An entry goes when its answer or failure arrives, so a second one
  // for the same id does nothing.
  const calls = new Map<number, { resolve(value: unknown): void; reject(error: Error): void }>();
  const listeners = new Map<string, RendererListener[]>();
  let lastCall = 0;
  let accelerators = new Set(settings.accelerators);
  // The last title that the host set, kept so that it isn't reported back as the page's own.
  let windowTitle: string | undefined;

  const receive: { [Type in ToPage['type']]: (message: ToPage & { type: Type }) => void } = {
    answer({ id, value }) {
      calls.get(id)?.resolve(unpack(value));
      calls.delete(id);
    },
    failure({ id, message }) {
      calls.get(id)?.reject(new Error(message));
      calls.delete(id);
    },
    event({ channel, values }) {
      // Registering and removing put a new array in the map, so a listener that removes itself
      // during this loop doesn't make it skip the next.
      for (const listener of listeners.get(channel) ?? []) {
        listener({}, ...values.map(unpack));
      }
    },
    accelerators({ keys }) {
      accelerators = new Set(keys);
    },
    title({ title }) {
      windowTitle = title;
      document.title = title;
    },
  };
  document.addEventListener(settings.event, (event) => {
    const message = JSON.parse((event as CustomEvent<string>).detail) as ToPage;
    // The message's type picks the receiver made for it, a link TypeScript can't follow, hence the
    // cast.
    receive[message.type](message as never);
  });

  const ipcRenderer: IpcRenderer = {
    invoke(channel, ...values) {
      return new Promise((resolve, reject) => {
        const id = ++lastCall;
        // Packed before the call is noted: if a value can't be packed, the promise rejects and no
        // entry stays behind.
        const message: FromPage = { type: 'invoke', id, channel, values: values.map(pack) };
        calls.set(id, { resolve, reject });
        tell(message);
      });
    },
    on(channel, listener) {
      listeners.set(channel, [...(listeners.get(channel) ?? []), listener]);
    },
    removeListener(channel, listener) {
      const registered = listeners.get(channel) ?? [];
      // The latest registration goes first: removing a from [a, b, a] leaves [a, b]. Without the
      // check below, -1 would remove the last listener.
      const index = registered.lastIndexOf(listener);
      if (index >= 0) listeners.set(channel, registered.toSpliced(index, 1));
    },
  };
  const contextBridge: ContextBridge = {
    exposeInMainWorld(name, api) {
      // Neither writable nor configurable by default, so the page can't replace or delete it, and
      // exposing a second object under the same name throws.
      Object.defineProperty(window, name, { value: frozenCopy(api), enumerable: true });
    },
  };

  reportWindow(tell, darkTheme, () => windowTitle);
  // Looks the set up at each press, because a menu change replaces it.
  listenForAccelerators(tell, (keys) => accelerators.has(keys));

  // Chromium has loaded one of these before the host could answer whether it may.
  window.navigation.addEventListener('navigate', (event) => {
    // For a download this is the suggested file name, which may be empty, so only null means there
    // is none.
    const isDownload = event.downloadRequest !== null;
    if (event.destination.url.startsWith('blob:') && !isDownload) event.preventDefault();
  });

  const modules: Record<string, unknown> = { electron: { contextBridge, ipcRenderer } };
  runBridge(
    (name) => {
      if (!modules[name]) throw new Error(`module not found: ${name}`);
      return modules[name];
    },
    { platform: settings.platform },
  );
}

/**
 * Copies and freezes every level, keeping an object's own enumerable fields but not its prototype.
 * Functions pass through as they are. The value must not contain itself, or the recursion would
 * not end.
 */
function frozenCopy(value: unknown): unknown {
  if (typeof value !== 'object' || value === null) return value;
  const copy = Array.isArray(value)
    ? value.map(frozenCopy)
    : Object.fromEntries(Object.entries(value).map(([key, field]) => [key, frozenCopy(field)]));
  return Object.freeze(copy);
}

/** What the host can't see from outside. */
function reportWindow(
  tell: (message: FromPage) => void,
  darkTheme: MediaQueryList,
  windowTitle: () => string | undefined,
): void {
  window.addEventListener('focus', () => tell({ type: 'focus', focused: true }));
  window.addEventListener('blur', () => tell({ type: 'focus', focused: false }));
  darkTheme.addEventListener('change', () => tell({ type: 'dark', dark: darkTheme.matches }));
  const fullScreen = matchMedia('(display-mode: fullscreen)');
  fullScreen.addEventListener('change', () =>
    tell({ type: 'fullScreen', fullScreen: fullScreen.matches }),
  );
  const reportTitle = (): void => {
    if (document.title !== windowTitle()) tell({ type: 'title', title: document.title });
  };
  // This script runs before the document has a head to observe.
  document.addEventListener('DOMContentLoaded', () => {
    reportTitle();
    const observer = new MutationObserver(reportTitle);
    // Sees a title element added or replaced as well as a change of the text inside it.
    observer.observe(document.head, { subtree: true, childList: true, characterData: true });
  });
}

/** The menu's keys, after the page has had them: what it handles itself isn't the menu's. */
function listenForAccelerators(
  tell: (message: FromPage) => void,
  isAccelerator: (keys: string) => boolean,
): void {
  const onUnhandled = (event: KeyboardEvent): void => {
    if (event.defaultPrevented) return;
    event.preventDefault();
    tell({ type: 'accelerator', keys: pressedKeys(event) });
  };
  window.addEventListener(
    'keydown',
    (event) => {
      // If the page stopped the previous press on its way, the listener is still there. Left in
      // place, it would report the next key even if that is no accelerator, and it would no longer
      // come last.
      window.removeEventListener('keydown', onUnhandled);
      // Added only now, it comes after every listener of the page.
      if (isAccelerator(pressedKeys(event))) {
        window.addEventListener('keydown', onUnhandled, { once: true });
      }
    },
    { capture: true },
  );
}
