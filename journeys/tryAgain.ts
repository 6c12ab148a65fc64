import type { BrowserContext, Page } from 'playwright-core';

/** From now on, whoever meets “Try again” on the way to something presses it first, as people do. */
export async function tryAgainWhereItSays(context: BrowserContext): Promise<void> {
  // One that the application refuses to open is gone at once.
  context.on('page', (page) => void follow(page).catch(() => {}));
  await Promise.all(context.pages().map(follow));
}

function follow(page: Page): Promise<void> {
  const again = page.getByRole('button', { name: /^(Try again|Retry)$/ }).first();
  // Without the pointer, which may be over something else. One that was pressed may be gone.
  const press = () => again.dispatchEvent('click', undefined, { timeout: 2000 }).catch(() => {});
  return page.addLocatorHandler(again, press, { noWaitAfter: true });
}
