import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { ChainRecord, PackRecord } from './PackModel';

declare module '../../net/protocol/messages' {
  interface Requests {
    buy(fields: { id: number; count: number }): { rewardInfo: RewardInfo };
    /** Entry → number. */
    buySeveral(fields: { require: Record<number, number> }): { ids: number[]; rewardInfo: RewardInfo };
    /** Requests a pack for a missing item. It arrives as a push. */
    triggerPackage(fields: { id: number; param: number }): object;
    chainPackReward(fields: { id: number; index: number }): { rewardInfo: RewardInfo };
    monthCardRewards(fields: { id: number }): { rewardInfo: RewardInfo };
  }
  interface Pushes {
    limitedPackage: PackRecord;
    chainPackage: ChainRecord;
    buyCounts: { records: Record<number, number> };
  }
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    /** Whether a chain is through. */
    SHOP_CHAIN_PACK_UPDATE: [isOver?: boolean];
    /** The active offers, and those to show. */
    LIMIT_PACKAGE_UPDATE: [offers: PackRecord[], shown: number | undefined];
  }
}
