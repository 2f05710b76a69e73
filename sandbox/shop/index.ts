/*
 * Sells shop entries for items and offers limited packs when a player runs short of something. A
 * purchase passes from `isOffered` through `checkSale` and the payment to `goodsOf`, which counts
 * it and calls the `bought` hooks; the one here removes a used pack and advances a chain. The
 * `answered` hook looks at the player's state after a request and may add offers. Packs store
 * their end in seconds, while the clock and the chains use milliseconds.
 */
import { records } from '../../src/core/config/rows';
import { Item } from '../../src/core/ids';
import { recordOf } from '../../src/growth/base/records';
import { upgradeCost } from '../../src/growth/mounts/rules';
import { Stage } from '../../src/modes/island/constants';
import { momentAt } from '../../src/modes/island/course';
import { type ShopRow, ShopTab, ShopType } from '../../src/shop/shop/rows';
import { costOf, themeOf } from '../../src/shop/shop/rules';
import { isStageOnSale } from '../activity';
import { guildOf } from '../alliance/guilds';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { amount, fieldsOf, whole } from '../core/fields';
import { countOf, give, type Stack, take } from '../items/counts';
import { isWithPedlar } from '../mine/pedlar';
import { isSeasonOn } from '../topArena/state';
import { chainRecords, endChains, isStepOnSale, offerChains, stepPaid, takeStep } from './chains';
import { boughtOf, checkSale, counts, goodsOf, shopRow } from './purchases';

declare module '../core/records' {
  interface Player {
    /** Personal offers, with the time in seconds at which each ends. */
    packs: { id: number; expireTime: number }[];
  }
}

const MOST_ID = 2 ** 31;
const MOST_ENTRIES = 50;
/**
 * In seconds, so two hours.
 */
const PACK_TIME = 7200;
/**
 * Themes of packs, matched with `tag` in the shop table by `offerPack`.
 */
const [KEYS_ARE_SHORT, SAND_IS_SHORT, MOUNT_STONES_ARE_SHORT] = [99, 7, 2];
/** The price of the cheapest item for star sand. */
const SAND_FOR_A_GEM = 10;

/** Buys an entry with items and returns the goods. */
function buy(context: Context, id: number, count: number): Stack[] {
  const row = shopRow(context, id);
  // Entries with a `payId` are paid with money and can't be had through this path.
  if (!row || (row.payId ?? 0) > 0 || !isOffered(context, row)) throw new Refusal('暂时无法购买');
  checkSale(context, row, count);
  // The price depends on the number bought so far, so it must be worked out before `goodsOf`
  // raises that number.
  take(context, costOf(row, boughtOf(context, id), count));
  return goodsOf(context, row, count);
}

const isPack = ({ type }: ShopRow): boolean => type === ShopType.LimitedPack || type === ShopType.OtherLimitedPack;

/** Whether an entry is for sale for this player now. Most are for everyone. */
export function isOffered(context: Context, row: ShopRow): boolean {
  const { player, now } = context;
  if (row.tab === ShopTab.ChainSteps) return isStepOnSale(context, row.id);
  if (row.tab === ShopTab.TopArenaPacks) return isSeasonOn(context);
  if (row.tab === ShopTab.IslandPacks) return momentAt(context.tables, now)?.stage === Stage.Fight;
  if (row.tab === ShopTab.Guild) return !!guildOf(context, player.id);
  if (row.tab === ShopTab.GrowingCards) return isStageOnSale(context, row.id);
  // An entry that the pedlar does carry goes on to the last check, as it may also be a limited
  // pack.
  if (row.tab === ShopTab.Elsewhere && !isWithPedlar(context, row.id)) return false;
  // A limited pack needs a running offer of its own; other entries that get this far are for sale.
  return !isPack(row) || player.packs.some(({ id, expireTime }) => id === row.id && expireTime * 1000 > now);
}

