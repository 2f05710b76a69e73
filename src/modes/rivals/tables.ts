import type { Rows } from '../../core/config/rows';
import type { XY } from '../../core/random/MathUtils';
import type { Stack } from '../../ui/rows';

/** Rates and shares are in 1/10000, distances in px of the map. */
export interface CrossRivalBase {
  /** Width of the edge of the map that characters cannot enter. */
  moveRadius: number;
  /** Maximum distance between players and the objects they use. The client walks 50 px closer. */
  interactiveDistance: number;
  /** Number of victories on a rival map that extends the stay by `extraStayTime` seconds. */
  extraStayTrigger: number;
  extraStayTime: number;
  /** Effects on the player's own map and on a rival one: [kind, effect, minimum level of the camp's buff]. */
  presentEffectDef: [kind: number, effect: number, level: number][];
  presentEffectAtt: [kind: number, effect: number, level: number][];
  initialCoreBlood: number;
  initialFlagBlood: number;
  /** Seconds after which the window of a fight closes. */
  autoCloseBattle: number;
  /** Reduction of an attack on a core for each free defender. */
  coreDefenderReduce: number;
  reviveCost: Stack;
  reviveTransmitCost: Stack;
  /** Price for entering a rival map during the stage of the cores. */
  rivalCosts: Stack;
  /** Additional score for each flag. */
  flagBonus: number;
  /** Share of its flags that a camp loses in one attack. */
  flagRobRate: number;
  /** Number of players from which a line counts as crowded. */
  branchLineCrowdNum: number;
}

/** An event period. Times of day are in seconds. */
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
  /** Radius of the circle that characters cannot enter; 0 for boxes. */
  prohibitRadius: number;
  /** Seconds until a box opens, or between two hits on a core or flag. */
  attTime: number;
  /** Number of objects on one map. */
  initialNum: number;
  /** Score for opening a box, or for a hit. */
  score: number;
}

export interface CrossRivalPropRow {
  id: number;
  /** Ids of `RivalEffect`. */
  effect: number[];
  shopId: number;
  useTip: number;
  /** Cooldown in seconds. */
  cd: number;
  /** Duration of the effect in seconds, or number of charges. */
  value: number;
}

export interface CrossRivalEffectRow {
  id: number;
  res: string;
  /** 1: positive effect, 2: negative. */
  color: number;
  name: number;
  desc: number;
  /** In seconds. */
  duration?: number;
}

export interface CrossRivalTaskRow {
  id: number;
  /** The counted value. 1: best score of a stay, 2: own score, 3: victories, 4: score of the camp. */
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
  /** By sin level, which increases with each victory in a row. */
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
