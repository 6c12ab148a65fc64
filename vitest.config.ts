import { defineConfig } from 'vitest/config';

const isLimited = process.argv.some((argument) => argument.startsWith('--maxWorkers'));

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
          // A number given here wins over the command line's.
          maxWorkers: isLimited ? undefined : '50%',
          isolate: false,
          testTimeout: 180_000,
          // A moment's hold-up on a busy machine must not keep good work from landing; a fault fails twice.
          retry: process.env.CI ? 1 : 0,
          hookTimeout: 180_000,
          expect: { poll: { timeout: 60_000 } },
        },
      },
    ],
  },
});
