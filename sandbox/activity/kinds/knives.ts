/*
 * Lets the player throw knives at targets for level rewards, with each throw also a chance at a
 * prize pool that bots play for too. The pool lives in the world and is brought up to date only on
 * demand: `poolNow` replays the bots' throws before the player's own try or a look at the pool. In
 * the player's progress, `score` is the number of levels passed, `recordList` the targets hit,
 * `extra.taken` the rewards already found on this level, and `records` the knives found today per
 * source.
 */
import type { Winner } from '../../../src/activity/knives/messages';
import { type EventRow, Find, KNIFE, KNIVES, Step } from '../../../src/activity/knives/rows';
import { after, levelAt, levelsOf, poolOdds, standing } from '../../../src/activity/knives/rules';
import { Item } from '../../../src/core/ids';
import type { RequestName } from '../../../src/net/protocol/messages';
import { peopleOf } from '../../bots/people';
import { Refusal } from '../../core/Feature';
import { give, take } from '../../items/counts';
import { nameOf } from '../../player';
import { findsIn } from '../finds';
import type { Kind, Run } from '../Kind';
import { tell } from '../runs';

/** Average time in ms between two throws by bots. */
const OTHERS_THROW = 120_000;
const MOST_NAMED = 20;

/** Shared prize pool of one run of the event. */
interface Pool {
  /**
   * Start of the run the pool belongs to; a different start makes `poolNow` create a new pool.
   */
  start: number;
  /** Time up to which the throws of bots are included. */
  at: number;
  sum: number;
  winners: Winner[];
}

declare module '../../core/records' {
  interface World {
    /** By activity id. */
    knifePools?: Record<number, Pool>;
  }
}

const rowOf = ({ context, row }: Run): EventRow => context.row('Activity27Config', row.id)!;

/** One chance to win the pool, which then grows. Returns the amount won. */
function tryPool(run: Run, pool: Pool, name: string): number {
  const { first, count: most, diamondAward } = rowOf(run);
  const [chance, all] = poolOdds(pool.sum, most);
  // A win pays the whole pool. With `first` 100 and `diamondAward` 5, a pool of 300 pays 300 and
  // goes on at 105.
  const won = run.context.random() * all < chance ? pool.sum : 0;
  if (won) {
    pool.winners = [{ name, count: won }, ...pool.winners].slice(0, MOST_NAMED);
    pool.sum = first;
  }
  pool.sum = Math.min(most, pool.sum + diamondAward);
  return won;
}

function poolNow(run: Run): Pool {
  const { context, row, turn } = run;
  const { server, world, now, random } = context;
  world.knifePools ??= {};
  if (world.knifePools[row.id]?.start !== turn.start)
    world.knifePools[row.id] = { start: turn.start, at: turn.start, sum: rowOf(run).first, winners: [] };
  const pool = world.knifePools[row.id];
  const people = peopleOf(server, world);
  // Five minutes after `at` there are two throws, and `at` moves by four minutes; the remaining
  // minute counts towards the next call. No bot throws after the end of the run.
  for (const until = Math.min(now, turn.end); pool.at + OTHERS_THROW <= until; pool.at += OTHERS_THROW)
    tryPool(run, pool, people[Math.floor(random() * people.length)].name);
  return pool;
}

function tellPool(run: Run, { sum, winners }: Pool): void {
  run.context.push('knifeInfo', { id: run.row.id, pool: sum, winners });
}

/** Finds knives elsewhere, as many as a day has. */
function find(run: Run, where: Find, tries = 1): number {
  const { progress } = run;
  const { weight = 0, maxNum = 0 } = rowOf(run).extraRewards[where] ?? {};
  const before = progress.records[where] ?? 0;
  const lucky = findsIn(run, tries, [{ id: KNIFE, rate: weight }])[0]?.count ?? 0;
  // With a daily maximum of 5 and 4 already found, 3 lucky tries give 1 knife.
  const found = Math.min(lucky, maxNum - before);
  if (found > 0) progress.records[where] = before + found;
  return Math.max(0, found);
}

/** Requests, besides opening boxes, that can give a knife. */
const deeds: { [name in RequestName]?: Find } = { startFight: Find.Fights, summonBoss: Find.Bosses };

/** The player throws knives at targets. A robber hides behind one target of each level. */
export const knives: Kind = {
  type: KNIVES,
  start: () => ({ extra: { taken: [] } }),
  checkOffer({ context, turn }, shopId) {
    if (shopId === KNIFE && context.now >= turn.end) throw new Refusal('活动已结束');
  },
  operate: {
    [Step.Throw](run, slot) {
      const { context, row, progress } = run;
      const { score: passed, recordList: hits, extra } = progress;
      const level = levelAt(levelsOf(context.tables, row.id), passed);
      if (!level) throw new Refusal('活动未开启');
      const left = standing(level.type, hits);
      if (!left.includes(slot)) throw new Refusal('这个木靶已经倒了');
      take(context, [{ id: KNIFE, count: 1 }]);

      // The robber is behind each remaining target with equal chance: 1 in 4 with four left. With
      // one left the condition is certain to hold, so he is found there at the latest.
      const hit = { passed, hits, slot, isBoss: context.random() * left.length < 1 };
      const hidden: number[] = level.rewards.map((_, i) => i).filter((i) => !extra.taken.includes(i));
      const { passed: score, hits: recordList } = after(level.type, hit);
      const isLast = score > passed;
      // The throw that ends a level gives all its remaining rewards, the others one at random.
      const found = isLast ? hidden : [hidden[Math.floor(context.random() * hidden.length)]];
      // The indices in `taken` belong to one level, so they are cleared when it ends.
      Object.assign(progress, { score, recordList, extra: { taken: isLast ? [] : [...extra.taken, ...found] } });

      const pool = poolNow(run);
      const won = tryPool(run, pool, nameOf(context.player));
      if (won) {
        give(context, [{ id: Item.Jade, count: won }]);
        context.push('knifeWin', { id: row.id, count: won });
        tellPool(run, pool);
      }
      return found.map((i) => level.rewards[i]);
    },
    [Step.Pool](run) {
      tellPool(run, poolNow(run));
      return undefined;
    },
  },
  finds(run, boxes) {
    const count = find(run, Find.Boxes, boxes);
    if (!count) return [];
    tell(run);
    // The knives are only returned here, while `answered` below gives them itself.
    return [{ id: KNIFE, count }];
  },
  answered(run, name, reply) {
    const where = deeds[name];
    const found = where && !reply?.result ? find(run, where) : 0;
    if (!found) return false;
    give(run.context, [{ id: KNIFE, count: found }]);
    return true;
  },
  newDay({ progress }) {
    // Only the daily counts are reset; levels passed, hits and taken rewards stay.
    progress.records = {};
  },
};
