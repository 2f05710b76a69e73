import { GameModules } from '../../core/modules/GameModules';
import type { ShopRow } from '../rows';
import type { ShopEntry } from './CommonExchangeShopPanel';

/** A row of `ShopConfig` for an exchange shop. A limit of 0 or less means none, whatever its period. */
export const entryFrom = <Row extends ShopRow & { limitType?: number }>(row: Row): Row & ShopEntry => ({
  ...row,
  limitType: row.limit > 0 ? (row.limitType ?? 0) : 0,
});

/** The goods of a shop tab that the player has already unlocked. */
export const exchangesOf = (tab: number): ShopEntry[] =>
  GameModules.ShopModel.getCfgListByTab(tab)
    .filter(({ showConds = [] }) => GameModules.UnlockSystem.checkConditions(showConds))
    .map(entryFrom);

/** Whether an item is not sold out, the player can use it, and he can pay for it. */
export const canExchange = ({ id, cost, limit }: Pick<ShopEntry, 'id' | 'cost' | 'limit'>): boolean =>
  !(limit > 0 && GameModules.RechargeModel.getBuyCount(id) >= limit) &&
  GameModules.ShopModel.isUseful(id) &&
  GameModules.ItemModel.checkItemsEnough(cost, false);
