// What the page's own controls promise beyond those they are built on, tried in their gallery.
import { mkdtempSync, rmSync } from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { findChromium } from '@tovrane/tools/chromium';
import { chromium, type Page } from 'playwright-core';
import { build, preview } from 'vite';
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';

let page: Page;
let address: string;
let end: () => Promise<void>;

beforeAll(async () => {
  const root = path.resolve(import.meta.dirname, '../page');
  const outDir = mkdtempSync(path.join(os.tmpdir(), 'tovrane-kit-'));
  const gallery = 'src/kit/gallery/index.html';
  const config = {
    root,
    configFile: path.join(root, 'vite.config.ts'),
    logLevel: 'error',
  } as const;
  await build({
    ...config,
    build: { outDir, emptyOutDir: true, rolldownOptions: { input: path.join(root, gallery) } },
  });
  const server = await preview({ ...config, build: { outDir }, preview: { port: 0 } });
  address = `${server.resolvedUrls?.local[0]}${gallery}`;
  const browser = await chromium.launch({ executablePath: findChromium() });
  page = await browser.newPage({ reducedMotion: 'reduce' });
  end = async () => {
    await browser.close();
    await server.close();
    rmSync(outDir, { recursive: true, force: true });
  };
});

afterAll(() => end());

beforeEach(async () => {
  await page.goto(address);
});

test('a sheet leaves Escape to what is open inside it', async () => {
  await page.getByRole('button', { name: 'Open the sheet' }).click();
  const sheet = page.getByRole('dialog', { name: 'A sheet' });
  await sheet.getByRole('button', { name: 'Model' }).click();
  await page.getByRole('option', { name: 'Fast' }).waitFor();

  await page.keyboard.press('Escape');
  await page.getByRole('option', { name: 'Fast' }).waitFor({ state: 'detached' });
  expect(await sheet.isVisible()).toBe(true);

  await page.keyboard.press('Escape');
  await sheet.waitFor({ state: 'detached' });
});

test('Escape closes what lies on top, and the focus goes back to where it was opened', async () => {
  const notes = page.getByRole('note');
  const focused = () => page.locator(':focus').textContent();
  const open = (name: string) => page.getByRole('button', { name }).press('Enter');
  await open('First note');
  expect(await focused()).toBe('First note, open');
  await open('Second note');

  // Of two side by side, the one with the focus; and none while somebody writes beside them.
  await page.getByText('First note, open').focus();
  await page.evaluate(() => {
    const init = { key: 'Escape', isComposing: true, bubbles: true, cancelable: true };
    document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', init));
  });
  expect(await notes.count()).toBe(2);
  await page.keyboard.press('Escape');
  expect(await notes.allTextContents()).toEqual(['Second note, open']);
  expect(await focused()).toBe('First note');
  await page.getByRole('textbox', { name: 'Beside the notes' }).press('Escape');
  expect(await notes.count()).toBe(1);

  // A dialog on top has the key, also once the control with the focus has gone away.
  await page.getByRole('button', { name: 'Open the palette' }).click();
  const dialog = page.getByRole('dialog');
  await dialog.waitFor();
  await page.evaluate(() => (document.activeElement as HTMLElement).blur());
  await page.keyboard.press('Escape');
  await dialog.waitFor({ state: 'detached' });
  expect(await notes.count()).toBe(1);
  await page.keyboard.press('Escape');
  expect(await notes.count()).toBe(0);
});

test.each(['mouse', 'keyboard'])('a second press of the %s answers no new question', async (by) => {
  // Whatever a busy computer takes, the question is as old as this clock says.
  await page.clock.install();
  await page.clock.pauseAt(Date.now() + 60_000);
  const button = page.getByRole('button', { name: /^Delete it|^It is gone/ });
  async function pressTwice() {
    // The question's half second begins once it is drawn, and ends once that is drawn, too.
    await expect
      .poll(async () => {
        await page.clock.runFor(500);
        return button.evaluate((element) => getComputedStyle(element).pointerEvents);
      })
      .toBe('auto');
    // Whatever may be pressed: that is the question here.
    if (by === 'mouse') return button.dblclick({ force: true });
    await button.focus();
    await page.keyboard.press('Enter');
    return page.keyboard.press('Space');
  }

  await pressTwice();
  expect(await button.innerText()).toBe('Delete it for good');
  await pressTwice();
  expect(await button.innerText()).toBe('It is gone');
});

test('a segment keeps its choice when that is pressed again', async () => {
  const chosen = page.getByRole('radio', { name: 'Light' });
  await chosen.click();
  expect(await chosen.isChecked()).toBe(true);
});

test('hours stand before minutes, also on a page that runs from right to left', async () => {
  await page.goto(`${address}?dir=rtl`);
  const leftOf = async (part: string) =>
    (await page.locator(`[data-type=${part}]`).boundingBox())!.x;
  expect(await leftOf('hour')).toBeLessThan(await leftOf('minute'));
});

test('a context menu follows the next secondary click, and goes when the page is scrolled', async () => {
  const area = page.getByText('Open the menu here');
  const menu = page.getByRole('menu', { name: 'What can be done' });
  for (const position of [
    { x: 20, y: 20 },
    { x: 90, y: 40 },
  ]) {
    await area.click({ button: 'right', position });
    const [areaBox, menuBox] = [await area.boundingBox(), await menu.boundingBox()];
    expect(menuBox!.x - areaBox!.x).toBeCloseTo(position.x, -1);
  }

  await menu.hover();
  await page.mouse.wheel(0, 10);
  expect(await menu.isVisible()).toBe(true);

  await page.mouse.move(1, 1);
  await page.mouse.wheel(0, 10);
  await menu.waitFor({ state: 'detached' });
});

test('what is typed into a palette stays there, while shortcuts go on to the room', async () => {
  await page.getByRole('button', { name: 'Open the palette' }).click();
  const heard = await page.evaluateHandle(() => {
    const keys = new Set<string>();
    document.addEventListener('keydown', ({ key }) => keys.add(key));
    return keys;
  });
  await page.getByRole('searchbox').pressSequentially('cafe');
  expect(await page.getByRole('menuitem').allInnerTexts()).toEqual(['Café']);
  await page.keyboard.press('Control+k');
  expect(await heard.evaluate((keys) => [...keys])).toEqual(['Control', 'k']);

  await page.keyboard.press('Enter');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
});
