import { GameModules } from '../../core/modules/GameModules';
import { hasFreePack } from '../../ui/shop/packs';
import { ActivityBackOldData, ActivityBackOldRewardFindBackData } from './data';
import { goodsOf, leftOf } from './goods';
import { packsOf } from './packs';
import { Way } from './rows';

/** Where the player has looked is kept under this number when it is no system. */
export const NO_SYSTEM = -2;
const seenKey = (tab: Way): string => `tab_${tab}`;

export const markSeen = (tab: Way): void => GameModules.SystemTipsModel.setClickSystem(NO_SYSTEM, seenKey(tab), true);

export const packWaits = (data: ActivityBackOldData): boolean =>
  [0, 1].some((page) => hasFreePack(packsOf(data, page)));

/** Something in the exchange shop costs nothing today. */
export const goodWaits = (data: ActivityBackOldData): boolean =>
  goodsOf(data).some((good) => !good.price && leftOf(good) > 0);

export const welfareWaits = (data: ActivityBackOldData): boolean => data.waiting([Way.Claim, Way.Privilege]).length > 0;

const SPECIALS = 'returnSpecials';
const MONTH_CARD = 11_000_002;
export const markSpecialsSeen = (): void => GameModules.SystemTipsModel.setClickSystem(NO_SYSTEM, SPECIALS, true);

/** One look at those for an advert is enough; who holds the card gets them without. */
export const areSpecialsNew = (): boolean =>
  !GameModules.SystemTipsModel.isClickSystem(NO_SYSTEM, SPECIALS) ||
  GameModules.RechargeModel.checkMonthCard(MONTH_CARD);

/** Something can be found again for nothing. */
export const findingWaits = (): boolean =>
  !!ActivityBackOldRewardFindBackData.getActivityData()?.waiting([Way.Claim]).length;

/** A tab of what can be found again is red until somebody has looked at it. */
export const tabWaits = (tab: Way): boolean =>
  !!ActivityBackOldRewardFindBackData.getActivityData()?.checkTypeHaveRedPoint(tab) &&
  !GameModules.SystemTipsModel.isClickSystem(NO_SYSTEM, seenKey(tab));

export function returnWaits(): boolean {
  const data = ActivityBackOldData.getActivityData();
  return !!data && (data.canSign() || packWaits(data) || goodWaits(data) || welfareWaits(data) || findingWaits());
}
