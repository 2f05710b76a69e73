import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { parseMarkup } from '../../engine';
import { CostType } from '../currency';
import type { Stack } from '../rows';
import type { CostButton } from '../trade/CostButton';

/** A pack for sale, with its purchase limit per period. */
export interface PackOffer {
  shopId: number;
  /** 0: no reset. */
  limitType: number;
  limit: number;
}

/** A pack for sale, with the number of purchases so far. */
export interface PackRow extends PackOffer {
  /** Id of the activity that sells it; 0 for a shop. */
  id: number;
  name: number;
  rewards: readonly Stack[];
  /** Above 0, the pack costs real money. */
  payId: number;
  buyRecord: number;
  /** Value in percent of the price. */
  showMultiple?: number;
  /** Lower values are shown first, in shops that use it. */
  priority?: number;
}

export const leftOf = ({ limit, buyRecord }: PackRow): number => Math.max(0, limit - buyRecord);
export const canBuy = (pack: PackRow): boolean => !pack.limitType || leftOf(pack) > 0;
export const costOfPack = (shopId: number): Stack | undefined => GameModules.ShopModel?.getShopItemCost(shopId, 1)[0];
export const isFreePack = ({ shopId, payId }: PackRow): boolean => !payId && !costOfPack(shopId);

/** Whether a free pack is left, which shows a red dot. Packs without a period can still be taken afterwards. */
export const isFreeNow = (pack: PackRow): boolean => leftOf(pack) > 0 && isFreePack(pack);

/** Sorts available packs before sold-out ones. */
const packSort = (a: PackRow, b: PackRow): number => Number(canBuy(b)) - Number(canBuy(a)) || a.shopId - b.shopId;

/** Like `packSort`, but sorts by `priority` instead of the id. */
export const byPriority = (a: PackRow, b: PackRow): number =>
  Number(canBuy(b)) - Number(canBuy(a)) || (a.priority ?? 0) - (b.priority ?? 0) || a.shopId - b.shopId;

/** Creates sorted rows from offers. Skips offers without a shop entry. */
export function packRows(offers: readonly PackOffer[], bought: (shopId: number) => number, id = 0): PackRow[] {
  const rows = offers.flatMap(({ shopId, limit, limitType }): PackRow[] => {
    const row = GameModules.Config.ShopConfig?.[shopId];
    if (!row) return [];
    const { name = 0, rewards, payId = 0, showMultiple, priority } = row;
    return [{ id, shopId, limit, limitType, name, rewards, payId, showMultiple, priority, buyRecord: bought(shopId) }];
  });
  return rows.sort(packSort);
}

export const hasFreePack = (packs: readonly PackRow[]): boolean => packs.some(isFreeNow);

const [SOME, NONE] = ['#3c9328', '#c73c38'];
/** Purchase limit with the remaining number of purchases, as exchange shops show it. Empty without a limit. */
export function limitFlow(limitType: number, left: number) {
  const word = GameConst.ShopLimitTypeLangConfig[limitType];
  return parseMarkup(word ? `${text(word)}:<font color="${left ? SOME : NONE}">${left}</font>` : '');
}

export function showPrice(button: CostButton, { id, payId = 0 }: { id: number; payId?: number }): void {
  const cost = costOfPack(id);
  if (payId > 0) button.setPriceById(payId);
  else if (!cost) button.setFree();
  else button.setCostData({ costType: CostType.Prop, costId: cost.id, costCount: cost.count });
}

/**
 * Starts a payment for packs that cost real money, otherwise buys in the shop. Also accepts payment ids without a shop entry. Returns false if
 * there is neither.
 */
export function buyPack(id: number): boolean {
  const { ShopConfig, PayConfig } = GameModules.Config;
  const row = ShopConfig?.[id];
  const payId = row ? row.payId : PayConfig?.[id] && id;
  if (payId) GameModules.RechargeModel?.sendRecharge(payId);
  else if (row) GameModules.ShopModel?.sendBuyItem(id);
  else return false;
  return true;
}
