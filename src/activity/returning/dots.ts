import { GameModules } from '../../core/modules/GameModules';
import { hasFreePack } from '../../ui/shop/packs';
import { ActivityBackOldData, ActivityBackOldRewardFindBackData } from './data';
import { goodsOf, leftOf } from './goods';
import { packsOf } from './packs';
import { Way } from './rows';

/** Id under which visited tabs are stored, instead of a system id. */
export const NO_SYSTEM = -2;
const seenKey = (tab: Way): string => `tab_${tab}`;

export const markSeen = (tab: Way): void => GameModules.SystemTipsModel.setClickSystem(NO_SYSTEM, seenKey(tab), true);

export const packWaits = (data: ActivityBackOldData): boolean =>
  [0, 1].some((page) => hasFreePack(packsOf(data, page)));

/** Whether the exchange shop has a free item today. */
export const goodWaits = (data: ActivityBackOldData): boolean =>
  goodsOf(data).some((good) => !good.price && leftOf(good) > 0);

export const welfareWaits = (data: ActivityBackOldData): boolean => data.waiting([Way.Claim, Way.Privilege]).length > 0;

const SPECIALS = 'returnSpecials';
const MONTH_CARD = 11_000_002;
export const markSpecialsSeen = (): void => GameModules.SystemTipsModel.setClickSystem(NO_SYSTEM, SPECIALS, true);

/** Whether offers for adverts are new. Players whose card replaces the adverts always see the red dot. */
export const areSpecialsNew = (): boolean =>
  !!GameModules.AdModel?.hasAdverts() &&
  (!GameModules.SystemTipsModel.isClickSystem(NO_SYSTEM, SPECIALS) ||
    GameModules.RechargeModel.checkMonthCard(MONTH_CARD));

/** Whether a reward can be recovered for free. */
export const findingWaits = (): boolean =>
  !!ActivityBackOldRewardFindBackData.getActivityData()?.waiting([Way.Claim]).length;

/** Whether a tab has recoverable rewards and was not visited yet. */
export const tabWaits = (tab: Way): boolean =>
  !!ActivityBackOldRewardFindBackData.getActivityData()?.checkTypeHaveRedPoint(tab) &&
  !GameModules.SystemTipsModel.isClickSystem(NO_SYSTEM, seenKey(tab));

export function returnWaits(): boolean {
  const data = ActivityBackOldData.getActivityData();
  return !!data && (data.canSign() || packWaits(data) || goodWaits(data) || welfareWaits(data) || findingWaits());
}
