import { defineConfig } from 'vitest/config';

const folders = '{engine,script,sdk,game,tools,dev}';

// Tests expect the game as delivered, also where a publisher has settings in `.env.local` and a channel of his own.
process.env.VITE_SDK_SETTINGS = '';
process.env.VITE_SDK_DEMO = '1';

export default defineConfig({
  test: {
    // The game logs much; that is of use only where a test has failed.
    silent: 'passed-only',
    projects: [
      // Far more than any of them takes, so that they pass on a busy machine too.
      {
        test: {
          name: 'rules',
          include: [`${folders}/**/*.test.ts`],
          testTimeout: 30_000,
          hookTimeout: 30_000,
        },
      },
      {
        test: {
          name: 'browser',
          include: ['test/**/*.test.ts'],
          globalSetup: 'dev/tables/beforeTests.ts',
          fileParallelism: false,
          testTimeout: 120_000,
          hookTimeout: 120_000,
        },
      },
    ],
  },
});
