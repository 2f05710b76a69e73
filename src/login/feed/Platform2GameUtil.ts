import { dispatch } from '../../core/bus/MessageCenter';
import { GameModules } from '../../core/modules/GameModules';
import { HttpLogic } from '../../net/http/HttpLogic';
import { openWindow } from '../../ui/windows';
import { MainEx } from '../MainEx';

const FIRST_RECHARGE = 2_000_001;
const LEFT_THE_ADVERT = 'P2G_WX_DIRECT_AD_MASK_BREAK';

const toldByAdvert = (step: number): void => HttpLogic.getInst().MacRecordLog(4, step);

/** Whether the player has entered the game. Before, there are no windows of features. */
const isInGame = (): boolean => !MainEx.Instance.m_HasLoading;

const EVENTS: Record<string, () => unknown> = {
  P2G_OPEN_SHOP: () => isInGame() && openWindow('ShopMainWindow'),
  P2G_PAY_FIRST_RECHARGE: () => isInGame() && GameModules.RechargeModel?.sendRecharge(FIRST_RECHARGE),
  P2G_WX_START_CHALLENGE: () => dispatch('WX_START_CHALLENGE'),
  [LEFT_THE_ADVERT]: () => {
    toldByAdvert(17);
    MainEx.Instance.feedMaskBreak();
    dispatch(LEFT_THE_ADVERT);
  },
  P2G_WX_DIRECT_AD_TIME_UP_AND_SELECT_CONTINUE: () => {
    toldByAdvert(19);
    MainEx.Instance.feedTimeUpEndSelectContinue();
    dispatch(LEFT_THE_ADVERT);
  },
  P2G_WX_DIRECT_AD_END_BY_ABNORMAL: () => MainEx.Instance.feedEndByAbnormal(),
};

/** Receives events of the host, which finds this class in a global variable. */
export class Platform2GameUtil {
  static platformSendEventToGame(event: string): void {
    if (Object.hasOwn(EVENTS, event)) EVENTS[event]();
  }
}
