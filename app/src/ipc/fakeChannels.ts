// For tests: a registry of channels that a page's request can be put to.
import type { ChannelOptions } from './guardedIpc';

export function createFakeChannels() {
  // Registering a channel again replaces its earlier handler. A channel that has none answers
  // undefined instead of throwing.
  const handlers = new Map<string, (event: unknown, ...values: unknown[]) => unknown>();
  let trusted = true;
  const options: ChannelOptions = {
    ipcMain: {
      handle: (channel, handler) =>
        void handlers.set(channel, handler as (event: unknown, ...values: unknown[]) => unknown),
    },
    isTrustedSender: () => trusted,
  };
  return {
    options,
    request: async (channel: string, ...values: unknown[]) =>
      handlers.get(channel)?.({}, ...values),
    requestUntrusted(channel: string, ...values: unknown[]) {
      // The guard asks about trust before its first await, so the flag has to be false only during
      // this call and is true again before the returned promise settles.
      trusted = false;
      const answer = handlers.get(channel)?.({}, ...values);
      trusted = true;
      return answer;
    },
  };
}
