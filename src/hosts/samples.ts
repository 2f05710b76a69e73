/*
 * Prepares the global state that single windows need, so that they can be opened without their
 * real host. Most entries are functions that change the shared runtime, platform and parameters
 * when called. Apart from the timer in LuckyDogPanel, nothing here puts the old values back, so
 * settings of one sample remain for the next unless it overwrites them.
 */
import { GameModules } from '../core/modules/GameModules';
import { UserInfo } from '../core/session/UserInfo';
import { TimerManager } from '../core/timers/TimerManager';
import type { Samples } from '../core/view/samples';
import { type RuntimeKind, system } from '../engine';
import { AppInfo } from '../launcher/app/AppInfo';
import { platform } from '../launcher/host/platform';

/** Simulates a host that supports the panel. */
const on =
  (host: RuntimeKind, abilities: object = {}, params: object = {}) =>
  () => {
    system.runtime = host;
    Object.assign(platform, abilities);
    Object.assign(AppInfo.params, params);
    return [];
  };

export const samples: Samples = {
  CollectionRewardMainPanel: on('wechat', {}, { quickAccess: 1, quickAccessLv: 1 }),
  DownloadGiftPanel: () => {
    Object.assign(UserInfo, { TotalInfullNum: 1e6, activeDate: 1e6 });
    // The last pair of brackets applies the host at once, because this entry is itself the
    // function that gets called. Both limits are 0, so the 1e6 set above passes them.
    return on('douyin', { supportDownload: true }, { ttDownloadRecharge: 0, ttDownloadRegTime: 0 })();
  },
  GuideDesktopWin: () => {
    // Item -3 is the desktop reward, which FuliModel regards as taken from a count of 1.
    GameModules.ItemModel.SetItemCount(-3, 0);
    return on('jd', { hasShortcutInstalled: async () => false, installShortcut: async () => true })();
  },
  GuideTTSideWin: on('douyin', { supportTTSide: true }, { ttSideGuideLv: 1 }),
  GuideTTSignInPanel: on('meituan', {
    isVersionApiSubscribe: true,
    isSubscribeShowEnable: true,
    updateSecondFloor: () => {},
  }),
  GuideZFBSignInPanel: on('jd', { isBrowser: false }, { zfbDesktop: 1 }),
  LuckyDogPanel: () => {
    AppInfo.inChina = false;
    // The panel reads this only when it opens.
    TimerManager.ins().doTimer(1000, 1, () => {
      AppInfo.inChina = true;
    });
    return [];
  },
  HuaweiShopPanel: on('huawei', {}, { huaweiShopOpen: 1 }),
  PCLoginMainPanel: () => {
    // The opposite of GuideDesktopWin: here the desktop reward is already taken.
    GameModules.ItemModel.SetItemCount(-3, 1);
    return on('alipay')();
  },
  FbShareMainWin: on('web', {}, { isShowFBShare: 1 }),
  WXMomentsWin: on('wechat', {}, { guideMoments: 1, guideMomentsLevel: 1 }),
  TTFeedNewFakeView: { end: () => {} },
};
