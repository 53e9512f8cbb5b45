import { defineConfig } from 'vitest/config';

const folders = '{engine,script,sdk,game,tools,dev}';

export default defineConfig({
  test: {
    projects: [
      { test: { name: 'rules', include: [`${folders}/**/*.test.ts`] } },
      {
        test: {
          name: 'browser',
          include: ['test/**/*.test.ts'],
          fileParallelism: false,
          testTimeout: 120_000,
          hookTimeout: 120_000,
        },
      },
    ],
  },
});
