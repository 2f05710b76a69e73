import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { hasFreePack, type PackRow, packRows } from '../../ui/shop/packs';
import { ActivitySmashEggsDate } from './ActivitySmashEggsDate';

/** Key that hides the red dot after a visit until the next login. */
export const LOOKED = 'SmashEggs';

const running = (): ActivitySmashEggsDate | null => {
  const data = ActivitySmashEggsDate.getActivityData();
  return data?.hasEnded() ? null : data;
};

export const packsOf = (data: ActivitySmashEggsDate): PackRow[] =>
  packRows(records(GameModules.Config.ActivityShopConfig?.[data.id]), (id) => data.getBuyRecordCount(id), data.id);

/** The next nest is free. */
export const nestWaits = (): boolean =>
  running()?.record === 0 && !GameModules.TemporaryRecordsModel.checkLoginRecord(LOOKED);

export function giftWaits(): boolean {
  const data = running();
  return !!data && hasFreePack(packsOf(data));
}
