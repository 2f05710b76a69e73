import type { ShopRow as BaseRow, Condition, Stack } from '../../ui/neighbours';

/** Kinds of offers. */
export enum ShopType {
  LimitedPack = 4,
  LoopPack = 6,
  FirstRecharge = 9,
  OtherLimitedPack = 11,
  TokenPack = 14,
}

/** When the count of purchases begins anew. */
export enum LimitType {
  Daily = 1,
  Weekly = 2,
  Once = 3,
  Monthly = 4,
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

/** A step of a chain: what is bought, watched or simply taken before the next one opens. */
export interface ChainRow {
  id: number;
  index: number;
  /** 1 is bought, 2 follows an advert, 3 is free. */
  type: number;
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
