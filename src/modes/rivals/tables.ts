import type { Rows } from '../../core/config/rows';
import type { XY } from '../../core/random/MathUtils';
import type { Stack } from '../../ui/rows';

/** Rates and shares are ten-thousandths, distances px of the map. */
export interface CrossRivalBase {
  /** Distance from the edge of the map within which nobody walks. */
  moveRadius: number;
  /** Players act on others and on things from this distance minus 50. */
  interactiveDistance: number;
  /** This many victories on a rival map extend the stay by `extraStayTime` seconds. */
  extraStayTrigger: number;
  extraStayTime: number;
  /** Effects on the own map and on a rival one: [kind, effect, level of the camp's buff from which it holds]. */
  presentEffectDef: [kind: number, effect: number, level: number][];
  presentEffectAtt: [kind: number, effect: number, level: number][];
  initialCoreBlood: number;
  initialFlagBlood: number;
  /** Seconds after which a shown fight ends by itself. */
  autoCloseBattle: number;
  /** How much each free defender weakens an attack on his core. */
  coreDefenderReduce: number;
  reviveCost: Stack;
  reviveTransmitCost: Stack;
  /** Price of a rival map while the cores are fought for. */
  rivalCosts: Stack;
  /** Additional score for each flag. */
  flagBonus: number;
  /** Share of its flags that a camp loses at once. */
  flagRobRate: number;
  /** Players on a line from which it counts as crowded. */
  branchLineCrowdNum: number;
}

/** One run of the event. Times of the day are in seconds. */
export interface CrossRivalOpenRow {
  startTime: number;
  endTime: number;
  firstStageStart: number;
  firstStageEnd: number;
  secondtStageStart: number;
  secondtStageEnd: number;
}

export interface CrossRivalSceneItemRow {
  name: number;
  /** Radius of the circle around it in which nobody walks; 0 for boxes. */
  prohibitRadius: number;
  /** Seconds until a box is open, or between two hits at a core or flag. */
  attTime: number;
  /** Number on one map. */
  initialNum: number;
  /** Score for opening it, or for a hit. */
  score: number;
}

export interface CrossRivalPropRow {
  id: number;
  /** Kinds of `RivalEffect`. */
  effect: number[];
  shopId: number;
  useTip: number;
  /** Seconds before the next one can be used. */
  cd: number;
  /** Seconds that the effect lasts, or charges. */
  value: number;
}

export interface CrossRivalEffectRow {
  id: number;
  res: string;
  /** 1 for a good effect, 2 for a bad one. */
  color: number;
  name: number;
  desc: number;
  /** In seconds. */
  duration?: number;
}

export interface CrossRivalTaskRow {
  id: number;
  /** What is counted: 1 best score of a stay, 2 own score, 3 victories, 4 score of the camp. */
  activeId: number;
  taskValue1: number;
  textId: number;
  reward: Stack[];
}

export interface RivalRankRewardRow {
  rankMin: number;
  rankMax: number;
  rankShow: string;
  rewards: Stack[];
}

/** Tables of the rivals' map, as client and local server have them. */
export interface RivalTables {
  CrossRivalBaseConfig?: CrossRivalBase;
  CrossRivalOpenConfig?: Rows<CrossRivalOpenRow>;
  /** By kind of place (`RivalPlace`) and number. */
  CrossRivalPositionConfig?: Rows<Rows<{ position: XY }>>;
  CrossRivalSceneItemConfig?: Rows<CrossRivalSceneItemRow>;
  CrossRivalPropConfig?: Rows<CrossRivalPropRow>;
  CrossRivalEffectConfig?: Rows<CrossRivalEffectRow>;
  /** By sin level, which grows with victories in a row. */
  CrossRivalSinConfig?: Rows<{ effect: number[]; headEffect: string }>;
  /** By type (1 personal, 2 of the camp) and id. */
  CrossRivalTaskConfig?: Rows<Rows<CrossRivalTaskRow>>;
  CrossRivalSettleShowConfig?: Rows<{ scoreMin: number; res: string }>;
  CrossRivalCampRankRewardConfig?: Rows<RivalRankRewardRow>;
  CrossRivalScoreRankRewardConfig?: Rows<RivalRankRewardRow>;
  CrossRivalDefenseRankRewardConfig?: Rows<RivalRankRewardRow>;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/rivals': Required<RivalTables>;
  }
}
