/*
 * Runs the curio shops: it checks access, draws the goods behind the cabinet doors and prepares
 * what the client may see of them. Goods are stored with the player in `curios.cabinets` and stay
 * the same until a redraw is requested, so a look and a later purchase meet the same content. The
 * reports to the client are built from this stored state.
 */
import type { CuriosNews, ShopCache, SlotInfo } from '../../src/growth/curios/messages';
import { SlotKind } from '../../src/growth/curios/messages';
import type { CuriosShopRow } from '../../src/growth/curios/rules';
import type { Context } from '../core/Context';
import { Refusal } from '../core/Feature';
import { whole } from '../core/fields';
import { pick } from '../core/pick';
import type { Stack } from '../items/counts';
import { conditionsHold } from '../unlock';
import { isOpen } from './owned';

export const CABINETS = 3;
const SLOTS = 3;
const [CURIO, PIECE] = [24, 25];

/** Draws the content of a slot: its quality with the probabilities shown to the player, then a random item. */
export function drawSlot(random: () => number, { rateShow, goods }: CuriosShopRow, cabinet: number): Stack {
  // Each quality has its own rate for each cabinet, so the same shop can have different odds
  // behind each door.
  const quality = pick(random, Object.keys(rateShow!).map(Number), (each) => rateShow![each][cabinet]);
  const { id, count } = pick(random, goods[quality], ({ weight }) => weight);
  return { id, count };
}

const newGoods = (context: Context, row: CuriosShopRow): Stack[][] =>
  Array.from({ length: CABINETS }, (_, cabinet) =>
    Array.from({ length: SLOTS }, () => drawSlot(context.random, row, cabinet)),
  );

/** Returns a shop that the player may enter, or refuses. */
export function shopOf(context: Context, id: unknown): { id: number; row: CuriosShopRow } {
  const shop = whole(id, 1, 99);
  const row = context.row('CuriosShopConfig', shop);
  if (!row || !isOpen(context) || !conditionsHold(context, row.conditions)) throw new Refusal('这家铺子还没有开张');
  // Returns the checked number instead of the raw field, for use as the key into the cabinets.
  return { id: shop, row };
}

/** Content of a shop. It is drawn when the player first sees the closed doors. */
export function cabinetsOf(context: Context, shop: number, isNew = false): { goods: Stack[][]; isSeen: boolean } {
  const { cabinets } = context.player.curios;
  const row = context.row('CuriosShopConfig', shop)!;
  if (isNew || !cabinets[shop]) cabinets[shop] = { goods: newGoods(context, row), isSeen: false };
  // This is the stored object itself; a caller that sets `isSeen` on it changes the player's
  // record.
  return cabinets[shop];
}

/** The part of a shop's content that the client may know. */
export function cacheOf(context: Context, shop: number): ShopCache {
  const { goods, isSeen } = cabinetsOf(context, shop);
  const slot = ({ id }: Stack): SlotInfo => {
    const { quality = 0, type = 0 } = context.row('AssetsConfig', id) ?? {};
    return { quality, type: type === CURIO || type === PIECE ? SlotKind.CuriosPiece : SlotKind.Item };
  };
  const slots = goods.map((cabinet) => cabinet.map(slot));
  const maxQuality = Math.max(...slots.flat().map(({ quality }) => quality));
  // The best quality is told even while the doors are closed. The slots follow after a look, and
  // then with quality and kind but without item ids.
  return { shopId: shop, maxQuality, ...(isSeen && { cacheList: slots }) };
}

export function newsOf(context: Context): CuriosNews {
  const { owned, xray, bag, resCount, resLastTime } = context.player.curios;
  const shops = Object.keys(context.tables.CuriosShopConfig ?? {}).map(Number);
  return {
    curiosData: owned,
    shopCache: shops.map((shop) => cacheOf(context, shop)),
    xray,
    cacheRewardCount: bag.length,
    cacheRewards: bag,
    resCount,
    resLastTime,
  };
}
