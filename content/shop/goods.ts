import { Item } from '../../src/core/ids';
import { LimitType, type ShopRow, ShopTab, ShopType } from '../../src/shop/shop/rows';
import type { Items } from '../kit/rows';
import { fromLevel } from '../systems';

/** An entry as a designer thinks of it. */
export interface Offer extends Partial<Omit<ShopRow, 'name' | 'cost' | 'rewards' | 'firstRewards' | 'extraRewards'>> {
  id: number;
  tab: number;
  /** Without one it is called like its first reward. */
  called?: string;
  gives: Items;
  /** What the first purchase brings besides. */
  first?: Items;
  /** What a card brings each day. */
  daily?: Items;
  /** Items; nothing is free. */
  costs?: Items;
  /** Yuan, in place of items. */
  yuan?: number;
}

/** A thing, how many of it, what they cost, and how often that can be bought; a level where it has one of its own. */
type Line = readonly [item: number, count: number, price: number, period: LimitType, limit: number, level?: number];

/** Things that are sold for one kind of money, with ids in a row. */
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

/** The same on the page of the shop where jade buys what makes something grow. It is seen from a level on. */
export const forJade = (firstId: number, opens: number, lines: readonly Line[]): Offer[] =>
  lines.map((line, i) => ({
    ...soldFor(Item.Jade, firstId + i, [line], { tab: ShopTab.Diamonds })[0],
    showConds: fromLevel(line[5] ?? opens),
  }));

/** The sides of a pass, for money. All that they bring lies in its levels. */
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

/** What the shop gives away every day. */
export const dailyGift = (id: number, opens: number, called: string, gives: Items): Offer => ({
  id,
  tab: ShopTab.Limited,
  called,
  tag: 1,
  gives,
  limitType: LimitType.Daily,
  limit: 1,
  showConds: fromLevel(opens),
});

/** Comes when something runs short. The theme is that of its picture. */
export const shortPack = (theme: number, called: string, gives: Record<number, number>): Offer => ({
  id: 12_000_000 + theme,
  tab: ShopTab.Packs,
  type: ShopType.LimitedPack,
  tag: theme,
  called,
  gives: { ...gives, [Item.Jade]: 120 },
  yuan: 12,
  showMultiple: 600,
});

/** The rows of `ActivityShopConfig` for what an activity sells. Each run counts anew, so what returns is never limited for life. */
export const soldBy = (offers: readonly Offer[]) =>
  Object.fromEntries(
    offers.map(({ id, limit = 1, limitType = LimitType.Event }) => [id, { shopId: id, limit, limitType }]),
  );
