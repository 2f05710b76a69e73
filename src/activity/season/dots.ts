import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { activityOf } from '../../ui/entries/questions';
import { hasFreePack, type PackRow, packRows } from '../../ui/shop/packs';
import { tasksWait } from '../../ui/tasks/TaskList';
import { taskListOf } from '../base/tables';
import { ActivitySeasonalLuckDrawData } from './ActivitySeasonalLuckDrawData';
import { DRAW, EXCHANGE, WEEK } from './rows';

/** Key that hides the red dot after a visit until the next login. */
export const LOOKED = 'SeasonalDraw';

const running = (): ActivitySeasonalLuckDrawData | null => {
  const data = ActivitySeasonalLuckDrawData.getActivityData();
  return data && data.getActivityTimeRemaining() > 0 ? data : null;
};

/** Whether a part of the season still runs. Their data stays for a day after their end. */
export const isSeason = (): boolean =>
  [DRAW, WEEK, EXCHANGE].map(activityOf).some((data) => data?.hasEnded() === false);

/** Whether the player can afford a draw or must choose a reward of the wheel. */
export function drawWaits(): boolean {
  const data = running();
  const cost = data?.getBaseConfig()?.cost;
  if (!data || !cost) return false;
  if (data.isHaveToBeSelectedRewards()) return true;
  const hasLooked = GameModules.TemporaryRecordsModel.checkLoginRecord(LOOKED);
  return !hasLooked && GameModules.ItemModel.GetItemCount(cost.id) >= cost.count;
}

export const packsOf = (data: ActivitySeasonalLuckDrawData): PackRow[] =>
  packRows(records(GameModules.Config.ActivityShopConfig?.[data.id]), (id) => data.getBuyRecordCount(id), data.id);

export function packWaits(): boolean {
  const data = running();
  return !!data && hasFreePack(packsOf(data));
}

export function taskWaits(): boolean {
  const data = running();
  return !!data && tasksWait(taskListOf(data.id));
}
