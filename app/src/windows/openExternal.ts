// Addresses that may leave the app for the system browser.
import type { OpenExternalAnswer } from '@tovrane/shared/bridge';
import { OPEN_EXTERNAL_CHANNEL } from '../ipc/channels';
import { guardedIpc, type ChannelOptions } from '../ipc/guardedIpc';

/**
 * The address to open, or null. Always the parser's own text: the system must
 * open what was checked, not what the given text could also be read as.
 */
export function openableUrl(value: unknown): string | null {
  if (typeof value !== 'string' || !URL.canParse(value)) return null;
  const url = new URL(value);
  return url.protocol === 'https:' && !url.username && !url.password ? url.href : null;
}

interface OpenExternalOptions extends ChannelOptions {
  open: (url: string) => Promise<void>;
}

export function registerOpenExternalIpc({ open, ...channels }: OpenExternalOptions): void {
  // One answer for both, so that a page can't tell a refused sender from a failed launch.
  const failed: OpenExternalAnswer = { status: 'failed' };
  const handle = async (value: unknown): Promise<OpenExternalAnswer> => {
    const url = openableUrl(value);
    if (!url) return { status: 'refused' };
    await open(url);
    return { status: 'opened' };
  };
  guardedIpc(channels)(OPEN_EXTERNAL_CHANNEL, handle, { unauthorized: failed, failed });
}
