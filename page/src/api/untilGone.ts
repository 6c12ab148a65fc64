import { toApiFailure } from './apiFailure';

/**
 * Deletes something. Whoever did it first, it is done once nothing is there any more. Without an
 * answer it may be gone, too: that shows when it is deleted again.
 */
export async function untilGone(remove: () => Promise<unknown>, attempts = 2): Promise<void> {
  try {
    await remove();
  } catch (error) {
    const { code } = toApiFailure(error);
    if (code === 'NOT_FOUND') return undefined;
    if (code !== 'NETWORK' || attempts === 1) throw error;
    return untilGone(remove, attempts - 1);
  }
}
