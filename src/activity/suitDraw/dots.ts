import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { hasFreePack, type PackRow, packRows } from '../../ui/shop/packs';
import { ActivityFashionDrawData } from './ActivityFashionDrawData';
import { THREAD, Times } from './rows';

/** Key that hides the red dot after a visit until the next login. */
export const LOOKED = 'FashionDraw';

export const packsOf = (data: ActivityFashionDrawData): PackRow[] =>
  packRows(records(GameModules.Config.ActivityShopConfig?.[data.id]), (id) => data.getBuyRecordCount(id), data.id);

/** Whether a box reward is available, or the player can pay for many draws, or has received the first thread. */
export function drawWaits(): boolean {
  const data: ActivityFashionDrawData | null = ActivityFashionDrawData.getActivityData();
  if (!data) return false;
  const { ItemModel: items, TemporaryRecordsModel: seen } = GameModules;
  const isWorthIt = data.pools.some(({ type, cost: { [Times.Many]: cost } }) => {
    const isEnough = !!cost && items.checkItemEnough(cost.id, cost.count, false);
    return isEnough || data.boxesOf(type).some(data.isBoxWaiting);
  });
  return isWorthIt || (!seen.checkLoginRecord(LOOKED) && items.GetItemCount(THREAD) > 0);
}

export function giftWaits(): boolean {
  const data: ActivityFashionDrawData | null = ActivityFashionDrawData.getActivityData();
  return !!data && hasFreePack(packsOf(data));
}
