/*
 * Decides whether a draw, a free pack or a finished task is waiting, each for its own red dot.
 * These three checks go through `running`, so they are false once the event has ended. `packsOf`
 * does not check the time itself, and the double rate depends on the worn bloodline instead of the
 * event.
 */
import { GameModules } from '../../core/modules/GameModules';
import { hasFreePack, type PackRow, packRows } from '../../ui/shop/packs';
import { tasksWait } from '../../ui/tasks/TaskList';
import { taskListOf } from '../base/tables';
import { ActivityTreasureHuntData } from './ActivityTreasureHuntData';
import { Times } from './rows';
import { doubleRate } from './rules';

/** Key that hides the red dot after a visit until the next login. */
export const LOOKED = 'TreasureHunt';

/**
 * An event with no time remaining is treated like a missing one.
 */
const running = (): ActivityTreasureHuntData | null => {
  const data = ActivityTreasureHuntData.getActivityData();
  return data?.getActivityTimeRemaining() ? data : null;
};

export const packsOf = (data: ActivityTreasureHuntData): PackRow[] => {
  const sold = GameModules.Config.ActivityShopConfig?.[data.id];
  // Keys without an offer in the shop table are dropped.
  const offers = (data.getConfig()?.giftId ?? []).flatMap((key) => sold?.[key] ?? []);
  return packRows(offers, (id) => data.getBuyRecordCount(id), data.id);
};

/** Whether the player has a pearl and has not visited the event. */
export function drawWaits(): boolean {
  // The price of a single draw counts, even if the player has chosen several.
  const cost = running()?.getConfig()?.cost[Times.Once];
  const { ItemModel: items, TemporaryRecordsModel: seen } = GameModules;
  return !!cost && items.checkItemEnough(cost.id, cost.count, false) && !seen.checkLoginRecord(LOOKED);
}

export function giftWaits(): boolean {
  const data = running();
  return !!data && hasFreePack(packsOf(data));
}

export function taskWaits(): boolean {
  const data = running();
  return !!data && tasksWait(taskListOf(data.id));
}

/** The player's probability of double rewards in 1/10000. */
export function ownDoubleRate(): number {
  const { BloodlineModel: model, Config } = GameModules;
  // Without a worn bloodline the tier is 0.
  const tier = model?.getBloodlineDataByUid(model.getCurWearUId())?.tierLv ?? 0;
  return doubleRate(Config, tier);
}
