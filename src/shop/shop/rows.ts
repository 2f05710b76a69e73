import type { ShopRow as BaseRow, Condition, Stack } from '../../ui/rows';

/** Kinds of offers. */
export enum ShopType {
  DailyOffer = 2,
  WeeklyOffer = 3,
  LimitedPack = 4,
  LoopPack = 6,
  FirstRecharge = 9,
  OtherLimitedPack = 11,
  TokenPack = 14,
}

/** The tabs of the shop, as used in its table. */
export enum ShopTab {
  Diamonds = 1,
  Goods = 2,
  Special = 3,
  Limited = 4,
  /** Visible only to guild members. */
  Guild = 5,
  /** Not on a shop page; sold on the farm. */
  Farm = 6,
  /** Not on a shop page; sold in the mine. */
  Mine = 8,
  /** Not on a shop page; sold in the fishing mode. */
  Baits = 12,
  Exchange = 16,
  /** Sold for top arena coins, in a separate window. */
  TopArena = 19,
  /** Sold for ore of the island, in a separate window. */
  Island = 20,
  /** The two pages of the rivals' shop: for merit, and supplies for the map. */
  RivalRewards = 21,
  RivalSupplies = 22,
  /** Sold for lantern flowers, in a separate window. */
  Temple = 24,
  /** Not on a shop page; sold in separate windows. */
  FirstRecharge = -3,
  Packs = -4,
  ChainSteps = -5,
  Cards = -6,
  GrowingCards = -7,
  /** Sold by activities, which define their own limits. */
  Activities = -8,
  /** Sold in the windows that show the goods, such as fashion. */
  Elsewhere = -9,
  /** Packs and the pass of the top arena. */
  TopArenaPacks = -10,
  /** Packs for the island war, while there is fighting. */
  IslandPacks = -11,
}

/** Privilege cards: lifetime, monthly, and for mining, fishing and farming. */
export enum Card {
  Lifetime = 11000001,
  Month = 11000002,
  Mine = 11000007,
  Fishing = 11000009,
  Land = 11000012,
}
export const MonthIdList: number[] = [Card.Lifetime, Card.Month, Card.Mine, Card.Fishing, Card.Land];

/** Reset period of a purchase limit. */
export enum LimitType {
  Daily = 1,
  Weekly = 2,
  Monthly = 3,
  Once = 4,
  /** Until the end of the event. */
  Event = 6,
}

/** A shop entry. If `payId` is above 0, it is sold for money. */
export interface ShopRow extends BaseRow {
  /** Shop page. */
  tab: number;
  type?: ShopType | number;
  /** Group on the page; theme of a limited pack. */
  tag?: number;
  priority: number;
  limitType?: LimitType | number;
  conditions?: Condition[];
  showConds?: Condition[];
  /** Delay in seconds between meeting the conditions and the sale. */
  cd?: number;
  preId?: number;
  /** Additional goods; for a card the daily reward. */
  extraRewards?: Stack[];
  /** Additional goods of the first purchase. */
  firstRewards?: Stack[];
  /** Value in percent of the price. */
  showMultiple?: number;
  icon?: string;
  /** Doubles the first purchase. */
  isDouble?: number;
  duplicateCheckItems?: number[];
}

/** Requirement of a step in a chain. */
export enum ChainStep {
  Payment = 1,
  Advert = 2,
  Free = 3,
}

/** A step of a chain: it is bought, unlocked with an advert or free, and unlocks the next one. */
export interface ChainRow {
  id: number;
  index: number;
  type: ChainStep;
  shopId?: number;
  rewards: Stack[];
}

export interface PayRow {
  id: number;
  name: number;
  /** In yuan, and in US cents. */
  priceR: number;
  priceD: number;
  priceNT?: number;
}
