import type { Locator } from 'playwright-core';

/**
 * Drags something until it has `arrived`. Whoever drives the browser misses the beginning of a drag
 * when the page moves under the pointer just then.
 */
export async function drag(what: Locator, to: Locator, arrived: Locator): Promise<void> {
  let isThere = false;
  while (!isThere) {
    await what.dragTo(to);
    isThere = await arrived.waitFor({ timeout: 5000 }).then(
      () => true,
      () => false,
    );
  }
}
