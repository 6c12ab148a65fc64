import type { CDPSession, Page } from 'playwright-core';

/** A page's zone belongs to whoever has set it first. */
const sessions = new WeakMap<Page, CDPSession>();

/**
 * Takes the person and their computer to another time zone, and at another time: forward from the
 * second journey on. The first one opens the page anew, so that its timers follow.
 */
export async function travelTo(page: Page, timezoneId: string, time: string): Promise<void> {
  const session = sessions.get(page) ?? (await page.context().newCDPSession(page));
  await session.send('Emulation.setTimezoneOverride', { timezoneId });
  if (sessions.has(page)) {
    const now = await page.evaluate(() => Date.now());
    await page.clock.fastForward(new Date(time).getTime() - now);
    return;
  }
  sessions.set(page, session);
  await page.clock.install({ time });
  await page.reload();
}
