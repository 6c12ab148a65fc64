// What `import … from 'electron'` finds when the application runs on Node and an
// installed Chromium.
import type * as api from './api';
import { app as application } from './application';
import { HostWindow } from './browserWindow';
import { desktop } from './desktop';
import { nativeTheme as theme } from './nativeTheme';
import { HostNotification } from './notification';
import { passOn } from './protocol';

export { dialog } from './dialog';
export { ipcMain } from './ipcMain';
export { Menu } from './menu';
export { protocol } from './protocol';
export { safeStorage } from './safeStorage';
export { session } from './session';
export { utilityProcess } from './utilityProcess';

export const app: api.App = application;
export const nativeTheme: api.NativeTheme = theme;
export const net: api.Net = {
  // With bypassCustomProtocolHandlers nothing is fetched here: passOn gives the answer, and gets
  // neither the address nor the options. Everything else goes to Node's own fetch.
  fetch: async (input, init) =>
    init?.bypassCustomProtocolHandlers ? passOn() : fetch(input, init),
};
export const shell: api.Shell = { openExternal: (url) => desktop.openExternal(url) };

/**
 * The annotation has the compiler check the host's class against the interface, and shows
 * importers nothing beyond it.
 */
export const BrowserWindow: api.BrowserWindowClass = HostWindow;
/**
 * A type beside the constant of the same name lets importers use BrowserWindow both with new and
 * as a type, as they could with a class.
 */
export type BrowserWindow = api.BrowserWindow;
export const Notification: api.NotificationClass = HostNotification;
export type Notification = api.Notification;
export type Session = api.Session;

// Only the bridge script has these two, and finds them in its page.
export declare const contextBridge: api.ContextBridge;
export declare const ipcRenderer: api.IpcRenderer;

export type {
  IpcMain,
  IpcMainInvokeEvent,
  IpcRendererEvent,
  MenuItemConstructorOptions,
  OpenDialogOptions,
  Protocol,
  SafeStorage,
  WebContents,
} from './api';
