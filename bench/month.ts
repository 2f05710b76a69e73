// Simulates an ordinary player who does every task with the game's own requests, two half-hours a day. Prints his progress. Fails if a
// story task takes more than 36 hours, if he stays at one level for too long, or if a daily reward is no longer given.
// node --import @oxc-node/core/register bench/month.ts [DAYS] [SEED]
import '../src/engine/headless';
import { records } from '../src/core/config/rows';
import { gather } from '../tools/build/gather';
import { Diary } from './month/Diary';
import { Gamer } from './month/Gamer';
import { visit } from './month/visit';

const [DAYS, SEED] = [Number(process.argv[2] ?? 35), Number(process.argv[3] ?? 1)];
/** Hours of the daily visits. */
const VISITS = [12, 20];

const me = new Gamer(await gather(), SEED);
const diary = new Diary(me);
me.watch = diary.note;
await me.enter();
visit(me, true);
diary.addRow();
for (let day = 1; day <= DAYS; day++) {
  for (const hour of VISITS) {
    me.sleepUntil(day, hour);
    await me.enter();
    visit(me, false);
  }
  diary.addRow();
  console.error(`day ${day}: level ${me.player.level}`);
}

console.table(diary.days);
console.table(diary.slowest());
console.log('Items that only pile up, at the end of each week:');
console.table(diary.piles());
const locked = records(me.tables.SystemConfig).filter(({ id, conditions }) => conditions && !me.has(id));
console.log(`Still locked: ${locked.map(({ name }) => me.texts[name]).join(', ')}\n`);
const impossible = [...me.deeds].flatMap(([label, { days, refusal }]) => (days.size ? [] : [`${label} (${refusal})`]));
console.log(`Never succeeded: ${impossible.join(', ')}\n`);
const faults = diary.faults();
console.log(faults.join('\n') || 'Nothing stops the player.');
process.exit(faults.length ? 1 : 0);
