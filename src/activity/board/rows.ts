import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

export const BOARD = 21;
/** The die that comes back with time, the one whose face the player chooses, and the points. */
export const [DIE, CHOSEN_DIE, POINTS] = [85, 86, 87];

/** What the client can ask for. */
export enum Step {
  Roll,
  /** The index is the face. */
  RollChosen,
  /** The index is the score of the box. */
  Box,
  /** The card that was drawn takes effect. */
  Fate,
  Extra,
}

export enum TileType {
  Start,
  Normal,
  Point,
  Building,
}

/** Kinds of buildings; what is different about the others lies in their rewards. */
export enum House {
  /** A card is drawn here. */
  Fortune = 301,
  Fisher = 302,
  /** Always tells about itself. */
  Tea = 303,
}

export enum Fate {
  /** The next stop brings twice as much. */
  Luck = 1,
  /** The next throw has a second die. */
  Twins,
  /** At once back to the start. */
  Crane,
  /** The next throw leads back. */
  Backwards,
  /** Some tiles lose a level at once. */
  Hail,
  /** Some tiles gain one at once. */
  Blossom,
  /** The next way brings twice as many points. */
  Harvest,
  /** No points on the next way, and its stop brings three times as much. */
  Wind,
}

/** A tile at one of its levels. */
export interface TileRow {
  /** Its place on the board. */
  number: number;
  type: TileType;
  subType: number;
  level: number;
  /** Key of what it brings; 0: nothing. */
  reward: number;
  /** What everybody collects who comes by. */
  score: number;
}

export interface FateRow {
  icon: string;
  name: number;
  desc: number;
  /** What comes with it. */
  rewards?: Stack[];
}

/** What an event has once. */
export interface BoardRow {
  /** So many points bring the extra reward. */
  score?: number;
  rewards?: Stack[];
  /** Pictures of the overview: ground, line, line of an entry, ground of a score, title. */
  bg?: string[];
  color?: number;
  /** What follows the names of the board's pictures. */
  theme?: string;
  /** What lies in treasure boxes while the event runs: in so many of ten thousand. Only local servers read it. */
  finds?: { id: number; rate: number }[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    /** By activity. */
    'activity/board': {
      Activity21TypeConfig: Rows<BoardRow>;
      /** By tile and level. */
      Activity21Config: Rows<Rows<Rows<TileRow>>>;
      Activity21RewardConfig: Rows<{ reward: Stack }>;
      /** Buildings by their kind. */
      Activity21BaseConfig: { buildText?: Rows<{ icon: string; desc: number }> };
      Activity21BuildConfig: Rows<Rows<FateRow>>;
    };
  }
}
