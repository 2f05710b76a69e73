import type { RewardInfo } from '../../ui/popups/rewards/rewardList';

declare module '../../net/protocol/messages' {
  interface Pushes {
    /** The result of claiming a gift bag of the host. */
    giftBagResult: { result: number; rewardInfo?: RewardInfo } | undefined;
  }
}