/** Offers the pack of a theme, unless it is already offered. */
function offerPack(context: Context, theme: number): void {
  const { player, tables, now, push } = context;
  const rows = records(tables.ShopConfig);
  const row = rows.find((one) => isPack(one) && one.tag === theme);
  const second = Math.floor(now / 1000);
  // Expired offers go first, otherwise an old one would prevent the same pack from being offered
  // again.
  player.packs = player.packs.filter(({ expireTime }) => expireTime > second);
  if (!row || player.packs.some(({ id }) => id === row.id)) return;
  // At 1,000,999 ms, `second` is 1000 and the offer ends at 8200.
  const pack = { id: row.id, expireTime: second + PACK_TIME };
  player.packs.push(pack);
  push('limitedPackage', pack);
}

/** Whether the player has just used up his star sand for gems. */
const sandIsShort = (context: Context, shopId: unknown): boolean =>
  countOf(context, Item.StarSand) < SAND_FOR_A_GEM &&
  !!shopRow(context, whole(shopId, 1, MOST_ID))?.cost.some(({ id }) => id === Item.StarSand);

/** Whether the player cannot pay the next level of a mount. */
function mountStonesAreShort(context: Context, uid: unknown): boolean {
  const mount = recordOf(context.player.mounts.data, Number(uid));
  const cost = mount && upgradeCost(context.tables, mount);
  // An unknown mount, or one without a further upgrade cost, gives false and brings no offer.
  return !!cost && countOf(context, cost.id) < cost.count;
}

/** Shops for items, and special offers when an item runs out. */
export const shop: Feature = {
  // Fills in the fields that a player doesn't have yet and keeps existing values.
  prepare(player) {
    player.purchases ??= {};
    player.packs ??= [];
    player.chains ??= {};
  },
  record: (context) => ({
    shopInfo: { pack: context.player.packs, chainPack: chainRecords(context) },
    rechargeInfo: { records: counts(context) },
  }),
  newDay: (context) => ({ records: counts(context) }),
  entered: offerChains,
  tick: endChains,
  answered(context, name, { id, uid }) {
    // A request can change what the conditions measure, for example the level, so chains are
    // checked again after it.
    offerChains(context);
    if (name === 'mountUpgrade' && mountStonesAreShort(context, uid)) offerPack(context, MOUNT_STONES_ARE_SHORT);
    if (name === 'buy' && sandIsShort(context, id)) offerPack(context, SAND_IS_SHORT);
    if (name === 'openBox' && !countOf(context, Item.BoxKey)) offerPack(context, KEYS_ARE_SHORT);
  },
  /** Remove a purchased special offer. */
  bought(context, { shopId }) {
    // Removing the pack here makes each offer good for one purchase, after which `isOffered`
    // refuses it.
    const { player } = context;
    player.packs = player.packs.filter(({ id }) => id !== shopId);
    stepPaid(context, shopId);
  },
  requests: {
    buy: (context, { id, count }) => ({
      rewardInfo: give(context, buy(context, whole(id, 1, MOST_ID), amount(count))),
    }),
    buySeveral(context, { require }) {
      // Entries after the fiftieth are ignored without a refusal; the `ids` in the answer name
      // only those that were bought.
      const wanted = Object.entries(fieldsOf(require)).slice(0, MOST_ENTRIES);
      const goods = wanted.flatMap(([id, count]) => buy(context, whole(Number(id), 1, MOST_ID), whole(count, 1, 99)));
      return { ids: wanted.map(([id]) => Number(id)), rewardInfo: give(context, goods) };
    },
    chainPackReward: (context, { id, index }) => ({
      rewardInfo: takeStep(context, whole(id, 1, MOST_ID), whole(index, 1, MOST_ENTRIES)),
    }),
    // The client names an id and `themeOf` turns it into a theme. The pack itself arrives by push,
    // so the answer is empty.
    triggerPackage(context, { id }) {
      const theme = themeOf(whole(id, 1, MOST_ID));
      if (theme === undefined) throw new Refusal('参数错误');
      offerPack(context, theme);
      return {};
    },
  },
};
