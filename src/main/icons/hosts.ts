import { GameModules } from '../../core/modules/GameModules';
import { UserInfo } from '../../core/session/UserInfo';
import { say } from '../../core/text/say';
import { system as device, fromBase64 } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { settings } from '../../launcher/settings';
import { HttpLogic } from '../../net/http/HttpLogic';
import { entry } from '../../ui/entries/entry';
import { Type } from '../../ui/entries/popRules';
import { type Any, classOf, closeWindow, inReview, level, opens } from '../../ui/entries/questions';
import { isOpen, openWindow } from '../../ui/neighbours';
import { HorseRaceIconRule } from './modes';

// Icons that only some hosts have.

/** The hosts' own objects. */
const host = globalThis as { tt?: Any; wx?: Any };
const runs = (runtime: typeof device.runtime): boolean => device.runtime === runtime;
const main = () => classOf('MainEx').Instance;

export const FBShareIconRule = entry({
  window: 'FbShareMainWin',
  shown: () => opens('FbShareMainWin'),
  red: () => false,
  events: ['SYSTEM_UNLOCK_UPDATE 117', 'RED_POINT_UPDATE'],
});

export const DownloadGiftPanelIconRule = entry({
  window: 'DownloadGiftPanel',
  shown: () => opens('DownloadGiftPanel'),
  red: () => false,
  events: ['Recharge_Info_Update'],
  tap: () => openWindow('DownloadGiftPanel', false),
});

export const HuaweiShopIconRule = entry({
  window: 'HuaweiShopPanel',
  shown: () => opens('HuaweiShopPanel'),
  red: () => false,
  events: ['PLAYER_LEVEL_UPDATE'],
  tap() {
    const { huaweiShop, huaweiAppId: appId } = settings.hostPages;
    const query = new URLSearchParams({ source: '1', appId, showBack: 'false', hwFullScreen: '2' });
    void platform.openUrl(`${huaweiShop}?${query}`);
  },
});

// ---- a race among friends

const FRIENDS = 'HorseRaceFriendMatchView';
const [FRIENDLY, NO_STAKE, PLAIN_CARDS] = [0, 0, 0];

function createRoom(): void {
  GameModules.HorseRaceModel.sendHorseRaceCreateRoom(FRIENDLY, NO_STAKE, PLAIN_CARDS, () => openWindow(FRIENDS, true));
}

function inviteFriends(): void {
  const { HorseRaceModel, SoundManager } = GameModules;
  if (!HorseRaceModel.roomInfo) {
    createRoom();
    return;
  }
  HorseRaceModel.sendHorseRaceLeaveRoom(() => {
    if (isOpen(FRIENDS)) {
      closeWindow(FRIENDS);
      SoundManager?.playMapBgm();
    }
    createRoom();
  });
}

export const HorseRaceIconRuleWX = entry({
  window: FRIENDS,
  shown: () => runs('wechat') && GameModules.IMModel?.checkCanIMShare() && HorseRaceIconRule.checkShowIcon(),
  tap: inviteFriends,
});

// ---- small programs and pages of the hosts

const log = (answer: unknown): void => console.log('navigateToMiniProgram', answer);

export const TTGameStationIconRule = Type()(
  entry({
    shown: () =>
      AppInfo.testMode ||
      (AppInfo.params.ttGameStationOpen !== 0 &&
        level() >= 10 &&
        runs('douyin') &&
        host.tt?.navigateToMiniProgram &&
        /douyin/i.test(AppInfo.appName)),
    events: ['PLAYER_LEVEL_UPDATE'],
    tap() {
      if (!runs('douyin')) return;
      const path = `pages/circle/index?appId=${AppInfo.appId}`;
      const appId = settings.hostPages.gameStation;
      host.tt.navigateToMiniProgram({ appId, path, success: log, fail: log, complete: log });
    },
  }),
);

/** A page of the host that it shows over the game; older hosts cannot. */
function hasPages(open: number, fromLevel: number): boolean {
  if (!runs('wechat') || open !== 1) return false;
  if (host.wx?.createPageManager) return level() >= fromLevel;
  console.log('当前基础库版本暂不支持。');
  return false;
}

export const WeCareIconRule = Type()(
  entry({
    shown: () => hasPages(AppInfo.params.wecareOpen, 30),
    events: ['PLAYER_LEVEL_UPDATE'],
    tap: () => GameModules.FuliModel.showWeCare(),
  }),
);

let festival: Any;

async function showFestival(): Promise<void> {
  try {
    if (!festival) {
      const page = host.wx.createPageManager();
      await page.load({ openlink: AppInfo.params.weWanyouFestivalOpenLink });
      page.on('onClose', () => {});
      festival = page;
    }
    await festival.show();
  } catch (error) {
    console.log('showWeWanyouFestival:An error occurred:', error);
  }
}

export const WeWanyouFestivaIconlRule = entry({
  shown: () => hasPages(AppInfo.params.weWanyouFestivalOpen, 10),
  events: ['PLAYER_LEVEL_UPDATE'],
  tap: () => void showFestival(),
});

export const ZfbWufuIconRule = entry({
  shown: () => runs('alipay') && AppInfo.params.zfbWufuOpen !== 0 && platform.isCanJumpToWufu === 1,
  tap: () => platform.jumpToWufu(),
});

// ---- logging in with a code

const CODE_BYTES = 24;
const codesOffered = (): boolean => !inReview() && !!AppInfo.params.ttGetScanLoginQR && runs('douyin');

function isLoginCode(text: string): boolean {
  try {
    return fromBase64(text).length === CODE_BYTES;
  } catch {
    return false;
  }
}

/** Lets the device in that shows the code, when the player wants it: a stranger may have shown it to him. */
async function scanCode(): Promise<void> {
  const result = (await platform.scanCode())?.result;
  if (!result) return;
  if (!isLoginCode(result)) {
    main().showMsgBox(say('二维码异常'), false);
    return;
  }
  if (!(await main().showMsgBox(say('扫码后，另一台设备将登录你的账号。确定吗？'), true))) return;
  const { openId, UserID: userId, Token: token } = UserInfo;
  const body = { openId, userId, token, result, firstName: AppInfo.FirstName };
  const answer = await HttpLogic.getInst()
    .requestThirdApi({ func: '/ttQRCodeLogin.do', method: 'POST', resType: 'text', body })
    .catch(() => '');
  main().showMsgBox((answer as unknown) === 'ok' ? say('扫码成功') : say('扫码失败'));
}

export const TTScanCodeIconRule = entry({
  shown: () => codesOffered() && !!UserInfo.isStreamer,
  tap: () => main().ShowScanLoginCodeUI(),
});

export const TTScanLoginIconRule = entry({ shown: codesOffered, tap: () => void scanCode() });
