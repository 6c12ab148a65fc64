/// <reference lib="dom" />
// Makes the mascots' pictures from packages/brand/mascots/family.svg. Run it after changing a drawing:
//   npx tsx dev/tools/mascots/convert.ts
// It needs an installed Chromium (CHROMIUM_PATH, else /usr/bin/chromium).
import { readFileSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { chromium, type Page } from 'playwright-core';
import { shadeClay, type Lump } from './shadeClay';

const pictureSize = 384;
/** Clay is modelled finer than it is shown, for a smooth outline. */
const modelSize = 2 * pictureSize;

const brand = path.resolve(import.meta.dirname, '../../../packages/brand');
const family = readFileSync(path.join(brand, 'mascots/family.svg'), 'utf8');

const browser = await chromium.launch({
  executablePath: process.env['CHROMIUM_PATH'] ?? '/usr/bin/chromium',
});
try {
  const page = await browser.newPage();
  await page.setContent(family);
  await convertFamily(page);
} finally {
  await browser.close();
}

async function convertFamily(page: Page): Promise<void> {
  const shapes = await page.evaluate(() =>
    [...document.querySelectorAll('svg > svg')].map((figure) => figure.id),
  );
  let features = '';
  for (const shape of shapes) {
    const body = await bodyPicture(page, shape);
    const face = await picture(page, await drawing(page, `#${shape} > .face`));
    writeFileSync(path.join(brand, `src/mascots/${shape}-body.webp`), fileOf(body));
    writeFileSync(path.join(brand, `src/mascots/${shape}-face.webp`), fileOf(face));
    const eyes = await picture(page, await drawing(page, `#${shape} > .eyes`));
    const nose = await picture(page, await drawing(page, `#${shape} > .nose`));
    features += `  ${shape}: {\n    eyes: '${eyes}',\n    nose: '${nose}',\n  },\n`;
  }
  writeFileSync(
    path.join(brand, 'src/mascotFeaturePictures.ts'),
    `// Made by dev/tools/mascots/convert.ts.\n/* oxfmt-ignore */\nexport const MASCOT_FEATURE_PICTURES = {\n${features}} as const;\n`,
  );
}

/** Each part of a body is a lump of clay of its own, which flows into its neighbours. */
async function bodyPicture(page: Page, shape: string): Promise<string> {
  const lifts = await page.evaluate(
    (parts) =>
      [...document.querySelectorAll<SVGElement>(parts)].map((part) => Number(part.dataset['lift'])),
    `#${shape} > .body > *`,
  );
  const lumps: Lump[] = [];
  for (const [at, lift] of lifts.entries()) {
    const part = await drawing(page, `#${shape} > .body > :nth-child(${at + 1})`);
    lumps.push({
      coverage: await coverageOf(page, part),
      lift: ((lift || 0) * modelSize) / 100,
    });
  }
  return clayPicture(page, lumps);
}

async function clayPicture(page: Page, lumps: readonly Lump[]): Promise<string> {
  const pixels = Buffer.alloc(4 * modelSize ** 2);
  for (const [at, shade] of shadeClay(lumps, modelSize).entries()) {
    if (Number.isNaN(shade)) continue;
    pixels.fill(Math.round(255 * Math.min(1, shade)), 4 * at, 4 * at + 3);
    pixels[4 * at + 3] = 255 * Math.max(...lumps.map((lump) => lump.coverage[at] ?? 0));
  }
  return page.evaluate(
    async ({ pixels, modelSize, pictureSize }) => {
      const data = Uint8ClampedArray.from(atob(pixels), (byte) => byte.charCodeAt(0));
      const model = await createImageBitmap(new ImageData(data, modelSize, modelSize), {
        resizeWidth: pictureSize,
        resizeQuality: 'high',
      });
      const canvas = document.createElement('canvas');
      canvas.width = canvas.height = pictureSize;
      canvas.getContext('2d')!.drawImage(model, 0, 0);
      return canvas.toDataURL('image/webp', 0.86);
    },
    { pixels: pixels.toString('base64'), modelSize, pictureSize },
  );
}

/** One element of the family alone, as an address that an image can load. */
function drawing(page: Page, selector: string): Promise<string> {
  return page.evaluate((selector) => {
    const part = document.querySelector(selector)!;
    const sheet = document.querySelector('svg')!.cloneNode(false) as SVGElement;
    sheet.setAttribute('viewBox', '0 0 100 100');
    sheet.append(document.querySelector('defs')!.cloneNode(true), part.cloneNode(true));
    return `data:image/svg+xml,${encodeURIComponent(new XMLSerializer().serializeToString(sheet))}`;
  }, selector);
}

async function coverageOf(page: Page, drawing: string): Promise<Float32Array> {
  const coverage = await page.evaluate(
    async ({ drawing, size }) => {
      const image = new Image(size, size);
      image.src = drawing;
      await image.decode();
      const canvas = new OffscreenCanvas(size, size).getContext('2d')!;
      canvas.drawImage(image, 0, 0, size, size);
      const { data } = canvas.getImageData(0, 0, size, size);
      let text = '';
      for (let at = 3; at < data.length; at += 4) text += String.fromCharCode(data[at]!);
      return btoa(text);
    },
    { drawing, size: modelSize },
  );
  return Float32Array.from(Buffer.from(coverage, 'base64'), (value) => value / 255);
}

function picture(page: Page, drawing: string): Promise<string> {
  return page.evaluate(
    async ({ drawing, size }) => {
      const image = new Image(size, size);
      image.src = drawing;
      await image.decode();
      const canvas = document.createElement('canvas');
      canvas.width = canvas.height = size;
      canvas.getContext('2d')!.drawImage(image, 0, 0, size, size);
      return canvas.toDataURL('image/webp', 0.86);
    },
    { drawing, size: pictureSize },
  );
}

function fileOf(dataUrl: string): Buffer {
  return Buffer.from(dataUrl.split(',')[1]!, 'base64');
}
