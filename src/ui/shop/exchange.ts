import { GameModules } from '../../core/modules/GameModules';
import type { ShopEntry } from './CommonExchangeShopPanel';

/** The goods of a shop tab that the player has already unlocked. */
export const exchangesOf = (tab: number): ShopEntry[] =>
  GameModules.ShopModel.getCfgListByTab(tab)
    .filter(({ showConds = [] }) => GameModules.UnlockSystem.checkConditions(showConds))
    .map((row) => ({ ...row, limitType: row.limitType ?? 0 }));

/** Whether an item is not sold out and the player can pay for it. */
export const canExchange = ({ id, cost, limit }: Pick<ShopEntry, 'id' | 'cost' | 'limit'>): boolean =>
  (!limit || GameModules.RechargeModel.getBuyCount(id) < limit) && GameModules.ItemModel.checkItemsEnough(cost, false);
