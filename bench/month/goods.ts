/*
 * Spends and collects what lies outside the fights: shop goods, usable items, letters and one-time
 * gifts. The functions share no state of their own; each reads the player's current counts and
 * sends requests. In the shop, free goods and special coins come first, and jade goes last, under
 * a reserve.
 */
import { records } from '../../src/core/config/rows';
import { Item } from '../../src/core/ids';
import { LimitType, type ShopRow, ShopTab } from '../../src/shop/shop/rows';
import type { Gamer } from './Gamer';

/** Jade that the player keeps for other things than the shop. */
const RESERVE = 150;
/** The player buys no more of what he already has. */
const ENOUGH = 12;
/**
 * This and the next number are ids of shop rows, not of items.
 */
const KEYS = 1_000_101;
const HERBS = 1_000_321;
const NOT_FOR_SALE: number[] = [ShopTab.Exchange, 14];

/**
 * Looks at the first cost entry alone; a row without one counts as costing 0 jade, which makes it
 * free.
 */
const costOf = ({ cost }: ShopRow) => cost?.[0] ?? { id: Item.Jade, count: 0 };

function buy(me: Gamer, row: ShopRow, label: string, isWanted = () => true): void {
  const { id: coin, count } = costOf(row);
  // A limit of 0 or none means one purchase, and a limit of 30 is cut to 10.
  me.repeat(Math.min(row.limit || 1, 10), () => {
    return isWanted() && me.count(coin) >= count && me.ask('buy', { id: row.id, count: 1 }, 1, label);
  });
}

/** Takes free goods, spends special coins, and buys weekly goods and keys for jade. */
export function shop(me: Gamer): void {
  const rows = records(me.tables.ShopConfig).filter(({ payId = 0, tab }) => payId <= 0 && !NOT_FOR_SALE.includes(tab));
  const forJade: ShopRow[] = [];
  for (const row of rows) {
    const { id, count } = costOf(row);
    const isDaily = row.tab > 0 && row.limitType === LimitType.Daily;
    // Jade rows are put aside here. Rows priced in gold are bought when their limit is once, and
    // otherwise skipped.
    if (count && id === Item.Jade) forJade.push(row);
    else if (count && (id !== Item.Gold || row.limitType === LimitType.Once)) buy(me, row, 'buy: coins');
    else if (!count) buy(me, row, isDaily ? `daily: free goods ${row.id}` : 'buy: free');
  }
  const isUseful = ({ id, tab, limitType }: ShopRow) =>
    tab === ShopTab.Diamonds && (limitType === LimitType.Weekly || id === HERBS);
  // Evaluated again before each purchase, since the last one lowered the jade: a price of 100
  // needs 250.
  const isAffordable = (row: ShopRow) => me.count(Item.Jade) >= costOf(row).count + RESERVE;
  for (const row of forJade.filter(isUseful))
    buy(me, row, 'buy: jade', () => isAffordable(row) && me.count(row.rewards![0].id) < ENOUGH);
  for (const row of forJade.filter(({ id }) => id === KEYS)) buy(me, row, 'buy: jade', () => isAffordable(row));
}

/** Uses everything in the bag that can be opened or used. */
export function useItems(me: Gamer): void {
  for (const id of Object.keys(me.player.items).map(Number)) {
    if (!me.tables.AssetsUseConfig?.[id]) continue;
    const use = (count: number, selects: Record<number, number> | null) =>
      me.ask('useItem', { index: id, count, selects });
    // The count is read anew each round. If the plain request is refused, the whole count goes to
    // option 0.
    me.repeat(3, () => {
      const count = me.count(id);
      return count > 0 && (use(count, null) || use(count, { 0: count }));
    });
  }
}

export function readLetters(me: Gamer): void {
  const handles = me.player.mail.letters.map(({ handle }) => handle);
  if (!handles.length) return;
  // Deletion comes last, after the attachments have been requested.
  for (const name of ['readMail', 'takeMail', 'deleteMail'] as const) me.ask(name, { handles });
}

/** Gifts that each player gets once. */
export function takeGifts(me: Gamer): void {
  me.ask('commentGift');
  me.ask('changeBirth', { month: 5, day: 20 });
  for (const name of ['shared', 'dayShareReward', 'allShareRewards'] as const) me.ask(name);
  for (let type = 1; type < 6; type++) me.ask('socialReward', { type });
}
