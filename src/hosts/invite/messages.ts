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

/** A reply without rewards means that nothing was claimed. Servers use either name. */
export interface Claimed {
  rewardInfo?: RewardInfo;
  rewards?: RewardInfo;
}

declare module '../../net/protocol/messages' {
  interface Requests {
    invited(fields: object): Invited;
    firstInviteReward(fields: object): Claimed;
    dayShareReward(fields: object): Claimed;
    inviteReward(fields: { id: number }): Claimed;
    shared(fields: object): Shares;
    shareReward(fields: { id: number }): Claimed;
    allShareRewards(fields: object): Claimed & { record?: number[] };
    /** The server calculates the amount itself. */
    inviteRebate(fields: { userId: string; count: number }): Claimed;
  }
  interface Pushes {
    /** Missing members are unchanged. */
    inviteInfo: {
      totalInvite?: Shares;
      rebateData?: { rebateRate: number; maxWelfare: number };
      /** Whether the rewards for the first friend and for today were claimed. */
      first?: boolean;
      dailyReward?: boolean;
    };
  }
}
