import type { Fighter } from '../../ui/people/SettlementPlayerIcon';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';

// Data and settings of ladders whose ranks are won in fights.

/** A ladder from the player's point of view. */
export interface ChallengeInfo {
  /** The player's rank; −1 for none. */
  rank: number;
  /** Ranks that he can challenge now. */
  challengeList: number[];
  /** Rank → holder. Missing holders are robots from the tables. */
  infoMap: Record<number, Fighter>;
  /** Server time in seconds before which no new opponents are offered. */
  refreshtime: number;
}

/** A past fight from the player's point of view. */
export interface LadderLog {
  /** Id of the opponent. Robots have short ids. */
  dbid: string;
  name?: string;
  level?: number;
  avatar?: number;
  avatarUrl?: string;
  avatarFrame?: number;
  title?: number;
  /** `win` 1: the player has won. `atk` 1: he was the attacker. */
  win: number;
  atk: number;
  /** Ranks of both after the fight, and the change of the player's rank. */
  rank: number;
  enemyRank: number;
  rankChange: number;
  /** Server time in seconds. */
  logtime: number;
}

/** The model of a ladder, as far as the stairs need it. */
export interface LadderModel {
  getChallengeInfo(): ChallengeInfo | null | undefined;
  /** The player's rank. Without one, the last rank. */
  getSlefRank(): number;
  /** In seconds of the server. */
  getChllengeRefreshTime(): number;
  getRankRobotId(rank: number): number;
  sendRefreshChallengeList(): void;
  sendSweepReward(count: number): void;
}

/** Settings of a ladder's staircase. */
export interface Ladder {
  model(): LadderModel;
  /** The lowest visible step of the last visit. */
  from: number;
  /** Price of a fight or sweep, and price of new opponents. */
  cost(): Stack | undefined;
  refreshCost(): Stack | undefined;
  robot(id: number): Fighter | null | undefined;
  /** Rank shown below everyone else on the staircase. */
  lowest(own: number): number;
  /** Whether a rank offers sweeps instead of a fight. */
  isSwept(rank: number, own: number): boolean;
  isOpen(): boolean;
  /** Text id of the message if the ladder is closed. */
  closed: number;
  fight(enemy: string, rank: number): void;
  /** The shop entry that sells an item. It is offered to players who cannot pay, instead of other ways to get the item. */
  shopOf?(item: number): number | undefined;
}

export interface LadderRewards {
  rewardInfo: RewardInfo & { items: Stack[] };
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    /** Sent when the opponents or the player's rank have changed. `scroll`: scroll to the player's rank. */
    TOP_COMBAT_MAIN_VIEW_UPDATE: [scroll?: boolean];
    /** The player has closed the result window of a won fight. Starts the climbing animation. */
    TOP_COMBAT_MAIN_VIEW_PLAY_BEAT_ANIM: [rank: number];
  }
}
