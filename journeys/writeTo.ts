import type { Page } from 'playwright-core';

/** Opens a bot's conversation and sends a message. */
export async function writeTo(page: Page, name: string, text: string): Promise<void> {
  await page.getByText(name, { exact: true }).first().click();
  await page.getByRole('textbox', { name: `Message ${name}` }).fill(text);
  await page.keyboard.press('Enter');
}
