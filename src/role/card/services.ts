/*
 * Keeps the service buttons of the profile in one table and turns it into plain data for display.
 * systemWayList evaluates conditions, names and red dots at the moment of the call, so a later
 * change of level or settings needs a new call. openService takes a type from that data back to
 * the same table and runs its action.
 */
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { UserInfo } from '../../core/session/UserInfo';
import { say } from '../../core/text/say';
import { tip } from '../../core/text/words';
import { system } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import type { SystemWayData } from '../../login/policy/SystemWay';
import { openWindow } from '../../ui/windows';

/** A service button in the profile. */
interface Service extends Omit<SystemWayData, 'name'> {
  /**
   * A function, so that the text is looked up when the list is built and not when the module
   * loads.
   */
  name(): string;
  isShown(): boolean;
  isRed?(): boolean;
  open(): unknown;
}

const BIRTHDAY = 128;
/**
 * Gives undefined for a name that is not registered. The callers then use ?. and !!, which hides
 * the button.
 */
const rule = (name: string) => registry.get(name) as unknown as Record<string, () => boolean> | undefined;

function openPhone(): void {
  // Truthy only if the runtime is WeChat, the host offers the call and the parameter is on. A
  // player with a bound phone then gets a tip; elsewhere the window opens for him too.
  const fromHost = system.runtime === 'wechat' && platform.getPhoneNumber && AppInfo.params.wxApiPhoneNumber;
  if (UserInfo.bindPhone && fromHost) tip(say('已绑定手机号'));
  else openWindow('PhoneBindPanel');
}

/** In display order. */
const SERVICES: readonly Service[] = [
  {
    type: 1,
    name: () => say('公告'),
    source: 'login_bm_gg',
    isShown: () => !AppInfo.ckState,
    open: () => registry.get('MainEx')?.Instance.ShowNoticeUI(),
  },
  {
    type: 2,
    name: () => say('兑换码'),
    source: 'ui_tx_bm_dhm',
    // Reaching redeemLv exactly is enough. Without player info the level counts as 0.
    isShown: () => !AppInfo.ckState && (GameModules.PlayerInfoModel.playerInfo?.level ?? 0) >= AppInfo.params.redeemLv,
    open: () => openWindow('ActivityGiftCodeView'),
  },
  {
    type: 3,
    name: () => say('客服'),
    source: 'login_bm_kf',
    // A missing parameter leaves the button shown; just the number 1 hides it.
    isShown: () => AppInfo.params.hideKefu !== 1,
    open: () => registry.get('CustomerServiceView')?.open(),
  },
  {
    type: 4,
    name: () => say('绑定手机'),
    source: 'main_icon_bdsj',
    isShown: () => !!rule('PhoneBindIconRule')?.checkPlayerInfoPanelShow(),
    open: openPhone,
  },
  {
    type: 9,
    name: () => say('生日'),
    source: 'main_icon_tianxiesr',
    isShown: () => GameModules.UnlockSystem.isSystemUnlock(BIRTHDAY),
    isRed: () => !GameModules.SettingModel.isBirthdaySet(),
    open: () => openWindow('SetBirthdayDateView'),
  },
  {
    type: 5,
    name: () => say('用户协议'),
    source: 'ui_tx_bm_yhxy',
    isShown: () => AppInfo.inChina,
    open: () => openWindow('UserAgreement'),
  },
  {
    type: 6,
    name: () => say('隐私政策'),
    source: 'ui_tx_bm_yszc',
    isShown: () => AppInfo.inChina,
    open: () => openWindow('PrivacyPolicy'),
  },
  {
    type: 7,
    name: () => say('社区'),
    source: 'main_icon_facebook',
    isShown: () => !!rule('FBShareIconRule')?.checkShowIcon(),
    open: () => openWindow('FbShareMainWin'),
  },
  {
    type: 8,
    name: () => say('贵宾'),
    source: 'main_icon_vip',
    isShown: () => !!rule('SuperVipIconRule')?.checkShowIcon(),
    open: () => openWindow('SuperVipPanel'),
  },
];

/** Services available to this player. */
export const systemWayList = (): SystemWayData[] =>
  SERVICES.filter(({ isShown }) => isShown()).map(({ type, name, source, isRed }) => ({
    type,
    name: name(),
    source,
    redPoint: isRed?.(),
  }));

/**
 * Finds the entry by type, not by position: type 9 stands fifth. It does not ask isShown again,
 * and an unknown type does nothing.
 */
export const openService = (type: number): unknown => SERVICES.find((service) => service.type === type)?.open();
