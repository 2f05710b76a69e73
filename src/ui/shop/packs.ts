import { GameModules } from '../../core/modules/GameModules';
import { CostType } from '../currency';
import type { Stack } from '../rows';
import type { CostButton } from '../trade/CostButton';

/** What sells a pack: so many times in a period. */
export interface PackOffer {
  shopId: number;
  /** 0: without end. */
  limitType: number;
  limit: number;
}

/** A pack on sale, and how often the player has bought it. */
export interface PackRow extends PackOffer {
  /** The activity that sells it; 0: a shop. */
  id: number;
  name: number;
  rewards: readonly Stack[];
  /** Above 0 it costs money. */
  payId: number;
  buyRecord: number;
  /** Its worth in percent of the price. */
  showMultiple?: number;
  /** Some shops show first what has a lower one. */
  priority?: number;
}

export const leftOf = ({ limit, buyRecord }: PackRow): number => Math.max(0, limit - buyRecord);
export const canBuy = (pack: PackRow): boolean => !pack.limitType || leftOf(pack) > 0;
export const costOfPack = (shopId: number): Stack | undefined => GameModules.ShopModel?.getShopItemCost(shopId, 1)[0];
export const isFreePack = ({ shopId, payId }: PackRow): boolean => !payId && !costOfPack(shopId);

/** What can still be bought stands first. */
const packSort = (a: PackRow, b: PackRow): number => Number(canBuy(b)) - Number(canBuy(a)) || a.shopId - b.shopId;

/** The same, but otherwise in the order that the shop wants, whatever the ids are. */
export const byPriority = (a: PackRow, b: PackRow): number =>
  Number(canBuy(b)) - Number(canBuy(a)) || (a.priority ?? 0) - (b.priority ?? 0) || a.shopId - b.shopId;

/** The packs behind some offers, in the order in which they are shown. Offers whose entry no shop has are left out. */
export function packRows(offers: readonly PackOffer[], bought: (shopId: number) => number, id = 0): PackRow[] {
  const rows = offers.flatMap(({ shopId, limit, limitType }): PackRow[] => {
    const row = GameModules.Config.ShopConfig?.[shopId];
    if (!row) return [];
    const { name = 0, rewards, payId = 0, showMultiple, priority } = row;
    return [{ id, shopId, limit, limitType, name, rewards, payId, showMultiple, priority, buyRecord: bought(shopId) }];
  });
  return rows.sort(packSort);
}

export const hasFreePack = (packs: readonly PackRow[]): boolean =>
  packs.some((pack) => canBuy(pack) && isFreePack(pack));

export function showPrice(button: CostButton, { id, payId = 0 }: { id: number; payId?: number }): void {
  const cost = costOfPack(id);
  if (payId > 0) button.setPriceById(payId);
  else if (!cost) button.setFree();
  else button.setCostData({ costType: CostType.Prop, costId: cost.id, costCount: cost.count });
}

/** Money goes through the payment, everything else through the shop. Answers whether there is such an entry. */
export function buyPack(shopId: number): boolean {
  const row = GameModules.Config.ShopConfig?.[shopId];
  if (!row) return false;
  if ((row.payId ?? 0) > 0) GameModules.RechargeModel?.sendRecharge(row.payId!);
  else GameModules.ShopModel?.sendBuyItem(shopId);
  return true;
}
