import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    projects: [
      {
        test: {
          name: 'unit',
          // Some tests play a whole game; a busy machine takes its time for that.
          testTimeout: 30_000,
          hookTimeout: 60_000,
          include: ['{src,sandbox,tools,content}/**/*.test.ts'],
          setupFiles: ['src/engine/headless.ts'],
        },
      },
      {
        test: {
          name: 'journeys',
          include: ['e2e/**/*.test.ts'],
          testTimeout: 120_000,
          hookTimeout: 120_000,
          fileParallelism: false,
        },
      },
    ],
  },
});
