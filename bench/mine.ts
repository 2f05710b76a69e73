/**
 * Simulates many hours of automatic digging. Prints levels, digs, finds and the reasons for stops. "stuck" must always
 * be 0.
 *
 * node --import @oxc-node/core/register bench/mine.ts [HOURS] [SEED]
 */

import { chanceFrom } from '../sandbox/chance';
import { beginLevel, dig, gridOfRecord, leaves, newMine } from '../sandbox/mine/shaft';
import { nextStep } from '../src/modes/mine/automation';
import { BOMB, ENERGY, ROCKET, topOf } from '../src/modes/mine/rules';
import type { MineTables } from '../src/modes/mine/tables';
import { gather } from '../tools/build/gather';

const STEP_MS = 2200;
const MOST_ENERGY = 100;

const tables = (await gather()).tables as unknown as MineTables;
const [hours = 24, seed = 1] = process.argv.slice(2).map(Number);
/**
 * Time in ms for one unit of energy to return. A full refill therefore counts as 100 × 180,000 ms,
 * which is 5 hours.
 */
const ENERGY_MS = 180_000;

/** `isRich`: unlimited energy. Otherwise the player returns when it is full. */
function play(name: string, isRich: boolean, tools: boolean, run: number) {
  // Each run has its own repeatable sequence: seed 1 gives 100 to 108 for the nine rows below, so
  // a row can be played again exactly.
  const random = chanceFrom(seed * 100 + run);
  const settings = { mine_auto_use_item_58: tools, mine_auto_use_item_59: tools };
  const mine = newMine();
  beginLevel(mine, tables, random);
  const stock: Record<number, number> = { [ENERGY]: MOST_ENERGY, [BOMB]: 0, [ROCKET]: 0 };
  const count = (item: number) => stock[item] ?? 0;
  const result = { name, levels: 0, digs: 0, hits: 0, events: 0, waits: 0, stuck: 0, longestMs: 0 };
  // `now` is simulated time. 24 hours are at most 39,273 steps, and fewer when a wait for energy
  // jumps ahead.
  for (let now = 0; now < hours * 3_600_000; now += STEP_MS) {
    if (isRich) stock[ENERGY] = MOST_ENERGY;
    const level = tables.MineLevelConfig[mine.levelId]!;
    const began = performance.now();
    const step = nextStep(
      {
        grid: gridOfRecord(mine, tables),
        player: { meter: mine.playerMeter, col: mine.playerCol },
        meter: mine.meter,
        top: topOf(tables.MineBlockConfig, mine.blocks),
        levelTop: level.topMeter,
        finish: mine.finish,
      },
      count,
      settings,
      tables.MineBaseConfig,
    );
    // This is real time, and it includes building the grid and finding the top, because the
    // arguments of nextStep are evaluated after `began`.
    result.longestMs = Math.max(result.longestMs, Math.round(performance.now() - began));
    if (step.kind === 'leave') {
      // The planner's path is checked by the mine itself. If the two disagree, the whole bench
      // ends instead of counting a level that was not earned.
      if (!leaves(mine, tables, step.path)) throw new Error('the way out is closed');
      beginLevel(mine, tables, random);
      result.levels++;
      if (tools) stock[BOMB] += 4;
      if (tools) stock[ROCKET] += 2;
    } else if (step.kind === 'dig') {
      const { item, cost, events } = dig(
        mine,
        tables,
        { ...step.target, itemId: step.itemId, path: step.path },
        random,
      );
      // dig never sees this stock, it only reports the item and its cost, so the cost is
      // subtracted here. A negative rest means that the planner spent more than `count` had told
      // it.
      stock[item] = count(item) - cost;
      if (stock[item] < 0) throw new Error(`too few of ${item}`);
      result.digs++;
      result.hits += cost;
      result.events += events.length;
    } else if (step.lacksEnergy) {
      now += MOST_ENERGY * ENERGY_MS;
      stock[ENERGY] = MOST_ENERGY;
      result.waits++;
    } else {
      // Without a new level, the same position would be counted again at each remaining step.
      // `levels` stays as it is, since nothing was finished.
      result.stuck++;
      beginLevel(mine, tables, random);
    }
  }
  return result;
}

const rows = [
  ...[0, 1, 2].map((run) => play('endless energy', true, false, run)),
  ...[3, 4].map((run) => play('own energy', false, false, run)),
  ...[5, 6, 7, 8].map((run) => play('own energy, bombs and rockets', false, true, run)),
];
console.table(rows);
if (rows.some(({ stuck }) => stuck)) process.exitCode = 1;
