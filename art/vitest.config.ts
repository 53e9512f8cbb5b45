import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    include: ['**/*.test.ts'],
    silent: 'passed-only',
    // Far more than any of them takes, so that they pass on a busy machine too.
    testTimeout: 120_000,
  },
});
