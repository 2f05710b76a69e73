import { records, type Tables } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { ScoreRow } from '../base/tables';
import { Fate, type TileRow, TileType } from './rows';

/** Key of the current fate in `records`; other keys are tiles with their levels. A negative fate must still be drawn. */
export const FATE = 0;
export const TOP_LEVEL = 3;
/** Marks the additional reward in the list of claimed scores. */
export const EXTRA = -1;
export const FACES = 6;

type Levels = Readonly<Record<number, number>>;

/** The level of a tile. The start tile has none, because its key is used for the fate. */
export const levelOf = (levels: Levels, tile: number): number => (tile === FATE ? 1 : (levels[tile] ?? 1));

export const tilesOf = (tables: Tables, id: number): number[] =>
  Object.keys(tables.Activity21Config?.[id] ?? {}).map(Number);

export const tileAt = (tables: Tables, id: number, tile: number, level: number): TileRow | undefined =>
  tables.Activity21Config?.[id]?.[tile]?.[level];

export const rewardOf = (tables: Tables, { reward }: TileRow): Stack | undefined =>
  reward ? tables.Activity21RewardConfig?.[reward]?.reward : undefined;

/** Tiles entered during a movement, in order. The board is circular, and the start tile is skipped. */
export function wayOf(from: number, steps: number, count: number): number[] {
  const last = count - 1;
  const way: number[] = [];
  for (let at = from; way.length < Math.abs(steps); way.push(at)) {
    at += Math.sign(steps);
    if (at > last) at = 1;
    if (at < 1) at = last;
  }
  return way;
}

const AT_STOP: Partial<Record<number, number>> = { [Fate.Luck]: 2, [Fate.Wind]: 3 };
const ON_THE_WAY: Partial<Record<number, number>> = { [Fate.Harvest]: 2, [Fate.Wind]: 0 };

/** Multiplier for the reward of the target tile. */
export const timesAtStop = (fate: number): number => AT_STOP[fate] ?? 1;
/** Multiplier for the points of a tile. */
export const timesOnWay = (fate: number, isStop: boolean): number =>
  (isStop ? AT_STOP[fate] : undefined) ?? ON_THE_WAY[fate] ?? 1;

export const canRise = ({ type, level }: TileRow): boolean =>
  (type === TileType.Normal || type === TileType.Point) && level < TOP_LEVEL;

function scores(tables: Tables, id: number) {
  const { 1: first, 2: later } = tables.ActivityScoreConfig?.[id] ?? {};
  const [once, again] = [records(first), records(later)];
  return { once, again, last: once.at(-1)?.score ?? 0, step: again[0]?.score ?? 0 };
}

/** Rewards of a score, including repeating ones at equal distances. */
export function rewardsAt(tables: Tables, id: number, score: number): ScoreRow['rewards'] | undefined {
  const { once, again, last, step } = scores(tables, id);
  const nth = step > 0 ? (score - last) / step : 0;
  const row = nth >= 1 && Number.isInteger(nth) ? again[(nth - 1) % again.length] : undefined;
  return (once.find((box) => box.score === score) ?? row)?.rewards;
}

/** All reward scores up to the player's points. */
export function scoresUpTo(tables: Tables, id: number, points: number): number[] {
  const { once, last, step } = scores(tables, id);
  const rounds = step > 0 ? Math.max(0, Math.floor((points - last) / step)) : 0;
  const later = Array.from({ length: rounds }, (_, i) => last + (i + 1) * step);
  return [...once.map(({ score }) => score).filter((score) => score <= points), ...later];
}
