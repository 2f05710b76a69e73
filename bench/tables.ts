// Loading time of the sample data, and the code that reads each table: node --import @oxc-node/core/register
// bench/tables.ts
import '../src/engine/headless';

const { splitTables } = await import('../src/core/config/packed');
const { defineTable } = await import('../src/core/config/tables');
const { gather } = await import('../tools/build/gather');
const { packTables } = await import('../tools/pack');
const { durationOf, judge, reference } = await import('./reference');

const ROUNDS = 30;
// Silences messages written while the data is gathered and read. The size below is printed with
// `console.info`, which still works.
console.log = () => {};

const { tables, languages } = await gather();
const files = [packTables(tables), packTables({ LanguageConfig: languages })];

function fastest(run: () => void): number {
  const times = Array.from({ length: ROUNDS }, () => {
    reference();
    return durationOf(run);
  });
  // Interruptions can only lengthen a run, so the fastest one is the closest to the real cost.
  return Math.min(...times);
}

function open(): Record<string, unknown> {
  const config: Record<string, unknown> = {};
  for (const file of files) for (const [name, body] of splitTables(file)) defineTable(config, name, body);
  return config;
}

const opened = fastest(open);
/**
 * Each run opens the tables again, because a table that has already been read would make the next
 * reading look cheaper. The time therefore includes the opening.
 */
const read = fastest(() => Object.values(open()));
const size = files.reduce((sum, file) => sum + file.length, 0);
console.info(`${Object.keys(open()).length} tables, ${Math.round(size / 1024)} KB packed`);
judge('Opened', opened, 1.7);
judge('Opened and all read', read, 190);
