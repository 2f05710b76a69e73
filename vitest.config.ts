import { join } from 'node:path';
import { defineConfig } from 'vitest/config';
import { bundledTests } from './tools/tests/bundle';
import { LongestFirst } from './tools/tests/longestFirst';

export default defineConfig({
  test: {
    // Shows the console output only for failed tests.
    silent: 'passed-only',
    sequence: { sequencer: LongestFirst },
    projects: [
      {
        plugins: [bundledTests],
        test: {
          name: 'unit',
          // Tests create many short-lived objects. With more space for them, the garbage collector takes half the time.
          execArgv: ['--max-semi-space-size=64'],
          server: { deps: { external: [/\/\.cache\/tests\//] } },
          // Some tests play a whole game, which takes long on a busy machine.
          testTimeout: 120_000,
          hookTimeout: 120_000,
          include: ['{src,sandbox,tools,content}/**/*.test.ts'],
          setupFiles: ['src/engine/headless.ts', 'tools/tests/traces.ts', 'tools/tests/quiet.ts'],
          // Bundles PixiJS into one file. Every test file loads it again, and a thousand small files take four times
          // as long.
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
          testTimeout: 180_000,
          hookTimeout: 180_000,
          globalSetup: 'e2e/released.ts',
          // A browser without a graphics card needs more than one core.
          maxWorkers: '40%',
        },
      },
    ],
  },
});
