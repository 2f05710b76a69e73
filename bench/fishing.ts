/**
 * Simulates 300 casts at three fishing levels, with the basic bait and with a better one. Of the first 20 catches at
 * least half should be a new species or a new record, and later at least every tenth.
 *
 * node --import @oxc-node/core/register bench/fishing.ts [SEED]
 */

import { chanceFrom } from '../sandbox/chance';
import { haul } from '../sandbox/fishing/catches';
import { BASIC_BAIT, isRelic } from '../src/modes/fishing/rules';
import type { FishTables } from '../src/modes/fishing/tables';
import { gather } from '../tools/build/gather';

const CASTS = 300;
const FIRST = 20;
const BETTER_BAIT = 5504;
const QUALITIES = [2, 3, 4, 6, 7, 9];

const tables = (await gather()).tables as unknown as FishTables;
const seed = Number(process.argv[2] ?? 1);

function play(level: number, food: number) {
  // Both baits at one level start from the same seed, and levels get different ones: seed 1 with
  // level 10 gives 1010.
  const random = chanceFrom(seed * 1000 + level);
  // Integer keys are listed in ascending order, so `open.at(-1)` below is the open scene with the
  // highest key. At least one scene must be open at this level.
  const open = Object.values(tables.FishSceneConfig ?? {}).filter((row) => row && !row.isActivity && row.cond <= level);
  const fisher = {
    scene: open.at(-1)!.id,
    food,
    pics: {} as Record<number, { multi: number }>,
    catches: { total: 0, plain: 0 },
  };
  const news: boolean[] = [];
  const counts = new Map<number, number>();
  let others = 0;
  for (let cast = 0; cast < CASTS; cast++) {
    const { fish, items } = haul(tables, fisher, 1, 0, random);
    others += items.length;
    for (const { id, multi } of fish) {
      const { type, quality } = tables.FishConfig![id]!;
      // Relics count among the other finds and stay out of `news`, so they neither help nor hurt
      // the result.
      if (isRelic(type)) {
        others++;
        continue;
      }
      const best = fisher.pics[id]?.multi ?? 0;
      // The comparison must come before `pics` is updated. A species without an entry has the best
      // value 0, and equalling a record is not news.
      news.push(multi > best);
      fisher.pics[id] = { multi: Math.max(best, multi) };
      counts.set(quality, (counts.get(quality) ?? 0) + 1);
    }
  }
  const later = news.slice(FIRST);
  // Writes a space for news and an x for the rest, then measures the longest run of x. New, old,
  // old, new becomes " xx " and gives 2. The table shows 3, because the catch that ends the wait
  // is counted too.
  const longest = later
    .map((isNew) => (isNew ? ' ' : 'x'))
    .join('')
    .split(' ')
    .reduce((most, run) => Math.max(most, run.length), 0);
  return {
    level,
    bait: food,
    scene: fisher.scene,
    fish: news.length,
    others,
    species: Object.keys(fisher.pics).length,
    'new in first 20': news.slice(0, FIRST).filter(Boolean).length,
    'new later': `${((100 * later.filter(Boolean).length) / later.length).toFixed(0)} %`,
    'longest wait': longest + 1,
    ...Object.fromEntries(QUALITIES.map((quality) => [`q${quality}`, counts.get(quality) ?? 0])),
  };
}

const rows = [1, 10, 30].flatMap((level) => [play(level, BASIC_BAIT), play(level, BETTER_BAIT)]);
console.table(rows);
/**
 * A longest wait of 10 allows at most nine catches in a row without news. One failing row makes
 * the whole run fail.
 */
const isMet = rows.every((row) => row['new in first 20'] >= FIRST / 2 && row['longest wait'] <= 10);
console.log(isMet ? 'Every catch may be the one.' : 'Too many catches bring nothing new.');
process.exit(isMet ? 0 : 1);
