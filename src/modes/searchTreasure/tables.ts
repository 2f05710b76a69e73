import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

export interface LevelRow {
  /** Face → number of blocks with this face. */
  cardNumber: Record<number, number>;
  /** Number of blocks in the level. */
  blockNum: number;
  /** Rewards of the first treasure per day. */
  rewards?: Stack[];
}

/** Directions in which the upper blocks of a stack are shifted. */
export enum Direction {
  None = 0,
  Up = 1,
  Right = 2,
  Down = 3,
  Left = 4,
}

/** `row` and `col` count half blocks. */
export interface BlockRow {
  id: number;
  layerIndex: number;
  row: number;
  col: number;
  /** The direction of the stack to which the block belongs, or 0. */
  isStack: Direction;
  /** Ids of the blocks that lie on this one. */
  coverBy: number[];
  /** Ids of the blocks below this one. */
  cover: number[];
}

export interface StackRow {
  num: number;
  /** Block ids from bottom to top. */
  blocks: number[];
  state: Direction;
  row: number;
  col: number;
}

export interface ToolLimits {
  recallAD: number;
  shakeoutAD: number;
  removeAD: number;
}

/** The table rows of a level. */
export interface Level {
  faces: LevelRow;
  blocks: Rows<BlockRow>;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/searchTreasure': {
      CuriosGameLevelConfig: Rows<LevelRow>;
      CuriosGameBlockConfig: Rows<Rows<BlockRow>>;
      CuriosGameStackConfig: Rows<Rows<StackRow>>;
      CuriosGameBaseConfig: ToolLimits;
    };
  }
}
