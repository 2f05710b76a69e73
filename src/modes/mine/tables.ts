import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

/** Types of events. */
export enum EventKind {
  Treasure = 1,
  Energy = 2,
  Ore = 3,
  /** Shown in the mine's own reward window. */
  Relic = 4,
  Box = 5,
  Shop = 6,
  Battle = 7,
}

/** How a block breaks: without effect, in a cloud, or in chips of stone. */
export enum BlockType {
  Plain = 0,
  Cloud = 1,
  Stone = 2,
}

export interface MineBlockRow {
  id: number;
  /**
   * Rows from bottom to top: positive cells belong to the block, negative ones remain closed. For groups (ids above 100, only in the
   * editor) the cells contain ids of blocks.
   */
  shape: number[][];
  /** A picture for each hit. */
  picTimeRes: string[];
  blockType: BlockType;
  /** Rewards of the block itself, without an event. */
  rewards?: Stack[];
}

/** Lists are indexed by the number of times that the event has been used. */
export interface MineEventRow {
  /** For boxes, the last digit is the grade. */
  id: number;
  type: EventKind;
  name: number;
  /** The picture's name without "_" and the style of the level. */
  eventPic: string;
  /** Probability among the events of the same type. */
  weight: number;
  rewards?: Stack[][];
  energyUse?: Stack[];
  keyUse?: Stack[];
  /** Strength of the opponent in 1/10000 of the player's. */
  difficulty?: number[];
  challengeTimes?: number;
  monsterId?: number;
  /** Ids in `ShopConfig`. */
  goods?: number[];
}

export interface EventCount {
  event: EventKind;
  count: number;
}

/** A part of a shaft with eight columns. The lowest row comes first. */
export interface MinePieceRow {
  id: number;
  eventInfo: EventCount[];
  /** Block ids, each at the lower left cell of its block. */
  blocks: number[][];
  /** Event types, each at the anchor of its block. */
  events: number[][];
}

export interface MineLevelRow {
  id: number;
  styleID: string;
  /** Number of times that each piece is used. */
  deep: number;
  levelInfo: EventCount[];
  topMeter: number;
  rewards: Stack[];
}

export interface MineBase {
  /** Minimum energy for each automatic dig: enough for the hardest block. */
  autoPowerCost: number;
  /** Number of meters that a rocket climbs. */
  rocketheight: number;
  /** Offset from the target to the lower left corner of the explosion: meters, then columns. */
  boomCenter: number[];
  boomShape: number[][];
  nameLoop: number[];
  /** Suits with their own dig animation. */
  spFashionId: number[];
  /** Maximum number of stored boxes. */
  boxNum: number;
  /** Number of digs for each box. */
  triggerNum: number;
  boxRewards: Stack[];
}

export interface MineTables {
  MineBaseConfig: MineBase;
  MineBlockConfig: Rows<MineBlockRow>;
  MineEventConfig: Rows<MineEventRow>;
  MinePieceConfig: Rows<MinePieceRow>;
  MineLevelConfig: Rows<MineLevelRow>;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/mine': MineTables;
  }
}
