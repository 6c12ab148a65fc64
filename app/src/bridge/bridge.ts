// Runs in every window before the page's own scripts and gives the page the one
// object it has of the main process. It only forwards: what a value may be is
// decided at the other end of its channel.
import type { TovraneBridge } from '@tovrane/shared/bridge';
import { contextBridge, ipcRenderer, type IpcRendererEvent } from 'electron';
import * as channels from '../ipc/channels';
import type { Channel, EventChannel } from '../ipc/channels';
import { createHeldRequest } from './heldRequest';

/**
 * The returned function takes no parameter, so whatever a page passes to it goes no further than
 * this script.
 */
const ask =
  <Answer>(channel: Channel<() => Promise<Answer>>) =>
  (): Promise<Answer> =>
    ipcRenderer.invoke(channel);

/**
 * Forwards exactly one value; further arguments are dropped.
 */
const send =
  <Value, Answer>(channel: Channel<(value: Value) => Promise<Answer>>) =>
  (value: Value): Promise<Answer> =>
    ipcRenderer.invoke(channel, value);

function subscribe<Value>(channel: EventChannel<Value>) {
  return (listener: (value: Value) => void) => {
    // Passes on the value without the event, whose sender would hand the page more than this
    // bridge offers. Each subscription has a handler of its own, so the function it returns
    // removes that one alone, even if the same listener was added twice.
    const handler = (_event: IpcRendererEvent, value: Value) => listener(value);
    ipcRenderer.on(channel, handler);
    return () => {
      ipcRenderer.removeListener(channel, handler);
    };
  };
}

const newBot = createHeldRequest();
// Listens from the moment the script runs, before the page can call onNewBot. A command that comes
// in between is held for the first listener.
ipcRenderer.on(channels.NEW_BOT_CHANNEL, () => newBot.arrive());

const bridge: TovraneBridge = {
  app: {
    info: ask(channels.APP_INFO_CHANNEL),
    setLocale: send(channels.LOCALE_CHANNEL),
    setTheme: send(channels.WINDOW_THEME_CHANNEL),
  },
  update: {
    state: ask(channels.UPDATE_GET_CHANNEL),
    install: ask(channels.UPDATE_INSTALL_CHANNEL),
    onChanged: subscribe(channels.UPDATE_CHANGED_CHANNEL),
  },
  token: {
    get: ask(channels.TOKEN_GET_CHANNEL),
    set: send(channels.TOKEN_SET_CHANNEL),
  },
  menu: { onNewBot: newBot.listen },
  shell: { openExternal: send(channels.OPEN_EXTERNAL_CHANNEL) },
  auth: {
    status: ask(channels.AUTH_STATUS_CHANNEL),
    start: ask(channels.AUTH_START_CHANNEL),
    complete: send(channels.AUTH_COMPLETE_CHANNEL),
    signOut: ask(channels.AUTH_SIGN_OUT_CHANNEL),
    onChanged: subscribe(channels.AUTH_CHANGED_CHANNEL),
  },
  localConnector: {
    // A missing argument becomes an explicit false, so the channel gets a boolean when the page
    // leaves it out.
    detectHarnesses: (refresh = false) => send(channels.DETECT_HARNESSES_CHANNEL)(refresh),
    pickFolder: ask(channels.PICK_FOLDER_CHANNEL),
    list: ask(channels.LIST_CONNECTORS_CHANNEL),
    pair: send(channels.PAIR_CONNECTOR_CHANNEL),
    start: send(channels.START_CONNECTOR_CHANNEL),
    pause: send(channels.PAUSE_CONNECTOR_CHANNEL),
    update: send(channels.UPDATE_CONNECTOR_CHANNEL),
    unpair: send(channels.UNPAIR_CONNECTOR_CHANNEL),
    currentPrompt: ask(channels.CURRENT_PROMPT_CHANNEL),
    respondPrompt: send(channels.RESPOND_PROMPT_CHANNEL),
    onStateChanged: subscribe(channels.LOCAL_CONNECTOR_STATE_CHANNEL),
    onPrompt: subscribe(channels.LOCAL_CONNECTOR_PROMPT_CHANNEL),
  },
};
contextBridge.exposeInMainWorld('tovrane', bridge);

// The page's styles keep clear of the window buttons by these two marks.
declare const document: {
  documentElement: { dataset: Record<string, string> } | null;
  addEventListener(event: 'DOMContentLoaded', listener: () => void): void;
};
/**
 * Kept outside the document because the main process may report full screen before there is a root
 * element to mark. The next markWindow then writes the latest value.
 */
let fullScreen = false;

function markWindow(): void {
  const marks = document.documentElement?.dataset;
  // At the script's start the document may have no root element yet. Nothing is lost by returning,
  // since DOMContentLoaded calls this again.
  if (!marks) return;
  marks['nativeTitlebar'] = process.platform === 'darwin' ? 'mac' : 'standard';
  marks['windowFullscreen'] = String(fullScreen);
}

document.addEventListener('DOMContentLoaded', markWindow);
ipcRenderer.on(channels.WINDOW_FULLSCREEN_CHANNEL, (_event, value: unknown) => {
  // A value that isn't a boolean leaves both the state and the mark as they were.
  if (typeof value !== 'boolean') return;
  fullScreen = value;
  markWindow();
});
