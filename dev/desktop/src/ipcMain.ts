/*
 * Keeps one handler for each channel and answers a page's invoke calls with it. An error in a
 * call, such as an unknown channel or a handler that throws, goes back as a failure under the
 * call's own id.
 */
import type { IpcMain, IpcMainInvokeEvent } from './api';
import type { FromPage, ToPage } from './page/messages';
import { pack, unpack } from './wire';

type Call = FromPage & { type: 'invoke' };

const handlers = new Map<string, Parameters<IpcMain['handle']>[1]>();

export const ipcMain: IpcMain = {
  handle(channel, listener) {
    if (handlers.has(channel)) throw new Error(`A handler for '${channel}' is registered already.`);
    handlers.set(channel, listener);
  },
};

export async function answerCall(event: IpcMainInvokeEvent, call: Call): Promise<ToPage> {
  const { id, channel, values } = call;
  try {
    const handler = handlers.get(channel);
    if (!handler) throw new Error(`No handler registered for '${channel}'`);
    // Awaited inside the try, so that a handler's rejected promise becomes a failure too.
    return { type: 'answer', id, value: pack(await handler(event, ...values.map(unpack))) };
  } catch (error) {
    return { type: 'failure', id, message: `Error invoking remote method '${channel}': ${error}` };
  }
}
