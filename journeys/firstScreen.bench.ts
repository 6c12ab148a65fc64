// What a signed-in start asks for until the newest messages can be read, and a moment longer.
import { readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { gzipSync } from 'node:zlib';
import { figure } from '@tovrane/tools/figures';
import { beforeAll } from 'vitest';
import { measuredPage } from './measuredPage';

const { page } = await measuredPage();
const scripts = new Set<string>();
/** When each request was made, and when it was answered. */
let calls: { route: string; asked: number; answered: number }[] = [];

beforeAll(async () => {
  const message = page.locator('[data-transcript-scroll] [data-motion-message]').first();
  await message.waitFor();
  page.on('request', (request) => {
    if (request.resourceType() === 'script') scripts.add(request.url());
  });
  await page.reload();
  await message.waitFor();
  await page.waitForTimeout(3000);
  calls = await page.evaluate(() =>
    performance
      .getEntriesByType('resource')
      .filter(({ name }) => name.startsWith('http'))
      .map((entry) => ({
        route: new URL(entry.name).pathname.replace('/api/v1', ''),
        asked: entry.startTime,
        answered: (entry as PerformanceResourceTiming).responseEnd,
      })),
  );
});

figure('scripts of the first screen, compressed', { goal: 410, unit: 'kB' }, () =>
  Array.from(scripts, (url) => gzipSync(readFileSync(fileURLToPath(url))).length / 1000).reduce(
    (sum, size) => sum + size,
  ),
);

figure('scripts of the first screen', { goal: 36, unit: 'files' }, () => scripts.size);

figure('what has to be answered before the crew is asked for', { goal: 0, unit: 'answers' }, () => {
  const crew = calls.find(({ route }) => route === '/bots')!;
  return calls.filter(({ answered }) => answered < crew.asked).length;
});
