import path from 'node:path';
import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    root: path.resolve(import.meta.dirname, '../..'),
    include: ['{app,connector,dev,journeys,packages,page}/**/*.bench.ts'],
    // One after another: each would be in the others' way.
    fileParallelism: false,
    reporters: ['./dev/tools/figureReporter.ts'],
    testTimeout: 600_000,
    hookTimeout: 60_000,
  },
});
