// Removes rows of each table, as an update of the game may do, and reports what fails then for players with long lives:
// node --import @oxc-node/core/register bench/removedRows.ts [TABLE]
import { cpSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { Server } from '../sandbox/core/Server';
import { features } from '../sandbox/features';
import { TestPlayer } from '../sandbox/testing/TestPlayer';
import { gather } from '../tools/build/gather';
import { liveLong } from './server/longLife';

const ROUNDS = 40;
const [SECOND, HOUR] = [1000, 3_600_000];
/** Passed time after the update at which the server ticks. */
const TICKS = [0, SECOND, 2 * SECOND, HOUR, HOUR + SECOND, 24 * HOUR, 24 * HOUR + SECOND, 8 * 24 * HOUR];
const only = process.argv[2];

const { tables } = await gather();
const folder = mkdtempSync(join(tmpdir(), 'rows-'));
/**
 * The real functions are kept before muting: results still go out through `log`, and `error` is
 * put back at the end. The muting hides what the long lives print while they are prepared.
 */
const { log, error } = console;
console.log = console.error = () => {};
const { server, round } = await liveLong(join(folder, 'before'), tables);
for (let i = 0; i < ROUNDS; i++) round((_, send) => send());
/**
 * Every later server starts its clock at this moment, so the first tick after the update follows
 * the saved state without a gap.
 */
const start = server.now();
server.close();

/** Tables with ids. Settings have names instead, and always exist. */
const isList = (table: object): boolean =>
  Object.keys(table).length > 1 && Object.keys(table).every((id) => Number(id) >= 0);
let failed = 0;
/**
 * A table named on the command line is taken without the check for ids.
 */
const names = Object.keys(tables).filter((name) => (only ? name === only : isList((tables as never)[name])));
for (const name of names)
  for (const half of [0, 1]) {
    const dataDir = join(folder, 'after');
    cpSync(join(folder, 'before'), dataDir, { recursive: true });
    // Positions count from 0, not from the ids. With ids 1 to 4, half 0 keeps 1 and 3, and the
    // report calls the removed ids 2 and 4 the odd rows.
    const left = Object.entries((tables as Record<string, object>)[name]).filter((_, i) => i % 2 === half);
    const faults = new Set<string>();
    // Whatever is reported as an error during this run lands in the set, so a fault that repeats
    // for several players or ticks is printed once. The first stack line inside the sandbox tells
    // where it arose.
    console.error = (...words) => {
      const [fault] = words.filter((word) => word instanceof Error);
      const at = fault?.stack?.split('\n').find((line: string) => line.includes('sandbox/')) ?? '';
      faults.add(`${fault ?? words.join(' ')} ${at.trim().replace(/.*sandbox/, 'sandbox')}`);
    };
    let now = start;
    try {
      const after = new Server({
        features,
        tables: { ...tables, [name]: Object.fromEntries(left) },
        dataDir,
        now: () => now,
      });
      // The names match those that `liveLong` has used, so these logins meet the saved long lives.
      for (const i of [0, 1, 2, 3]) await TestPlayer.enter(after, `rich${i}`);
      for (const passed of TICKS) {
        now = start + passed;
        after.game.tick();
      }
      after.close();
    } catch (error) {
      // An exception that ends the run goes through the collector above and counts like a logged
      // one.
      console.error(error);
    }
    // The next half needs a fresh copy, without the files that this run has changed.
    rmSync(dataDir, { recursive: true });
    if (!faults.size) continue;
    failed++;
    log(`${name} without ${half ? 'even' : 'odd'} rows:`);
    for (const fault of faults) log(`  ${fault}`);
  }
console.error = error;
log(`${names.length} tables, ${failed} with failures`);
rmSync(folder, { recursive: true });
process.exit(failed ? 1 : 0);
