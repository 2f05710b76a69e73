/**
 * Plays many lives of the rebirth simulation with simple strategies. Prints how they end, how much they differ, and
 * after how many lives a chapter is won.
 *
 * node --import @oxc-node/core/register bench/reborn.ts [PLAYERS] [CHAPTER]
 */
import { tables as content } from '../content/rebornSim/tables';
import { chanceFrom } from '../sandbox/chance';
import { playLife } from '../sandbox/rebornSim/player';
import type { LifeRecord } from '../src/modes/rebornSim/messages';
import type { SomeTables } from '../src/modes/rebornSim/rules';

const [players = 2000, chapter = 1] = process.argv.slice(2).map(Number);
const tables = content as unknown as SomeTables;
/**
 * The fixed seed makes runs with the same arguments comparable.
 */
const random = chanceFrom(7);
/**
 * Indexed by the number of the winning life, starting at 1. Lives without a victory stay holes,
 * which `reduce` and `map` skip.
 */
const wins: number[] = [];
const causes: Record<string, number> = {};
const stages: Record<number, number> = {};
const roads = new Set<string>();
let [lives, steps, score] = [0, 0, 0];
for (let i = 0; i < players; i++) {
  // Both lists belong to one player and go into each of his lives; `past` grows by one record per
  // life.
  const memory: number[] = [];
  const past: LifeRecord[] = [];
  // A player gets at most 12 lives and stops at the first victory.
  for (let lost = 0; lost < 12; lost++) {
    const life = playLife(tables, { chapter, lost, memory, past }, random);
    past.push(life.data);
    lives++;
    steps += life.data.eventList.length;
    score += life.score;
    // Lives with the same events in the same order give the same text and count once.
    roads.add(life.data.eventList.map(({ eventId }) => eventId).join());
    causes[life.data.currentEvent] = (causes[life.data.currentEvent] ?? 0) + 1;
    stages[life.data.stage] = (stages[life.data.stage] ?? 0) + 1;
    if (!life.isWon) continue;
    wins[lost + 1] = (wins[lost + 1] ?? 0) + 1;
    break;
  }
}
const share = (count: number, of: number): string => `${((100 * count) / of).toFixed(1)} %`;
const won = wins.reduce((sum, count = 0) => sum + count, 0);
/**
 * Weighted by victories: 3 with life 2 and 1 with life 4 give (6 + 4) / 4 = 2.5. Players who never
 * win are left out.
 */
const mean = wins.reduce((sum, count = 0, life) => sum + count * life, 0) / won;
console.log(
  `chapter ${chapter}: first victory with life ${mean.toFixed(2)} on average, ${share(won, players)} win within 12`,
);
console.table(wins.map((count) => share(count, players)));
console.log(
  `${(steps / lives).toFixed(1)} events a life, score ${Math.round(score / lives)}, ${share(roads.size, lives)} differ`,
);
// Shares of all lives, not of players.
console.table(
  Object.fromEntries(Object.entries(stages).map(([id, count]) => [`ended in realm ${id}`, share(count, lives)])),
);
/**
 * The order survives in the object below because its keys start with words; bare numeric ids would
 * be listed by number.
 */
const last = Object.entries(causes).toSorted((a, b) => b[1] - a[1]);
console.table(Object.fromEntries(last.map(([id, count]) => [`by event ${id}`, share(count, lives)])));
