/*
 * Decides which reminders of the activity are due. The checks read the current activity data on
 * every call and give false while there is none.
 */
import { GameModules } from '../../core/modules/GameModules';
import { ActivitySnowmanMakeData } from './ActivitySnowmanMakeData';

/** Key that hides the gallery's red dot after a visit until the next login. */
export const LOOKED = 'SnowmanLike';

const running = (): ActivitySnowmanMakeData | null => ActivitySnowmanMakeData.getActivityData();

export const passWaits = (): boolean => !!running()?.CheckRedPoint();

export function starsWait(): boolean {
  const data = running();
  return !!data && data.getStageRewardsConfig().some(data.isStarRewardWaiting);
}

export function likesWait(): boolean {
  const data = running();
  const hasLooked = GameModules.TemporaryRecordsModel?.checkLoginRecord(LOOKED);
  // Without a configuration the limit is 0, which no list length is below, so no dot appears.
  return !!data && !hasLooked && data.extra.likeList.length < (data.getConfig()?.limitedTimes ?? 0);
}
