import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import type { BoxStock } from './boxes';
import type { Curio } from './rules';

declare module '../../net/protocol/messages' {
  interface Requests {
    /** Opens all free boxes for which the bag has space. */
    curioBoxes(fields: object): BoxStock & { reward: RewardInfo };
    /** Buys the cabinet at `index`. With `cache` 1, buys all three and puts the contents into the shop's bag. */
    curioSummon(fields: { shopId: number; index: number; cache: 0 | 1 }): SummonReply;
    curioLevelUp(fields: { id: number }): { curio: Curio };
    curioStarUp(fields: { id: number }): { curio: Curio };
    /** Makes the curio of its pieces. */
    curioCompose(fields: { id: number }): { curio: Curio };
    /** Dismantles the surplus fragments of these curios. */
    curioDecompose(fields: { ids: number[] }): { rewardInfo: RewardInfo };
    /** Reveals the content of a shop's cabinets. */
    curioEye(fields: { shopId: number }): { xray: number; cache: ShopCache };
    /** Replaces revealed cabinets by new ones. */
    curioPass(fields: { shopId: number }): { cache: ShopCache };
    /** Claims goods of automatic purchases. `decompose` also dismantles useless pieces. */
    curioBag(fields: { decompose: boolean }): { rewardInfo: RewardInfo };
  }
  interface Pushes {
    curios: CuriosNews;
    /** A curio that was not obtained in the market. */
    curioGained: { curiosData: Curio };
  }
}

/** The player's complete curio data. */
export interface CuriosNews extends BoxStock {
  curiosData: Curio[];
  shopCache: ShopCache[];
  /** Eye energy. A reveal needs 10000. */
  xray: number;
  /** Number of unclaimed goods from automatic purchases, and the goods. */
  cacheRewardCount: number;
  cacheRewards: Stack[];
}

export enum SlotKind {
  /** A curio or its fragments. */
  CuriosPiece = 1,
  Item = 2,
}

export interface SlotInfo {
  quality: number;
  type: SlotKind;
}

/** The three cabinets of a shop, with the contents that the player knows. */
export interface ShopCache {
  shopId: number;
  /** Content by cabinet after a reveal. */
  cacheList?: SlotInfo[][];
  /** Highest quality in the shop. */
  maxQuality: number;
}

export interface SummonReply {
  xray: number;
  shopId: number;
  cache: ShopCache;
  cacheRewardCount: number;
  reward: RewardInfo;
  /** Goods of each cabinet. */
  result: Stack[][];
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    /** Without an id, several curios have changed. */
    CURIOS_PROP_UPDATE: [id?: number];
    CURIOS_DETAIL: [id: number];
  }
}
