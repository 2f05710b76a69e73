import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { system } from '../../engine';
import { type Entry, entry, opens, Type } from '../../ui/entries';
import { openWindow } from '../../ui/windows';
import { WXMomentsModel } from './WXMomentsModel';

const WINDOW = 'WXMomentsWin';
const SEEN = 'Moments';

/** Whether to show the red dot: until the player's permission is known, and while there is something new. */
function waits(): boolean {
  const { WXMomentsModel: model, TemporaryRecordsModel: records } = GameModules;
  if (model.wxCircleAuth === null) return true;
  if (system.runtime === 'alipay' && records.checkSameDayRecord(SEEN)) return true;
  const { getHomePageRedPoint, getRookieRedPoint, getSignInRedPoint, getTaskRedPoint, getHotPostRedPoint } =
    WXMomentsModel;
  const hasBanner = system.runtime === 'wechat' && getHomePageRedPoint();
  return (
    model.wxCircleAuth &&
    (hasBanner || [getRookieRedPoint, getSignInRedPoint, getTaskRedPoint, getHotPostRedPoint].some((isRed) => isRed()))
  );
}

const circleOf = (host: 'wechat' | 'alipay', icon?: string): Entry => ({
  window: WINDOW,
  shown: () => system.runtime === host && opens(WINDOW),
  red: waits,
  draw: (rule) => icon && rule.setIcon(icon),
  tap() {
    if (host === 'alipay') GameModules.TemporaryRecordsModel.setSameDayRecord(SEEN);
    openWindow(WINDOW);
  },
});

/** On WeChat among the activities, on Alipay on the main screen. Each has a dot of its own. */
export const WXMomentsIconRule = Type()(entry(circleOf('wechat', 'main_icon_yxq')));
export const WXMoments2IconRule = entry(circleOf('alipay'));

export const moments = feature({
  entries: { wxMomentBtn: { rule: 'WXMoments2IconRule', dot: 'MomentsRoot' } },
  red: { WxMoment: WXMomentsIconRule.checkShowRedPoint, MomentsRoot: WXMoments2IconRule.checkShowRedPoint },
});
