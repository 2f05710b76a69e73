import type { RewardInfo } from '../../ui/popups/rewards/rewardList';

/** The hunt of a day. */
export interface Hunt {
  /** Total damage of all members. */
  damage: number;
  /** The player's fights, and his claimed thresholds. */
  count: number;
  claimed: number[];
  /** Whether the player has fought for another guild today. */
  hasMoved: boolean;
  /** Players who have cheered. One can appear several times. */
  assists: string[];
  /** Recent fights, oldest first. */
  log: { name: string; damage: number }[];
  /** End in ms. */
  end: number;
}

declare module '../../net/protocol/messages' {
  interface Requests {
    guildHuntingAssist(fields: object): object;
    /** Claims all available rewards. */
    guildHuntingReward(fields: object): { rewardInfo: RewardInfo };
  }
  interface Pushes {
    guildBoss: Hunt;
    guildBossChange: Partial<Hunt>;
  }
}
