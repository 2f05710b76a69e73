/*
 * Decides when the icons for host pages appear and what a tap on them opens, on Douyin, WeChat and
 * Alipay. Each rule pairs a shown test, made of runtime, server parameters and sometimes level,
 * with a tap action that calls the host. The festival page is the only one with state here: it is
 * loaded on the first tap and kept for later ones.
 */
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { system as device, hostObject } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { settings } from '../../launcher/settings';
import { type Any, entry, level, Type } from '../../ui/entries';

// Mini programs and pages that some hosts can show above the game.

const tt = () => hostObject<Any>('tt');
const wx = () => hostObject<Any>('wx');
const runs = (runtime: typeof device.runtime): boolean => device.runtime === runtime;

const log = (answer: unknown): void => console.log('navigateToMiniProgram', answer);

export const TTGameStationIconRule = Type()(
  entry({
    // Test mode shows the icon on every host, which is why tap checks the runtime again before it
    // uses tt().
    shown: () =>
      AppInfo.testMode ||
      (AppInfo.params.ttGameStationOpen !== 0 &&
        level() >= 10 &&
        runs('douyin') &&
        tt()?.navigateToMiniProgram &&
        /douyin/i.test(AppInfo.appName)),
    tap() {
      if (!runs('douyin')) return;
      // The path carries this game's own appId, while the appId passed to the call is that of the
      // mini program to open.
      const path = `pages/circle/index?appId=${AppInfo.appId}`;
      const appId = settings.hostPages.gameStation;
      tt().navigateToMiniProgram({ appId, path, success: log, fail: log, complete: log });
    },
  }),
);

/** Whether the host can show pages above the game. Old versions of the hosts cannot. */
const hasPages = (open: number, fromLevel: number): boolean =>
  runs('wechat') && open === 1 && !!wx()?.createPageManager && level() >= fromLevel;

export const WeCareIconRule = Type()(
  entry({
    // hasPages needs the parameter to be exactly 1, so a missing one hides the icon. The Douyin
    // and Alipay rules compare with 0 instead, so there a missing one counts as open.
    shown: () => hasPages(AppInfo.params.wecareOpen, 30),
    tap: () => GameModules.FuliModel.showWeCare(),
  }),
);

let festival: Any;

async function showFestival(): Promise<void> {
  try {
    if (!festival) {
      const page = wx().createPageManager();
      await page.load({ openlink: AppInfo.params.weWanyouFestivalOpenLink });
      page.on('onClose', () => {});
      // Stored only after load has succeeded, so a failed attempt leaves it empty and the next tap
      // starts again with a new page.
      festival = page;
    }
    await festival.show();
  } catch (error) {
    // The tap does not wait for this function, so errors have to be caught here or they would
    // become unhandled rejections.
    console.log('showWeWanyouFestival:An error occurred:', error);
  }
}

export const WeWanyouFestivaIconlRule = entry({
  shown: () => hasPages(AppInfo.params.weWanyouFestivalOpen, 10),
  tap: () => void showFestival(),
});

export const ZfbWufuIconRule = entry({
  shown: () => runs('alipay') && AppInfo.params.zfbWufuOpen !== 0 && platform.isCanJumpToWufu === 1,
  tap: () => platform.jumpToWufu?.(),
});

export const hostPages = feature({
  entries: {
    btnWanYouFestival: { rule: 'WeWanyouFestivaIconlRule' },
    zfbWufuBtn: { rule: 'ZfbWufuIconRule' },
  },
});
