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
    /** Shows what lies in the cabinets of a shop. */
    curioEye(fields: { shopId: number }): { xray: number; cache: ShopCache };
    /** Gives up cabinets that were seen through, for new ones. */
    curioPass(fields: { shopId: number }): { cache: ShopCache };
    /** Takes what automatic purchases have brought, and with `decompose` takes those pieces apart that nobody needs. */
    curioBag(fields: { decompose: boolean }): { rewardInfo: RewardInfo };
  }
  interface Pushes {
    curios: CuriosNews;
    /** A curio that came from elsewhere than the shops of the market. */
    curioGained: { curiosData: Curio };
  }
}

/** All that the server keeps of a player's curios. */
export interface CuriosNews extends BoxStock {
  curiosData: Curio[];
  shopCache: ShopCache[];
  /** What the eye has gathered; from 10000 on it can be used. */
  xray: number;
  /** How many rewards of automatic purchases wait, and which. */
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
  /** By cabinet, once they were seen through. */
  cacheList?: SlotInfo[][];
  /** The best that is in one of them. */
  maxQuality: number;
}

export interface SummonReply {
  xray: number;
  shopId: number;
  cache: ShopCache;
  cacheRewardCount: number;
  reward: RewardInfo;
  /** What was in each cabinet. */
  result: Stack[][];
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    /** One curio, or several. */
    CURIOS_PROP_UPDATE: [id?: number];
    CURIOS_DETAIL: [id: number];
  }
}
