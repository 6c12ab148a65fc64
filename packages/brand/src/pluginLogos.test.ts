import { readdirSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { expect, test } from 'vitest';
import { pluginLogoBySlug } from './pluginLogos';

test('each picture of a service is found by the slug of its plugin', () => {
  const folder = new URL('../assets/plugins/', import.meta.url);
  const pictures = readdirSync(folder);
  expect(pictures).toHaveLength(34);
  for (const picture of pictures) {
    const logo = pluginLogoBySlug(picture.replace('.svg', ''));
    expect(logo && fileURLToPath(logo)).toBe(fileURLToPath(new URL(picture, folder)));
  }
});
