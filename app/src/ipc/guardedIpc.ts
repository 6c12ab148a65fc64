// The one fence between pages and the main process: every request passes here.
import type { ChannelFailure } from '@tovrane/shared/bridge';
import type { IpcMain, IpcMainInvokeEvent } from 'electron';
import type { Channel } from './channels';

/** What every registration of channels is given. */
export interface ChannelOptions {
  ipcMain: Pick<IpcMain, 'handle'>;
  isTrustedSender: (event: IpcMainInvokeEvent) => boolean;
}

/** A channel's two fixed answers, the only ones besides its handler's own. */
interface Fallbacks<Answer> {
  unauthorized: Answer;
  failed: Answer;
}

const FAILURE_RECORDS = {
  unauthorized: { status: 'error', code: 'UNAUTHORIZED' },
  failed: { status: 'error', code: 'IPC_ERROR' },
} as const satisfies Record<string, ChannelFailure>;

export function guardedIpc({ ipcMain, isTrustedSender }: ChannelOptions) {
  return function register<Answer>(
    channel: Channel<(value: never) => Promise<Answer>>,
    handle: (value: unknown) => NoInfer<Answer | Promise<Answer>>,
    // Left out only where the method's callers know the usual failures.
    ...given: ChannelFailure extends Answer ? [Fallbacks<Answer>?] : [Fallbacks<Answer>]
  ): void {
    const fallbacks = given[0] ?? FAILURE_RECORDS;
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
