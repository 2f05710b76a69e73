import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { ChainRecord, PackRecord } from './PackModel';

declare module '../../net/protocol/messages' {
  interface Requests {
    buy(fields: { id: number; count: number }): { rewardInfo: RewardInfo };
    /** Entry → how often. */
    buySeveral(fields: { require: Record<number, number> }): { ids: number[]; rewardInfo: RewardInfo };
    /** Asks for the pack that helps out of a shortage. It comes by itself. */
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
    /** The offers that run, and which of them to show. */
    LIMIT_PACKAGE_UPDATE: [offers: PackRecord[], shown: number | undefined];
  }
}
