// Simulates ordinary players who do every task with the game's own requests: one plays two half-hours a day, the other five minutes. Prints
// their progress. Fails if a story task takes too long, if a player stays at one level for too long, or if a daily reward is no longer given.
// node --import @oxc-node/core/register bench/month.ts [DAYS] [SEED]
import '../src/engine/headless';
import { records } from '../src/core/config/rows';
import { gather } from '../tools/build/gather';
import { Diary } from './month/Diary';
import { Gamer } from './month/Gamer';
import { visit } from './month/visit';

const [DAYS, SEED] = [Number(process.argv[2] ?? 35), Number(process.argv[3] ?? 1)];
/** Hours of the daily visits, and the duration of each in minutes. */
const HABITS = [
  { hours: [12, 20], minutes: 30 },
  { hours: [20], minutes: 5 },
];
const world = await gather();

/** Returns everything that stops the player. */
async function live({ hours, minutes }: (typeof HABITS)[number]): Promise<string[]> {
  const me = new Gamer(world, SEED);
  const diary = new Diary(me, hours.length * minutes);
  me.watch = diary.note;
  await me.enter();
  visit(me, 2 * minutes, true);
  diary.addRow();
  for (let day = 1; day <= DAYS; day++) {
    for (const hour of hours) {
      me.sleepUntil(day, hour);
      await me.enter();
      visit(me, minutes);
    }
    diary.addRow();
    console.error(`day ${day}: level ${me.player.level}`);
  }

  console.log(`\n${hours.length} × ${minutes} minutes a day`);
  console.table(diary.days);
  console.table(diary.slowest());
  console.log('Items that only pile up, at the end of each week:');
  console.table(diary.piles());
  const locked = records(me.tables.SystemConfig).filter(({ id, conditions }) => conditions && !me.has(id));
  console.log(`Still locked: ${locked.map(({ name }) => me.texts[name]).join(', ')}\n`);
  const failed = [...me.deeds].flatMap(([label, { days, refusal }]) => (days.size ? [] : [`${label} (${refusal})`]));
  console.log(`Never succeeded: ${failed.join(', ')}\n`);
  const faults = diary.faults();
  console.log(faults.join('\n') || 'Nothing stops the player.');
  return faults;
}

const faults: string[] = [];
for (const habit of HABITS) faults.push(...(await live(habit)));
process.exit(faults.length ? 1 : 0);
