import type { Fighter } from '../../ui/people/SettlementPlayerIcon';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';

// What a ladder of places says of itself, over the line and to its stairs.

/** A ladder as one player sees it. */
export interface ChallengeInfo {
  /** His own place; -1 for none. */
  rank: number;
  /** The places that he can fight for now. */
  challengeList: number[];
  /** Place → who holds it. Where nobody is named it is a robot of the tables. */
  infoMap: Record<number, Fighter>;
  /** In seconds of the server: until then no other places are offered. */
  refreshtime: number;
}

/** A fight of the past, as the player sees it. */
export interface LadderLog {
  /** The other one; robots have short ids. */
  dbid: string;
  name?: string;
  level?: number;
  avatar?: number;
  avatarUrl?: string;
  avatarFrame?: number;
  title?: number;
  /** 1: the player has won; he was the one who attacked. */
  win: number;
  atk: number;
  /** The places of both after it, and by how many that of the player has changed. */
  rank: number;
  enemyRank: number;
  rankChange: number;
  /** In seconds of the server. */
  logtime: number;
}

/** The model of a ladder, as far as the stairs need it. */
export interface LadderModel {
  getChallengeInfo(): ChallengeInfo | null | undefined;
  /** The own place; that of whoever has none is the last. */
  getSlefRank(): number;
  /** In seconds of the server. */
  getChllengeRefreshTime(): number;
  getRankRobotId(rank: number): number;
  sendRefreshChallengeList(): void;
  sendSweepReward(count: number): void;
}

/** What sets the stairs of one ladder apart from those of another. */
export interface Ladder {
  model(): LadderModel;
  /** The lowest step that was in sight last. */
  from: number;
  /** What a fight or a sweep costs, and what other opponents do. */
  cost(): Stack | undefined;
  refreshCost(): Stack | undefined;
  robot(id: number): Fighter | null | undefined;
  /** Where one sweeps, below everybody else. */
  lowest(own: number): number;
  isOpen(): boolean;
  /** What the player reads when he wants to fight all the same. */
  closed: number;
  fight(enemy: string, rank: number): void;
  /** He cannot pay for so many fights. */
  runsShort?(cost: Stack): void;
}

export interface LadderRewards {
  rewardInfo: RewardInfo & { items: Stack[] };
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    /** Another list of opponents, or another place. The player's own place comes into view where that is said. */
    TOP_COMBAT_MAIN_VIEW_UPDATE: [scroll?: boolean];
    /** The player has read that he has won, and goes up to the place. */
    TOP_COMBAT_MAIN_VIEW_PLAY_BEAT_ANIM: [rank: number];
  }
}
