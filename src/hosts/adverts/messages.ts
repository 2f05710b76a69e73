import type { RewardInfo } from '../../ui/popups/rewards/rewardList';

/** What an advert has brought. */
export interface AdReward {
  result: number;
  adId: number;
  time: number;
  /** How many count today, where the server says it. */
  count?: number;
  rewardInfo: RewardInfo;
}

declare module '../../net/protocol/messages' {
  interface Requests {
    /** How showing it went. */
    advertResult(fields: { id: number; status: number; msg: unknown }): object;
    /** A claim with a key that is known already is answered again, and brings nothing more. */
    advertReward(fields: { id: number; key: number }): AdReward;
  }
}
