import type { RewardInfo } from '../../ui/popups/rewards/rewardList';

/** The hunt of a day. */
export interface Hunt {
  /** What all members have done to the boss. */
  damage: number;
  /** The player's own fights, and the thresholds whose rewards he has. */
  count: number;
  claimed: number[];
  /** He has fought for another guild today. */
  hasMoved: boolean;
  /** Who has cheered the hunters on; somebody can do so several times. */
  assists: string[];
  /** The last fights, the oldest first. */
  log: { name: string; damage: number }[];
  /** When it is over, in ms. */
  end: number;
}

declare module '../../net/protocol/messages' {
  interface Requests {
    guildHuntingAssist(fields: object): object;
    /** Takes all rewards that wait. */
    guildHuntingReward(fields: object): { rewardInfo: RewardInfo };
  }
  interface Pushes {
    guildBoss: Hunt;
    guildBossChange: Partial<Hunt>;
  }
}
