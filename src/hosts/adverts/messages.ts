import type { RewardInfo } from '../../ui/popups/rewards/rewardList';

/** The reward for an advert. */
export interface AdReward {
  result: number;
  adId: number;
  time: number;
  /** How often the advert was watched today, if the server reports it. */
  count?: number;
  rewardInfo: RewardInfo;
}

declare module '../../net/protocol/messages' {
  interface Requests {
    /** Reports the result of an advert. */
    advertResult(fields: { id: number; status: number; msg: unknown }): object;
    /** For a repeated claim with the same key, the server sends the same answer without granting the reward again. */
    advertReward(fields: { id: number; key: number }): AdReward;
  }
}
