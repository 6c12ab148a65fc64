/// <reference lib="dom" />
// Makes the mascots' pictures from packages/brand/mascots/family.svg. Run it after changing a drawing:
//   npx tsx dev/tools/mascots/convert.ts
// It takes a minute or two.
import { readFileSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { chromium, type Page } from 'playwright-core';
import { findChromium } from '../chromium.mjs';
import { shadeClay, type Lump } from './shadeClay';

const pictureSize = 384;
/** Drawn finer than it is kept, for smooth outlines. */
const modelSize = 2 * pictureSize;

const brand = path.resolve(import.meta.dirname, '../../../packages/brand');

const browser = await chromium.launch({ executablePath: findChromium() });
try {
  const page = await browser.newPage();
  await page.setContent(readFileSync(path.join(brand, 'mascots/family.svg'), 'utf8'));
  await convertFamily(page);
} finally {
  await browser.close();
}

async function convertFamily(page: Page): Promise<void> {
  const shapes = await page
    .locator('svg > svg')
    .evaluateAll((figures) => figures.map((figure) => figure.id));
  for (const shape of shapes) {
    const keep = async (layer: string, pixels: Buffer) =>
      writeFileSync(
        path.join(brand, `src/mascots/${shape}-${layer}.webp`),
        await webp(page, pixels),
      );
    await keep('body', await modelBody(page, `#${shape} > .body`));
    for (const layer of ['face', 'eyes', 'nose']) {
      await keep(layer, await draw(page, `#${shape} > .${layer}`));
    }
  }
}

/** Each part of a body is a lump of clay of its own, which flows into its neighbours. */
async function modelBody(page: Page, body: string): Promise<Buffer> {
  const parts = await page
    .locator(`${body} > *`)
    .evaluateAll((elements) =>
      elements.map(({ dataset: { lift, relief } }) => ({ lift: Number(lift ?? 0), relief })),
    );
  const lumps: Lump[] = [];
  for (const [at, { lift, relief }] of parts.entries()) {
    const drawn = await draw(page, `${body} > :nth-child(${at + 1})`);
    lumps.push({
      coverage: Float32Array.from({ length: modelSize ** 2 }, (_, at) => drawn[4 * at + 3]! / 255),
      lift: (lift * modelSize) / 100,
      relief: relief === undefined ? undefined : Number(relief),
    });
  }

  const pixels = Buffer.alloc(4 * modelSize ** 2);
  for (const [at, shade] of shadeClay(lumps, modelSize).entries()) {
    if (Number.isNaN(shade)) continue;
    pixels.fill(Math.round(255 * Math.min(1, shade)), 4 * at, 4 * at + 3);
    pixels[4 * at + 3] = 255 * Math.max(...lumps.map((lump) => lump.coverage[at]!));
  }
  return pixels;
}

/** The pixels of one element of the family, alone. */
async function draw(page: Page, selector: string): Promise<Buffer> {
  const pixels = await page.evaluate(
    async ({ selector, size }) => {
      const sheet = document.querySelector('svg')!.cloneNode(false) as SVGElement;
      sheet.setAttribute('viewBox', '0 0 100 100');
      for (const part of ['defs', selector]) {
        sheet.append(document.querySelector(part)!.cloneNode(true));
      }
      const image = new Image(size, size);
      image.src = `data:image/svg+xml,${encodeURIComponent(new XMLSerializer().serializeToString(sheet))}`;
      await image.decode();
      const canvas = new OffscreenCanvas(size, size).getContext('2d')!;
      canvas.drawImage(image, 0, 0, size, size);
      let bytes = '';
      for (const byte of canvas.getImageData(0, 0, size, size).data) {
        bytes += String.fromCharCode(byte);
      }
      return btoa(bytes);
    },
    { selector, size: modelSize },
  );
  return Buffer.from(pixels, 'base64');
}

async function webp(page: Page, pixels: Buffer): Promise<Buffer> {
  const url = await page.evaluate(
    async ({ pixels, modelSize, pictureSize }) => {
      const data = Uint8ClampedArray.from(atob(pixels), (byte) => byte.charCodeAt(0));
      const canvas = document.createElement('canvas');
      canvas.width = canvas.height = pictureSize;
      canvas.getContext('2d')!.drawImage(
        await createImageBitmap(new ImageData(data, modelSize, modelSize), {
          resizeWidth: pictureSize,
          resizeQuality: 'high',
        }),
        0,
        0,
      );
      return canvas.toDataURL('image/webp', 0.86);
    },
    { pixels: pixels.toString('base64'), modelSize, pictureSize },
  );
  return withoutColourProfile(Buffer.from(url.split(',')[1]!, 'base64'));
}

/** Chromium adds the same half kilobyte to every picture, a fifth of the small ones. */
function withoutColourProfile(file: Buffer): Buffer {
  const chunks: Buffer[] = [];
  for (let at = 12; at < file.length;) {
    const size = file.readUInt32LE(at + 4);
    const chunk = file.subarray(at, at + 8 + size + (size % 2));
    if (chunk.toString('latin1', 0, 4) !== 'ICCP') chunks.push(chunk);
    at += chunk.length;
  }
  const bare = Buffer.concat([file.subarray(0, 12), ...chunks]);
  bare.writeUInt32LE(bare.length - 8, 4);
  const hasProfile = 0x20;
  bare[20]! &= ~hasProfile;
  return bare;
}
