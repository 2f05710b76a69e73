import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { RobotBand } from '../base/rules';

export interface TopCombatBase {
  /** Players without a rank count as being on this one. */
  initialRank: number;
  initialRobotId: number;
  /** Required advantage in power, in 1/10000, for skipping the display of a fight against a robot. */
  robotSweepRatio: number;
  /** Price of a fight or sweep, and reward of each. */
  combatCost: Stack;
  victoryReward: Stack[];
  failureReward: Stack[];
  /** Price of new opponents, and minimum time in seconds between two changes. */
  combatRefreshCost: Stack;
  combatRefreshTime: number;
  /** The weekly pause: weekday (1 for Monday), second of the day and duration. */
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
