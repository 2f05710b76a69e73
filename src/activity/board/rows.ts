import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

export const BOARD = 21;
/** Items: normal die, die with a selectable face, and points. */
export const [DIE, CHOSEN_DIE, POINTS] = [85, 86, 87];

/** Request codes. */
export enum Step {
  Roll,
  /** Index: the selected face. */
  RollChosen,
  /** The index is the score of the box. */
  Box,
  /** Applies the drawn card. */
  Fate,
  Extra,
}

export enum TileType {
  Start,
  Normal,
  Point,
  Building,
}

/** Types of buildings with special behaviour. Others differ only in their rewards. */
export enum House {
  /** Gives a fate card. */
  Fortune = 301,
  Fisher = 302,
  /** Always shows its description. */
  Tea = 303,
}

export enum Fate {
  /** Doubles the reward of the next target tile. */
  Luck = 1,
  /** The next throw has two dice. */
  Twins,
  /** Returns to the start immediately. */
  Crane,
  /** The next throw moves backwards. */
  Backwards,
  /** Lowers the level of some tiles immediately. */
  Hail,
  /** Raises the level of some tiles immediately. */
  Blossom,
  /** Doubles the points of the next movement. */
  Harvest,
  /** No points during the next movement, but a triple reward on its target tile. */
  Wind,
}

/** A tile at one of its levels. */
export interface TileRow {
  /** Position on the board. */
  number: number;
  type: TileType;
  subType: number;
  level: number;
  /** Key of the reward; 0 for none. */
  reward: number;
  /** Points for every player who passes. */
  score: number;
}

export interface FateRow {
  icon: string;
  name: number;
  desc: number;
  /** Additional rewards. */
  rewards?: Stack[];
}

/** General settings of an event. */
export interface BoardRow {
  /** Points required for the extra reward. */
  score?: number;
  rewards?: Stack[];
  /** Pictures of the reward overview: background, line, entry line, score background, title. */
  bg?: string[];
  color?: number;
  /** Suffix of the board's picture names. */
  theme?: string;
  /** Event items in treasure boxes, with probabilities in 1/10000. Used only by the local server. */
  finds?: { id: number; rate: number }[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    /** By activity. */
    'activity/board': {
      Activity21TypeConfig: Rows<BoardRow>;
      /** By activity, then by tile, then by level. */
      Activity21Config: Rows<Rows<Rows<TileRow>>>;
      Activity21RewardConfig: Rows<{ reward: Stack }>;
      /** Building types. */
      Activity21BaseConfig: { buildText?: Rows<{ icon: string; desc: number }> };
      Activity21BuildConfig: Rows<Rows<FateRow>>;
    };
  }
}
