import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { hasFreePack, type PackRow, packRows } from '../../ui/shop/packs';
import { tasksWait } from '../../ui/tasks/TaskList';
import { taskListOf } from '../base/tables';
import { ActivityFuluData } from './ActivityFuluData';
import { COIN } from './rows';

/** Key that hides the shop's red dot after a visit until the next login. */
export const LOOKED = 'FuluShop';

const offersOf = ({ id }: ActivityFuluData) => records(GameModules.Config.ActivityShopConfig?.[id]);

/** Shop entries without a name are sold for coins. */
export const packsOf = (data: ActivityFuluData): PackRow[] =>
  packRows(offersOf(data), (shopId) => data.getBuyRecordCount(shopId), data.id).filter(({ name }) => name);

const running = (): ActivityFuluData | null => {
  const data = ActivityFuluData.getActivityData();
  return data && data.getActivityTimeRemaining() > 0 ? data : null;
};

export function packWaits(): boolean {
  const data = running();
  return !!data && hasFreePack(packsOf(data));
}

export function drawWaits(): boolean {
  const data = running();
  return !!data && GameModules.ItemModel.GetItemCount(data.getPanelConfig()?.consume ?? 0) > 0;
}

/** Whether the reward for a number of draws can be claimed. */
export const rewardWaits = (): boolean => !!running()?.drawReward.isWaiting;

export function taskWaits(): boolean {
  const data = running();
  return !!data && tasksWait(taskListOf(data.id));
}

/** Whether the player can afford something in the shop and has not visited it. */
export function shopWaits(): boolean {
  const data = ActivityFuluData.getActivityData();
  if (!data || GameModules.TemporaryRecordsModel?.checkLoginRecord(LOOKED)) return false;
  const coins = GameModules.ItemModel.GetItemCount(COIN);
  return offersOf(data).some(({ shopId, limit }) => {
    const row = GameModules.Config.ShopConfig?.[shopId];
    if (!row || row.name || (limit > 0 && data.getBuyRecordCount(shopId) >= limit)) return false;
    return row.cost.some(({ id, count }) => id === COIN && count <= coins);
  });
}
