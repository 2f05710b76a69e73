import type { RewardInfo } from '../../ui/popups/rewards/rewardList';

/** How often somebody has invited, and which rewards for that he has taken. */
export interface Shares {
  totalCount: number;
  dayCount: number;
  record?: number[];
}

export interface Invited {
  /** So many friends have come. */
  inviteCount: number;
  /** By the number of the friend whose reward was taken. */
  inviteRewardStatus: Record<number, 1>;
  /** What friends have spent since the player was paid for it last, in yuan, by their ids. */
  inviteRebateList: Record<string, number>;
}

declare module '../../net/protocol/messages' {
  interface Requests {
    invited(fields: object): Invited;
    firstInviteReward(fields: object): { rewardInfo: RewardInfo };
    dayShareReward(fields: object): { rewards: RewardInfo };
    inviteReward(fields: { id: number }): { rewardInfo: RewardInfo };
    shared(fields: object): Shares;
    shareReward(fields: { id: number }): { rewardInfo: RewardInfo };
    allShareRewards(fields: object): { rewardInfo: RewardInfo; record: number[] };
    /** The server knows how much it is. */
    inviteRebate(fields: { userId: string; count: number }): { rewardInfo: RewardInfo };
  }
  interface Pushes {
    inviteInfo: {
      totalInvite?: Shares;
      rebateData?: { rebateRate: number; maxWelfare: number };
      /** Whether the rewards for the first friend and for today were taken. */
      first?: boolean;
      dailyReward?: boolean;
    };
  }
}
