import { expect, test } from 'vitest';
import { PLUGIN_LOGOS } from './pluginLogos';

test('each picture of a service is found by the slug of its plugin', () => {
  const pictures = Object.keys(import.meta.glob('../assets/plugins/*.svg'));
  const slugs = pictures.map((path) => /([^/]+)\.svg$/.exec(path)?.[1]);
  expect([...PLUGIN_LOGOS.keys()]).toEqual(slugs);
});
