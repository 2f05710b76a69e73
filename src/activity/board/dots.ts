/*
 * Works out whether the board event has something waiting for the player: dice in the bag, a box,
 * the extra reward or a free pack. The packs come from joining the event's shop rows with its
 * purchase counts.
 */
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { hasFreePack, type PackRow, packRows } from '../../ui/shop/packs';
import { ActivityMonopolyData } from './ActivityMonopolyData';
import { CHOSEN_DIE, DIE } from './rows';

export const packsOf = (data: ActivityMonopolyData): PackRow[] =>
  packRows(records(GameModules.Config.ActivityShopConfig?.[data.id]), (id) => data.getBuyRecordCount(id), data.id);

export const giftWaits = (data: ActivityMonopolyData): boolean => hasFreePack(packsOf(data));

/** Whether the player has a die or a claimable reward. */
export function boardWaits(): boolean {
  const data: ActivityMonopolyData | null = ActivityMonopolyData.getActivityData();
  // Without event data the answer is no, so leftover dice alone raise no dot.
  if (!data) return false;
  const hasDice = [DIE, CHOSEN_DIE].some((die) => GameModules.ItemModel.GetItemCount(die) > 0);
  return hasDice || data.isBoxWaiting() || data.isExtraRewardWaiting() || giftWaits(data);
}
