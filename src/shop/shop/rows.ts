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

/** The pages of the shop that its rows name. */
export enum ShopTab {
  Diamonds = 1,
  Goods = 2,
  Special = 3,
  Limited = 4,
  /** Only members of a guild find it. */
  Guild = 5,
  /** On no page: the fishing screen sells it. */
  Baits = 12,
  Exchange = 16,
  /** The coins of the top arena buy it, in its own window. */
  TopArena = 19,
  /** On no page: they have a window of their own. */
  FirstRecharge = -3,
  Packs = -4,
  ChainSteps = -5,
  Cards = -6,
  GrowingCards = -7,
  /** Sold by activities, as often as each of them says. */
  Activities = -8,
  /** The windows that show it sell it, such as looks. */
  Elsewhere = -9,
  /** Packs and the pass of the top arena. */
  TopArenaPacks = -10,
}

/** Privilege cards: for life, for a month, and for those who mine, fish and till. */
export enum Card {
  Lifetime = 11000001,
  Month = 11000002,
  Mine = 11000007,
  Fishing = 11000009,
  Land = 11000012,
}
export const MonthIdList: number[] = [Card.Lifetime, Card.Month, Card.Mine, Card.Fishing, Card.Land];

/** When the count of purchases begins anew. */
export enum LimitType {
  Daily = 1,
  Weekly = 2,
  Monthly = 3,
  Once = 4,
  /** While the event lasts that sells it. */
  Event = 6,
}

/** Something that a shop sells. What has a `payId` above 0 is paid with money; the id is that of the entry. */
export interface ShopRow extends BaseRow {
  /** The page that sells it. */
  tab: number;
  type?: ShopType | number;
  /** Its group on the page; of a limited pack the theme. */
  tag?: number;
  priority: number;
  limitType?: LimitType | number;
  conditions?: Condition[];
  showConds?: Condition[];
  /** Seconds from the moment when the conditions hold until it is on sale. */
  cd?: number;
  preId?: number;
  /** What comes besides; of a card each day. */
  extraRewards?: Stack[];
  /** What the first purchase brings besides. */
  firstRewards?: Stack[];
  /** Its worth in percent of the price. */
  showMultiple?: number;
  icon?: string;
  /** The first purchase brings twice as much. */
  isDouble?: number;
  duplicateCheckItems?: number[];
}

/** What a step of a chain asks for. */
export enum ChainStep {
  Payment = 1,
  Advert = 2,
  Free = 3,
}

/** A step of a chain: what is bought, watched or simply taken before the next one opens. */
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
  /** Yuan, and cents abroad. */
  priceR: number;
  priceD: number;
  priceNT?: number;
}
