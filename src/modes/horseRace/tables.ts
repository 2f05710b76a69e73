import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

export interface HorseRaceBase {
  /** Length of the track in units, and as displayed in metres. */
  totalDistance: number;
  totalDistanceShow: number;
  /** At most three points at which every rider draws cards. */
  drawCardDistance: number[];
  playCardCoolDownTime: number;
  /** Number of touched cards from which the best combination among them is chosen. */
  smartCardAmount: number;
  /** Points of a card by its value. */
  cardPoints?: Record<number, number>;
  /** Minimum and maximum duration of a search in seconds. */
  matchingTime: [min: number, max: number];
  tipsLibrary: number[];
  /** Cheers of the spectators. */
  danmaku: number[];
  /** Seconds between two cheers. */
  refreshTime: number;
  spectatorLimitation: number;
  /** Seconds for which a kicked player cannot enter the room again. */
  cooldownTime: number;
  /** Number of barred rooms after which the player cannot enter any room for `cooldownLocked` seconds. */
  cooldownRoom: number;
  cooldownLocked: number;
  /** Item that replaces a missing ticket. */
  baseCost: Stack;
  /** Shop entry of the VIP card. */
  payId: number;
  /** Shop entry → maximum stake that it unlocks. */
  multiPrivilege: Record<number, number>;
  privilegeDailyProtectTimes: number;
  taskIds: number[];
  shopShow: number[];
}

export interface HorseRow {
  id: number;
  /** Speed in units per ms. */
  baseSpeed: number;
  limitedCard: number;
  spineHorse: string;
  /** Skeleton of the rider (`riderFigure`). */
  spinePlayer: string;
  profile: string;
  /** Picture of the grade. */
  quality: string;
  name?: number;
}

export interface PropCardRow {
  /** Value of `EffectType`. */
  id: number;
  name: number;
  desc: number;
  icon: string;
  /** Change of the speed in units per ms, and its duration in ms. */
  param: number[];
}

export interface CombinationRow {
  id: number;
  name: number;
  desc: number;
  multiplier: number;
  priority: number;
}

export interface RaceLevelRow {
  id: number;
  score: number;
  /** Number of lit stars; 0 for a level without stars. */
  starShow: number;
  icon: string;
  name: number;
  /** Change of the score by place. */
  scoreChange: number[];
  rewards: Stack[];
}

export interface HorseRaceTables {
  HorseRaceBaseConfig: HorseRaceBase;
  /** Times are in ms. */
  HorseRaceOpenConfig: Rows<{ id: number; startRankTime: number; endRankTime: number; serverId: number[][] }>;
  HorseRaceHorseConfig: Rows<HorseRow>;
  HorseRacePropCardConfig: Rows<PropCardRow>;
  HorseRaceCardCombinationConfig: Rows<CombinationRow>;
  HorseRaceRankConfig: Rows<RaceLevelRow>;
  HorseRaceRankingRewardConfig: Rows<{ id: number; reward: Stack[]; rankRangeShow: string }>;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/horseRace': HorseRaceTables;
  }
}
