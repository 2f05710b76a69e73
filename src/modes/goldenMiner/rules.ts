import { records, type Tables } from '../../core/config/rows';
import type { XY } from '../../core/random/MathUtils';
import {
  type MineRow,
  type MinerLevelRow,
  GoldenMinerPorpType as Prop,
  GoldenMinerMineItemType as Type,
} from './tables';

/** Position on the field around which the rope swings. */
export const MINER_POS: Readonly<XY> = { x: 360, y: 20 };
/** Length of the rope at rest, and its speed in px/s. */
export const ROPE = { rest: 60, speed: 400 };
const SWING = { angle: 70, ms: 3000 };
const WHOLE = 10_000;
/** Defaults of the columns `time` (s) and `score` (share of the value of all items in the level). */
const [TIME, SHARE] = [60, 0.5];
/** Factor by which the additional points of a level grow beyond the table. */
const HARDER = 1.1;

export type Held = Readonly<Record<number, number | undefined>>;

export const configLevel = (tables: Tables, level: number): number =>
  Math.min(level, records(tables.GoldenMinerLevelConfig).length);
export const levelRow = (tables: Tables, level: number): MinerLevelRow =>
  tables.GoldenMinerLevelConfig![configLevel(tables, level)]!;

/**
 * Returns the score required in a level. Beyond the table, each level requires a tenth more additional points than the one
 * before, so that every run ends, however much the player has bought.
 */
export function targetOf(tables: Tables, level: number): number {
  if (level < 1) return 0;
  const last = configLevel(tables, level);
  const before = targetOf(tables, last - 1);
  const { score, mines } = levelRow(tables, last);
  const worth = mines.reduce((sum, { id }) => sum + (tables.GoldenMinerMineConfig?.[id]?.worth ?? 0), 0);
  const growth = score ? score - before : Math.round(SHARE * worth);
  const beyond = (HARDER ** (level - last) - 1) / (HARDER - 1);
  return before + growth + Math.round(growth * beyond);
}

/** Duration of a level in seconds. */
export const timeOf = (tables: Tables, level: number): number => levelRow(tables, level).time || TIME;

export const mineOf = (tables: Tables, level: number, index: number): MineRow =>
  tables.GoldenMinerMineConfig![levelRow(tables, level).mines[index].id]!;

export const ropeSpeed = (tables: Tables, held: Held): number =>
  ROPE.speed * (1 + ((held[Prop.strong] ?? 0) * (tables.GoldenMinerItemConfig?.[Prop.strong]?.param ?? 0)) / WHOLE);

/** Returns the angle of the swinging hook in degrees; 0 is straight down. */
export const swingAt = (ms: number, angle = 0): number => {
  const start = Math.asin(angle / SWING.angle);
  return SWING.angle * Math.sin(start + (2 * Math.PI * ms) / SWING.ms);
};

const isMoving = (type: Type): boolean => type === Type.mouse || type === Type.mouseDiam;

/** Position of an item at a time, the direction in which it looks, and its rotation. */
export function placeOf(
  tables: Tables,
  level: number,
  index: number,
  ms: number,
): { pos: XY; dir: number; rotate: number } {
  const { x, y, endX = x, endY = y } = levelRow(tables, level).mines[index];
  const { type } = mineOf(tables, level, index);
  const side = index % 2 ? -1 : 1;
  if (!isMoving(type))
    return { pos: { x, y }, dir: type === Type.pack ? 1 : side, rotate: type === Type.bone ? -30 * side : 0 };
  const distance = Math.hypot(endX - x, endY - y) || 1;
  const way = (ms / 1000) * tables.GoldenMinerBaseConfig!.mouseSpeed;
  const isBack = Math.ceil(way / distance) % 2 !== 0;
  const part = (way % distance) / distance;
  const share = isBack ? 1 - part : part;
  const pos = { x: x + (endX - x) * share, y: y + (endY - y) * share };
  return { pos, dir: (x < endX ? 1 : -1) * (isBack ? -1 : 1), rotate: 0 };
}

interface Throw {
  /** Seconds since the throw. */
  seconds: number;
  speed: number;
  reach: number;
  /** Distance at which the item was caught, its weight, and the seconds between the throw and the use of a bomb. */
  caught?: { distance: number; weight: number; bombed?: number };
}

/** Length of the rope beyond its resting length. An empty hook returns at twice the speed. */
export function extensionOf({ seconds, speed, reach, caught }: Throw): number {
  if (!caught) {
    const out = reach / speed;
    return seconds <= out ? speed * seconds : reach - 2 * speed * (seconds - out);
  }
  const { distance, weight, bombed } = caught;
  const out = distance / speed;
  const pulled = (bombed ?? seconds) - out;
  const free = bombed === undefined ? 0 : seconds - bombed;
  return distance - (speed - weight) * pulled - 2 * speed * free;
}

/** Value of an item with the player's bonuses. Bags have random values, see `openBag`. */
export function worthOf(tables: Tables, { type, worth }: MineRow, held: Held): number {
  const buff =
    type === Type.stone ? Prop.stoneWorth : [Type.diamond, Type.mouseDiam].includes(type) ? Prop.diamondWorth : 0;
  const more = (held[buff] ?? 0) * (tables.GoldenMinerItemConfig?.[buff]?.param ?? 0);
  return Math.floor(worth * (1 + more / WHOLE));
}

/** Draws an entry according to the weights. Returns the first one if all weights are 0. */
export function draw<T>(entries: readonly T[], weightOf: (entry: T) => number, random = Math.random): number {
  let rest = random() * entries.reduce((sum, entry) => sum + weightOf(entry), 0);
  const at = entries.findIndex((entry) => {
    rest -= weightOf(entry);
    return rest < 0;
  });
  return Math.max(0, at);
}

/** Draws the value and the content of a bag. */
export function openBag(tables: Tables, level: number, { param = [] }: MineRow, held: Held, random = Math.random) {
  const isLucky = (held[Prop.lucky] ?? 0) > 0;
  const content = param[draw(param, ({ weight, weight2 }) => (isLucky ? weight2 : weight), random)];
  if (content?.id > 0) return { worth: 0, itemId: content.id };
  const bands = levelRow(tables, level).bagWorth;
  const { min, max } = isLucky ? bands.at(-1)! : bands[draw(bands, ({ weight }) => weight, random)];
  return { worth: Math.floor(min + random() * (max - min)), itemId: -1 };
}
