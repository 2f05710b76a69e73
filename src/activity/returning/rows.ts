import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { Deed } from '../../ui/values/deeds';
import type { SignInRow } from '../base/signIn/rules';

/** Types of the activities for recovering rewards and for returning players. */
export const [FIND_BACK, RETURNING] = [55, 56];

/** Ways to recover a missed reward. */
export enum Way {
  Buy = 1,
  Claim = 2,
  /** By repeating the action once, which gives the rewards of all days. */
  Earn = 3,
  /** By claiming what a privilege would have given. */
  Privilege = 4,
}

/** A recoverable reward. It is given once per missed day. */
export interface WelfareRow {
  activityId: number;
  recoverId: number;
  type: Way;
  name: number;
  rewards: Stack[];
  /** In jade. */
  recoverCost?: number;
  /** Jump id of the action, and its kind. */
  jumpId?: number;
  kind?: Deed;
  /** Number of times it gives more; default 1. */
  times?: number;
  icon?: string;
  /** Rewards on the page of multiplied activities. */
  rewardShow?: Stack[];
  /** Pack of the welfare event. While that event runs, the pack must be free or sold out first. */
  giftId?: number;
  /** Privilege card that the player must have had when his absence began. */
  card?: number;
}

/** Goods of the exchange shop. Some of them are offered each day. */
export interface GoodRow {
  activityId: number;
  rewardId: number;
  reward: Stack;
  /** In jade. Free ones are offered every day. */
  cost: number;
  limit: number;
  limitType?: number;
}

/** Groups of the daily specials. */
export enum DailySpecialType {
  superValue = 1,
  limit = 2,
  /** Bundle of all offers of type 2. */
  allLimitBuy = 3,
}

export interface EventOffer {
  shopId: number;
  limit: number;
  limitType: number;
  /** The group of a daily offer. Offers without a group are packs. */
  special?: DailySpecialType;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/returning': {
      /** A pack's tag is its page. */
      ShopConfig: Rows<{ tag: number }>;
      ActivityShopConfig: Rows<Rows<EventOffer>>;
      ActivityBaseConfig: {
        /** Maximum number of missed days that count, for each event. */
        activity56Max?: number;
        activity55Max?: number;
        /** Gift on a new server. */
        activity56New?: Stack[];
      };
      /** By activity, then by `recoverId`. */
      Activity55Config: Rows<Rows<WelfareRow>>;
      Activity56WelfareConfig: Rows<Rows<WelfareRow>>;
      /** By activity, then by day. */
      Activity56SignInConfig: Rows<Rows<SignInRow & { activityId: number }>>;
      /** By activity, then by `rewardId`. */
      Activity56ShopConfig: Rows<Rows<GoodRow>>;
    };
  }
}
