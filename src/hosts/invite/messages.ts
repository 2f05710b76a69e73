import type { RewardInfo } from '../../ui/popups/rewards/rewardList';

/** The number of invitations, and the rewards that were claimed for them. */
export interface Shares {
  totalCount: number;
  dayCount: number;
  record?: number[];
}

export interface Invited {
  /** The number of friends who have joined. */
  inviteCount: number;
  /** The claimed rewards, by the number of the friend. */
  inviteRewardStatus: Record<number, 1>;
  /** The money in yuan that each friend has spent since the last claim, by user id. */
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
    /** The server calculates the amount itself. */
    inviteRebate(fields: { userId: string; count: number }): { rewardInfo: RewardInfo };
  }
  interface Pushes {
    inviteInfo: {
      totalInvite?: Shares;
      rebateData?: { rebateRate: number; maxWelfare: number };
      /** Whether the rewards for the first friend and for today were claimed. */
      first?: boolean;
      dailyReward?: boolean;
    };
  }
}
