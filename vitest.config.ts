import { availableParallelism, totalmem } from 'node:os';
import { join } from 'node:path';
import { defineConfig } from 'vitest/config';
import { bundledTests } from './tools/tests/bundle';
import { LongestFirst } from './tools/tests/longestFirst';
import { sharedTests } from './tools/tests/shared';

/** Games in all modes. They run a second time with a server that sends only what it must (`sandbox/core/lean.ts`). */
const playedModes = [
  'sandbox/{arena/arena,climbing/climbing,dungeon/dungeon,fishing/fishing,swordParadise/swordParadise}.test.ts',
  'sandbox/{teamfight/teamfight,topArena/race,topCombat/topCombat}.test.ts',
  'src/battle/fight/road.test.ts',
  'src/growth/{elves/elves,pets/pets}.test.ts',
  'src/guild/guildBattle/guildBattle.test.ts',
  'src/modes/base/miniGames/miniGames.test.ts',
  'src/modes/{doubleTower/playing,heroRoad/road,horseRace/match,investGame/investGame,island/war/war}.test.ts',
  'src/modes/{mine/mine,rebornSim/rebornSim,rivals/defeat,rivals/rivals,survive/survive}.test.ts',
  'src/{leavingModes,lostAnswers}.test.ts',
];

const shared = sharedTests();

/** In a container, the memory is often smaller than that of the machine. Without a limit, Node returns 0 or a huge number. */
const memory = Math.min(process.constrainedMemory() || Number.POSITIVE_INFINITY, totalmem());

/** Returns how many workers may run at once, if each needs this many cores and GB of memory. */
const workersFor = (cores: number, gigabytes: number): number =>
  Math.max(1, Math.min(Math.round(availableParallelism() / cores), Math.floor(memory / (gigabytes * 1e9))));

/** Most functions run only a few times, so the compiler optimizes them later than usual. Only Node 20 has this option. */
const lateCompiler = process.version.startsWith('v20.') ? ['--interrupt-budget=500000'] : [];

/** Time limits in ms that only find hanging tests, also on a slow and busy machine. Single tests need none of their own. */
const limits = { testTimeout: 900_000, hookTimeout: 900_000 };

const unit = {
  plugins: [bundledTests],
  test: {
    name: 'unit',
    // Tests create many short-lived objects. With more space for them, the garbage collector takes half the time.
    execArgv: ['--max-semi-space-size=64', ...lateCompiler],
    runner: 'tools/tests/withEarlier.ts',
    server: { deps: { external: [/\/\.cache\/tests\//] } },
    ...limits,
    // The main process has little to do, so it needs no core of its own.
    maxWorkers: workersFor(1, 1.25),
    include: ['{src,sandbox,tools,content}/**/*.test.ts'],
    setupFiles: [
      'tools/tests/moment.ts',
      'src/engine/headless.ts',
      'tools/tests/traces.ts',
      'tools/tests/quiet.ts',
      'tools/tests/patient.ts',
    ],
    // Bundles PixiJS into one file. Every test file loads it again, and a thousand small files take four times
    // as long.
    alias: [
      {
        find: /^pixi\.js(\/\w+)*$/,
        replacement: join(import.meta.dirname, 'node_modules/pixi.js/dist/pixi.mjs'),
      },
    ],
  },
};

export default defineConfig({
  test: {
    // Shows the console output only for failed tests.
    silent: 'passed-only',
    sequence: { sequencer: LongestFirst },
    projects: [
      { ...unit, test: { ...unit.test, exclude: shared } },
      {
        ...unit,
        test: {
          ...unit.test,
          name: 'shared',
          include: shared,
          isolate: false,
          setupFiles: [...unit.test.setupFiles, 'tools/tests/tidy.ts'],
        },
      },
      { ...unit, test: { ...unit.test, name: 'lean', include: playedModes, env: { LEAN: '1' } } },
      // Only `bench/month.ts` runs it.
      { ...unit, test: { ...unit.test, name: 'bench', include: ['bench/**/*.test.ts'] } },
      {
        test: {
          name: 'journeys',
          include: ['e2e/**/*.test.ts'],
          runner: 'tools/tests/withEarlier.ts',
          ...limits,
          globalSetup: 'e2e/released.ts',
          expect: { poll: { timeout: 300_000, interval: 100 } },
          // A browser without a graphics card needs more than one core.
          maxWorkers: workersFor(2.5, 2.5),
        },
      },
    ],
  },
});
