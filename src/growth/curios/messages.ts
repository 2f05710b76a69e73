import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import type { BoxStock } from './boxes';
import type { Curio } from './rules';

declare module '../../net/protocol/messages' {
  interface Requests {
    /** Opens all free boxes that the bag has use for. */
    curioBoxes(fields: object): BoxStock & { reward: RewardInfo };
    /** Buys the cabinet at `index`. With `cache` 1 it is all three of them, and the rewards wait in the bag of the shop. */
    curioSummon(fields: { shopId: number; index: number; cache: 0 | 1 }): SummonReply;
    curioLevelUp(fields: { id: number }): { curio: Curio };
    curioStarUp(fields: { id: number }): { curio: Curio };
    /** Makes the curio of its pieces. */
    curioCompose(fields: { id: number }): { curio: Curio };
    /** Takes the pieces apart that these curios have no use for. */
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
    /** A curio that came from elsewhere than the shops of the market. */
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
  /** A curio, or pieces of one. */
  CuriosPiece = 1,
  Item = 2,
}

export interface SlotInfo {
  quality: number;
  type: SlotKind;
}

/** The three cabinets of a shop, as far as the player knows them. */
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
