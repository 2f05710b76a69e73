import { join } from 'node:path';
import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    // What the game tells on its console is worth reading only where a test failed.
    silent: 'passed-only',
    // Compiled modules are kept from run to run, beside the sources: checkouts may share their packages.
    experimental: { fsModuleCache: true, fsModuleCachePath: join(import.meta.dirname, '.cache/modules') },
    projects: [
      {
        test: {
          name: 'unit',
          // Some tests play a whole game; a busy machine takes its time for that.
          testTimeout: 30_000,
          hookTimeout: 60_000,
          include: ['{src,sandbox,tools,content}/**/*.test.ts'],
          setupFiles: ['src/engine/headless.ts'],
          // All of PixiJS in one file: every test file reads it anew, and the thousand small ones take four times as long.
          alias: [
            {
              find: /^pixi\.js(\/\w+)*$/,
              replacement: join(import.meta.dirname, 'node_modules/pixi.js/dist/pixi.mjs'),
            },
          ],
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
