import { Item } from '../../src/core/ids';
import { LimitType, type ShopRow, ShopTab, ShopType } from '../../src/shop/shop/rows';
import type { Items } from '../kit/rows';
import { fromLevel } from '../systems';

/** The short form of a shop entry, for designers. */
export interface Offer extends Partial<Omit<ShopRow, 'name' | 'cost' | 'rewards' | 'firstRewards' | 'extraRewards'>> {
  id: number;
  tab: number;
  /** The default name is that of the first reward. */
  called?: string;
  gives: Items;
  /** Additional items for the first purchase. */
  first?: Items;
  /** The daily reward of a card. */
  daily?: Items;
  /** Items; nothing is free. */
  costs?: Items;
  /** The price in yuan, instead of items. */
  yuan?: number;
}

/** Shows the value of a pack in percent of its price. The build calculates the number (`ribbons.ts`). */
export const RIBBON = { showMultiple: 1 };

/** Item, count, price and limit, and optionally its own player level. */
type Line = readonly [item: number, count: number, price: number, period: LimitType, limit: number, level?: number];

/** Creates offers for one currency, with consecutive ids. */
export const soldFor = (
  money: number,
  firstId: number,
  lines: readonly Line[],
  more: Omit<Offer, 'id' | 'gives'>,
): Offer[] =>
  lines.map(([item, count, price, limitType, limit], i) => ({
    id: firstId + i,
    gives: { [item]: count },
    costs: { [money]: price },
    limit,
    limitType,
    ...more,
  }));

/** Creates offers for the shop page with upgrade materials for jade, which is visible from a certain level. */
export const forJade = (firstId: number, opens: number, lines: readonly Line[]): Offer[] =>
  lines.map((line, i) => ({
    ...soldFor(Item.Jade, firstId + i, [line], { tab: ShopTab.Diamonds })[0],
    showConds: fromLevel(line[5] ?? opens),
  }));

/** Creates the paid sides of a pass. Their contents are defined in the levels of the pass. */
export const passSides = (firstId: number, sides: Record<string, number>): Offer[] =>
  Object.entries(sides).map(([called, yuan], i) => ({
    id: firstId + i,
    tab: ShopTab.Activities,
    called,
    gives: {},
    yuan,
    limit: 1,
    limitType: LimitType.Once,
  }));

/** Creates a weekly free gift in the shop. Daily ones of many systems would be a chore. */
export const weeklyGift = (id: number, opens: number, called: string, gives: Items): Offer => ({
  id,
  tab: ShopTab.Limited,
  called,
  tag: 2,
  gives,
  limitType: LimitType.Weekly,
  limit: 1,
  showConds: fromLevel(opens),
});

/** Creates a pack that is offered when something is missing. The theme determines its picture. */
export const shortPack = (theme: number, called: string, gives: Record<number, number>): Offer => ({
  id: 12_000_000 + theme,
  tab: ShopTab.Packs,
  type: ShopType.LimitedPack,
  tag: theme,
  called,
  gives: { ...gives, [Item.Jade]: 120 },
  yuan: 12,
  ...RIBBON,
});

/**
 * Creates the rows of `ActivityShopConfig` for the offers of an activity. Limits apply to each run, so a lifetime limit is never used for
 * activities that return.
 */
export const soldBy = (offers: readonly Offer[]) =>
  Object.fromEntries(
    offers.map(({ id, limit = 1, limitType = LimitType.Event }) => [id, { shopId: id, limit, limitType }]),
  );
