import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

/** What happens when an event is found. */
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

/** How a block breaks: it has no event, it bursts in a cloud, or it is a stone. */
export enum BlockType {
  Plain = 0,
  Cloud = 1,
  Stone = 2,
}

export interface MineBlockRow {
  id: number;
  /**
   * Rows upwards from the anchor: positive cells belong to the block, negative ones stay closed. Ids above 100 are groups for the editor;
   * their cells hold the ids of blocks.
   */
  shape: number[][];
  /** A picture for each hit that the block takes. */
  picTimeRes: string[];
  blockType: BlockType;
  /** What lies in the block itself. */
  rewards?: Stack[];
}

/** The lists are indexed by how often the event has been used. */
export interface MineEventRow {
  /** Its last digit is the grade of a box. */
  id: number;
  type: EventKind;
  name: number;
  /** Followed by "_" and the style of the level. */
  eventPic: string;
  /** How often it comes among the events of its kind. */
  weight: number;
  rewards?: Stack[][];
  energyUse?: Stack[];
  keyUse?: Stack[];
  /** Strength of the opponent, in ten-thousandths of the player's. */
  difficulty?: number[];
  challengeTimes?: number;
  monsterId?: number;
  /** Rows of `ShopConfig`. */
  goods?: number[];
}

export interface EventCount {
  event: EventKind;
  count: number;
}

/** A part of a shaft, eight columns wide, with its lowest row first. */
export interface MinePieceRow {
  id: number;
  eventInfo: EventCount[];
  /** A block stands at its lower left cell. */
  blocks: number[][];
  /** The kind of event in the block of this cell. */
  events: number[][];
}

export interface MineLevelRow {
  id: number;
  styleID: string;
  /** How often all pieces are used. */
  deep: number;
  levelInfo: EventCount[];
  topMeter: number;
  rewards: Stack[];
}

export interface MineBase {
  /** Energy that automatic digging wants before each step: the hits of the hardest block. */
  autoPowerCost: number;
  /** Meters that a rocket climbs. */
  rocketheight: number;
  /** From the target to the lower left corner of the explosion: meters, then columns. */
  boomCenter: number[];
  boomShape: number[][];
  nameLoop: number[];
  /** Suits with an own way of digging. */
  spFashionId: number[];
  /** Most stored boxes. */
  boxNum: number;
  /** Digs for each box. */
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
