import { mkdirSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import type { Page } from 'playwright-core';

const failures = path.join(import.meta.dirname, 'failures');

/** Keeps what a failed test left behind: its log, and each window as it was. */
export async function keepFailure(
  testName: string,
  log: readonly string[],
  pages: readonly Page[],
): Promise<void> {
  const name = testName.replaceAll(/[^\p{L}\p{N}]+/gu, '-');
  mkdirSync(failures, { recursive: true });
  writeFileSync(path.join(failures, `${name}.log`), log.join('\n'));
  await Promise.all(
    pages.map((page, index) =>
      page
        .screenshot({ path: path.join(failures, `${name}-${index + 1}.png`), timeout: 5000 })
        .catch(() => {}),
    ),
  );
  console.log(`Log and screenshot: journeys/failures/${name}*`);
}
