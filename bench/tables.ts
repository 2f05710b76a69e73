// Loading time of the sample data, and the code that reads each table: node --import @oxc-node/core/register
// bench/tables.ts
import '../src/engine/headless';

const { defineTable, splitTables } = await import('../src/core/config/tables');
const { gather } = await import('../tools/build/gather');
const { packTables } = await import('../tools/pack');

const ROUNDS = 30;
console.log = () => {};

const { tables, languages } = await gather();
const files = [packTables(tables), packTables({ LanguageConfig: languages })];

function median(run: () => void): number {
  const times = Array.from({ length: ROUNDS }, () => {
    const start = performance.now();
    run();
    return performance.now() - start;
  });
  return times.sort((a, b) => a - b)[ROUNDS >> 1];
}

function open(): Record<string, unknown> {
  const config: Record<string, unknown> = {};
  for (const file of files) for (const [name, body] of splitTables(file)) defineTable(config, name, body);
  return config;
}

const opened = median(open);
const read = median(() => Object.values(open()));
const size = files.reduce((sum, file) => sum + file.length, 0);
console.info(`${Object.keys(open()).length} tables, ${Math.round(size / 1024)} KB packed`);
console.info(`opened in ${opened.toFixed(2)} ms (at most 2), opened and all read in ${read.toFixed(1)} ms`);
if (opened > 2) process.exitCode = 1;
