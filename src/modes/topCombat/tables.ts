import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { RobotBand } from '../base/rules';

export interface TopCombatBase {
  /** Whoever has no place counts as standing on this one. */
  initialRank: number;
  initialRobotId: number;
  /** How much stronger than a robot the player must be who need not watch him fall, in ten-thousandths. */
  robotSweepRatio: number;
  /** What a fight or a sweep costs, and what each of them brings. */
  combatCost: Stack;
  victoryReward: Stack[];
  failureReward: Stack[];
  /** What other opponents cost, and for how many seconds there are no others then. */
  combatRefreshCost: Stack;
  combatRefreshTime: number;
  /** The weekly pause: its weekday from Monday as 1, the second of that day, and how long it lasts. */
  combatClose: [weekday: number, second: number];
  combatCloseDuration: number;
}

export interface PlaceReward {
  id: number;
  rankMin: number;
  rankMax: number;
  rewards: Stack[];
}

export interface TopCombatTables {
  TopCombatConfig: TopCombatBase;
  TopCombatRobotRuleConfig: Rows<RobotBand & { id: number }>;
  TopCombatFirstRewardConfig: Rows<PlaceReward>;
  TopCombatDayRankRewardConfig: Rows<PlaceReward>;
  TopCombatWeeklyRankRewardConfig: Rows<PlaceReward>;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/topCombat': TopCombatTables;
  }
}
