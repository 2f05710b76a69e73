import type { Tables } from '../../src/core/config/rows';
import { levelRow, mineOf, targetOf, timeOf } from '../../src/modes/goldenMiner/rules';
import { GoldenMinerPorpType as Prop, GoldenMinerMineItemType as Type } from '../../src/modes/goldenMiner/tables';
import { MiniGame } from '../../src/modes/temple/messages';
import { type Feature, Refusal } from '../core/Feature';
import { fieldsOf, list, real, whole } from '../core/fields';
import { spendTime } from '../temple/miniGames';

const IMPOSSIBLE = { result: 1 };
const [MINE, SHOP] = [1, 2];
const MOST_CATCHES = 1000;
/** Time in ms that the last frame of a level may take. */
const GRACE = 1000;
/** Minimum time in ms for a catch. */
const FASTEST = 500;

/** The highest worth of a catch with the items that the player can have. */
function mostWorth(tables: Tables, level: number, index: number, held: Record<number, number>): number {
  const { type, worth } = mineOf(tables, level, index);
  if (type === Type.pack) return Math.max(...levelRow(tables, level).bagWorth.map(({ max }) => max));
  const buff = type === Type.stone ? Prop.stoneWorth : Prop.diamondWorth;
  const more = (held[buff] ?? 0) * (tables.GoldenMinerItemConfig?.[buff]?.param ?? 0);
  return Math.floor(worth * (1 + more / 10_000));
}

/** Points of the catches. Each item can be brought up once, and only bags contain other items. */
function pointsOf(tables: Tables, level: number, told: unknown, held: Record<number, number>): number {
  const { mines } = levelRow(tables, level);
  const seen = new Set<number>();
  let points = 0;
  for (const entry of list(told, mines.length)) {
    const { index: at, boom, param, count } = fieldsOf(entry);
    const index = whole(at, 0, mines.length - 1);
    if (seen.has(index)) throw new Refusal(IMPOSSIBLE);
    seen.add(index);
    const worth = whole(count, 0, mostWorth(tables, level, index, held));
    if (boom) continue;
    points += worth;
    const found = Number(param);
    if (found <= 0) continue;
    if (!mineOf(tables, level, index).param?.some(({ id }) => id === found)) throw new Refusal(IMPOSSIBLE);
    held[found] = (held[found] ?? 0) + 1;
  }
  return points;
}

/** Total price of the purchases. Each shop entry can be bought once. */
function costOf(tables: Tables, level: number, told: unknown, held: Record<number, number>): number {
  const { shop } = levelRow(tables, level);
  const left = [...shop];
  let sum = 0;
  for (const entry of list(told, shop.length)) {
    const { id, cost } = fieldsOf(entry);
    const at = left.findIndex((one) => one.id === id);
    if (at < 0) throw new Refusal(IMPOSSIBLE);
    const [low, high] = left.splice(at, 1)[0].cost;
    sum += whole(cost, 2 * level + low, 2 * level + high);
    held[Number(id)] = (held[Number(id)] ?? 0) + 1;
  }
  return sum;
}

/** The gold miner: the server adds up catches and purchases itself. */
export const goldenMiner: Feature = {
  miniGames: {
    [MiniGame.GoldenMiner]: {
      start: () => ({ canPlay: 1, state: 0, totalLevel: 1, score: 0, earned: 0, held: {} }),
      check(context, run, report) {
        const { tables } = context;
        const { extra } = run;
        const level = Number(extra.totalLevel);
        const held = { ...(extra.held as Record<number, number>) };
        const { score, operates, time } = fieldsOf(report.minePhase);
        const isAgain = report.state === extra.state && score === extra.score;
        // The answer to this report was lost, and the player has sent it again.
        if (isAgain && report.totalLevel === (report.state === SHOP ? level - 1 : level)) return undefined;
        if (report.totalLevel !== level) throw new Refusal(IMPOSSIBLE);
        if (report.state === MINE && extra.state !== MINE) {
          const told = real(time, 0, timeOf(tables, level) * 1000 + GRACE);
          spendTime(context, run, Math.max(told, FASTEST * list(operates, MOST_CATCHES).length));
          const gain = pointsOf(tables, level, operates, held);
          const points = Number(extra.score) + gain;
          if (score !== points || points < targetOf(tables, level)) throw new Refusal(IMPOSSIBLE);
          extra.earned = Number(extra.earned ?? extra.score) + gain;
        } else if (report.state === SHOP && extra.state === MINE) {
          const cost = costOf(tables, level, fieldsOf(report.shopPhase).item, held);
          if (score !== Number(extra.score) - cost || Number(score) < 0) throw new Refusal(IMPOSSIBLE);
          extra.totalLevel = run.level = level + 1;
        } else throw new Refusal(IMPOSSIBLE);
        Object.assign(extra, { state: report.state, score, held });
        return undefined;
      },
      // `score` is also the money for the shop. Purchases must not lower the rank.
      score: ({ extra }) => Number(extra.earned ?? extra.score),
      scoreAt: (level) => 300 + 110 * level,
    },
  },
};
