import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    projects: [
      {
        test: {
          name: 'unit',
          sequence: { groupOrder: 0 },
          include: ['{app,connector,dev,locales,packages,page}/**/*.test.{ts,tsx}'],
          // Some talk to a real server or run real processes, which a busy computer makes wait.
          testTimeout: 30_000,
        },
      },
      {
        test: {
          name: 'journeys',
          include: ['journeys/**/*.test.ts'],
          globalSetup: 'journeys/buildOnce.ts',
          // Each starts a browser: they come after the rest, and not all at once.
          sequence: { groupOrder: 1 },
          maxWorkers: '50%',
          isolate: false,
          testTimeout: 180_000,
          hookTimeout: 60_000,
          expect: { poll: { timeout: 15_000 } },
        },
      },
    ],
  },
});
