/*
 * Decides which red dots of the fair and the beast are lit. Each check reads the current activity
 * data and item counts afresh and keeps no state. Most of the fair's checks go through `running`,
 * which gives null once the time is up, while the shop check needs just that state.
 */
import { GameModules } from '../../core/modules/GameModules';
import type { Stack } from '../../ui/rows';
import { hasFreePack, type PackRow, packRows } from '../../ui/shop/packs';
import { tasksWait } from '../../ui/tasks/TaskList';
import { ActivityModel } from '../base';
import { BoxState } from '../base/milestones';
import { ActivityNewYearData } from './ActivityNewYearData';
import { ActivityNewYearMonsterData } from './ActivityNewYearMonsterData';
import { COUPON } from './rows';

const isEnough = ({ id, count }: Stack): boolean => GameModules.ItemModel.checkItemEnough(id, count, false);

/**
 * The data can outlive the event, so the remaining time is checked as well.
 */
const running = (): ActivityNewYearData | null => {
  const data: ActivityNewYearData | null = ActivityNewYearData.getActivityData();
  return data && data.getActivityTimeRemaining() > 0 ? data : null;
};

export function packsOf(data: ActivityNewYearData): PackRow[] {
  const offers = GameModules.Config.ActivityShopConfig?.[data.id];
  // Keeps the order of `giftIds`. An id without an offer adds nothing, and without a configuration
  // the list is empty.
  const sold = (data.getConfig()?.giftIds ?? []).flatMap((id) => offers?.[id] ?? []);
  return packRows(sold, (id) => data.getBuyRecordCount(id), data.id);
}

export const packWaits = (): boolean => !!running() && hasFreePack(packsOf(running()!));

/** Whether the player can draw or claim a reward. */
export function drawWaits(): boolean {
  // Without a running event both conditions are undefined and the result is false. Being able to
  // pay one of the prices is enough.
  const data = running();
  const isBoxWaiting = data?.getBoxReward().some(({ state }) => state === BoxState.Waiting);
  return !!isBoxWaiting || !!data?.getConfig()?.cost.some(isEnough);
}

/** Whether there is a claimable task reward, or more items than needed for a gift. */
export function taskWaits(): boolean {
  const data = running();
  if (!data) return false;
  // A reward already received does not count, however many points there are.
  const isDailyWaiting = data
    .getTaskRewardConfig()
    .some(({ id, score }) => score < data.getDailyScore() && !data.checkDailyScoreRewardReceive(id));
  return data.record > 0 || isDailyWaiting || tasksWait(ActivityModel.getActivityTaskType(data.id));
}

/** Whether the fair is over and the player still has shop currency. */
export function shopWaits(): boolean {
  // Reads the data directly, because `running` gives null on the day this is for.
  const data: ActivityNewYearData | null = ActivityNewYearData.getActivityData();
  return !!data && !running() && GameModules.ItemModel.GetItemCount(COUPON) > 0;
}

export function beastWaits(): boolean {
  const data: ActivityNewYearMonsterData | null = ActivityNewYearMonsterData.getActivityData();
  return !!data && data.getActivityTimeRemaining() > 0 && !!data.getConfig()?.atkCost.some(isEnough);
}
