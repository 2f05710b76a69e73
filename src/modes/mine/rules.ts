import type { BlockType, MineBase, MineBlockRow, MineEventRow, MineTables } from './tables';
import { EventKind } from './tables';

/** A block. Its anchor is its lowest meter and its leftmost column. */
export interface MineBlock {
  uid: number;
  /** 0 for an empty cell. */
  id: number;
  /** Above 0: the block has been removed. */
  status: number;
  meter: number;
  col: number;
  digCount: number;
  /** The hidden event; 0 for none. */
  eventId: number;
}

export interface MineEvent {
  uid: number;
  id: number;
  /** Number of times that the event was used. */
  useTime: number;
}

export interface Cell {
  meter: number;
  col: number;
}

export interface MineInfo {
  levelId: number;
  /** The highest meter that the player has reached. */
  meter: number;
  cycle: number;
  circleId: number;
  boxCounter: number;
  boxRewardCount: number;
  events: MineEvent[];
}

export interface MineLevel extends MineInfo {
  playerMeter: number;
  playerCol: number;
  blocks: MineBlock[];
  /** Event id → ids in `ShopConfig`. */
  shopGoods: Record<number, number[]>;
  /** The exit of the level is visible. */
  finish: boolean;
}

/** Items of the mine. */
export const [ENERGY, KEY, ORE, BOMB, ROCKET] = [55, 56, 57, 58, 59];
/** Values of `itemId` for movements without an item. */
export const [WALK, AUTO] = [0, -1];

export const COLUMNS = 8;
/** Number of meters below the current one whose blocks are kept. */
export const BELOW = 12;
/** Distance to the top in meters at which the exit can be used. */
export const NEAR_TOP = 7;

export type MineBlockRows = MineTables['MineBlockConfig'];
/** Higher ids are groups of blocks, used only by the editor. */
export const BLOCKS_END = 100;

/** Column → meter → 0 for a free cell, the `uid` of a block, or a negative number for an obstacle. */
export type Grid = readonly Readonly<Record<number, number>>[];

export const isStanding = ({ id, status }: MineBlock): boolean => id > 0 && status <= 0;

/** The cells of a shape with its values, placed at an anchor. */
export function laid(shape: readonly (readonly number[])[], { meter, col }: Cell): (Cell & { value: number })[] {
  return shape.flatMap((row, up) => row.map((value, right) => ({ meter: meter + up, col: col + right, value })));
}

const shapeOf = (rows: MineTables['MineBlockConfig'], id: number): number[][] => rows[id]?.shape ?? [[1]];

/** The highest known meter: that of the highest anchors, plus the height of the tallest block there. */
export function topOf(rows: MineTables['MineBlockConfig'], blocks: readonly MineBlock[]): number {
  const anchor = Math.max(...blocks.map(({ meter }) => meter));
  const heights = blocks.flatMap(({ id, meter }) => (meter === anchor ? shapeOf(rows, id).length : []));
  return anchor + Math.max(1, ...heights) - 1;
}

/** The lowest known meter. */
export const bottomOf = ({ meter, playerMeter }: Pick<MineLevel, 'meter' | 'playerMeter'>): number =>
  Math.min(meter - BELOW, playerMeter);

/** Fills the cells of all remaining blocks into a grid. */
export function gridOf(
  rows: MineTables['MineBlockConfig'],
  blocks: readonly MineBlock[],
  bottom: number,
  top: number,
): Grid {
  const grid = Array.from({ length: COLUMNS }, () => {
    const column: Record<number, number> = {};
    for (let meter = bottom; meter <= top; meter++) column[meter] = 0;
    return column;
  });
  for (const block of blocks.filter(isStanding))
    for (const { meter, col, value } of laid(shapeOf(rows, block.id), block))
      if (grid[col]?.[meter] !== undefined) grid[col][meter] = value > 0 ? block.uid : value;
  return grid;
}

/** Returns the `uid`s of the blocks in the area of a bomb. */
export function bombed(grid: Grid, { boomCenter: [up, right], boomShape }: MineBase, { meter, col }: Cell): number[] {
  const area = laid(boomShape, { meter: meter + up, col: col + right });
  return [...new Set(area.flatMap((cell) => (cell.value > 0 && grid[cell.col]?.[cell.meter]) || []))].filter(
    (uid) => uid > 0,
  );
}

export const hitsOf = ({ picTimeRes }: MineBlockRow): number => Math.max(1, picTimeRes.length);

export const blockTypeOf = (rows: MineTables['MineBlockConfig'], { id }: MineBlock): BlockType =>
  rows[id]?.blockType ?? 0;

/** Events whose reward is claimed automatically. */
export const isPlain = ({ type }: MineEventRow): boolean => type <= EventKind.Relic;
/** Events that open the event window. */
export const calls = ({ type }: MineEventRow): boolean => type === EventKind.Box || type === EventKind.Battle;

/** Whether the player can still use a box, a shop or a fight. */
export function isOpen(row: MineEventRow, useTime: number): boolean {
  if (row.type === EventKind.Box) return !!row.energyUse?.[useTime] && !!row.keyUse?.[useTime];
  if (row.type === EventKind.Battle) return useTime < (row.challengeTimes ?? 0) && !!row.energyUse?.[useTime];
  return row.type === EventKind.Shop;
}
