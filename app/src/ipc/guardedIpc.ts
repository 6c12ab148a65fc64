// The one fence between pages and the main process: every request passes here.
import type { ChannelFailure } from '@tovrane/shared/bridge';
import type { IpcMain, IpcMainInvokeEvent } from 'electron';

/** What every registration of channels is given. */
export interface ChannelOptions {
  ipcMain: Pick<IpcMain, 'handle'>;
  isTrustedSender: (event: IpcMainInvokeEvent) => boolean;
}

/** A channel's two fixed answers, the only ones besides its handler's own. */
interface Fallbacks {
  unauthorized: unknown;
  failed: unknown;
}

const FAILURE_RECORDS = {
  unauthorized: { status: 'error', code: 'UNAUTHORIZED' },
  failed: { status: 'error', code: 'IPC_ERROR' },
} as const satisfies Record<string, ChannelFailure>;

export function guardedIpc({ ipcMain, isTrustedSender }: ChannelOptions) {
  return function register(
    channel: string,
    handle: (value: unknown) => unknown,
    fallbacks: Fallbacks = FAILURE_RECORDS,
  ): void {
    ipcMain.handle(channel, async (event, value: unknown) => {
      // Before any await: a frame that navigates meanwhile would lose its address.
      if (!isTrustedSender(event)) return fallbacks.unauthorized;
      try {
        return await handle(value);
      } catch {
        return fallbacks.failed;
      }
    });
  };
}
