import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { Deed } from '../../ui/values/deeds';
import type { SignInRow } from '../base/signIn/rules';

/** What was missed and can be found again, and the event for those who were away for long. */
export const [FIND_BACK, RETURNING] = [55, 56];

/** How the player comes by something that he has missed. */
export enum Way {
  Buy = 1,
  Claim = 2,
  /** He does it once more, and gets it for all the days. */
  Earn = 3,
  /** He takes what a privilege would have brought him. */
  Privilege = 4,
}

/** Something that was missed. What it brings is given once for each day. */
export interface WelfareRow {
  activityId: number;
  recoverId: number;
  type: Way;
  name: number;
  rewards: Stack[];
  /** In jade. */
  recoverCost?: number;
  /** Where it is earned again, and by what. */
  jumpId?: number;
  kind?: Deed;
  /** So often it brings more; once when nothing is said. */
  times?: number;
  icon?: string;
  rewardShow?: Stack[];
  /** A pack of the welfare event. While that one runs, it must be free or sold out before. */
  giftId?: number;
  /** Only for those who hold this card when they come back. */
  card?: number;
}

/** Something in the exchange shop. Each day some of them are on offer. */
export interface GoodRow {
  activityId: number;
  rewardId: number;
  reward: Stack;
  /** In jade; nothing is free, and there every day. */
  cost: number;
  limit: number;
  limitType?: number;
}

/** Groups of the daily specials. */
export enum DailySpecialType {
  superValue = 1,
  limit = 2,
  /** All of the second group together. */
  allLimitBuy = 3,
}

export interface EventOffer {
  shopId: number;
  limit: number;
  limitType: number;
  /** The group of a daily special; all others are packs. */
  special?: DailySpecialType;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/returning': {
      /** A pack's tag is its page. */
      ShopConfig: Rows<{ tag?: number }>;
      ActivityShopConfig: Rows<Rows<EventOffer>>;
      ActivityBaseConfig: {
        /** So many missed days count at most, for the event and for what is found again. */
        activity56Max?: number;
        activity55Max?: number;
        /** What waits on a new server. */
        activity56New?: Stack[];
      };
      /** By activity and `recoverId`. */
      Activity55Config: Rows<Rows<WelfareRow>>;
      Activity56WelfareConfig: Rows<Rows<WelfareRow>>;
      /** By activity and day. */
      Activity56SignInConfig: Rows<Rows<SignInRow & { activityId: number }>>;
      /** By activity and `rewardId`. */
      Activity56ShopConfig: Rows<Rows<GoodRow>>;
    };
  }
}
