import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { UserInfo } from '../../core/session/UserInfo';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { system } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import type { SystemWayData } from '../../login/policy/SystemWay';
import { openWindow } from '../../ui/windows';

/** A service button in the profile. */
interface Service extends SystemWayData {
  isShown(): boolean;
  isRed?(): boolean;
  open(): unknown;
}

const BIRTHDAY = 128;
/** The text ids of the names start after this one, by type. */
const NAME = 95_130_000;
const rule = (name: string) => registry.get(name) as unknown as Record<string, () => boolean> | undefined;

function openPhone(): void {
  const fromHost = system.runtime === 'wechat' && platform.getPhoneNumber && AppInfo.params.wxApiPhoneNumber;
  if (UserInfo.bindPhone && fromHost) tip(say('已绑定手机号'));
  else openWindow('PhoneBindPanel');
}

/** In display order. */
const SERVICES: readonly Service[] = [
  {
    type: 1,
    source: 'login_bm_gg',
    isShown: () => !AppInfo.ckState,
    open: () => registry.get('MainEx')?.Instance.ShowNoticeUI(),
  },
  {
    type: 2,
    source: 'ui_tx_bm_dhm',
    isShown: () => !AppInfo.ckState && (GameModules.PlayerInfoModel.playerInfo?.level ?? 0) >= AppInfo.params.redeemLv,
    open: () => openWindow('ActivityGiftCodeView'),
  },
  {
    type: 3,
    source: 'login_bm_kf',
    isShown: () => AppInfo.params.hideKefu !== 1,
    open: () => registry.get('CustomerServiceView')?.open(),
  },
  {
    type: 4,
    source: 'main_icon_bdsj',
    isShown: () => !!rule('PhoneBindIconRule')?.checkPlayerInfoPanelShow(),
    open: openPhone,
  },
  {
    type: 9,
    source: 'main_icon_tianxiesr',
    isShown: () => GameModules.UnlockSystem.isSystemUnlock(BIRTHDAY),
    isRed: () => !GameModules.SettingModel.isBirthdaySet(),
    open: () => openWindow('SetBirthdayDateView'),
  },
  {
    type: 5,
    source: 'ui_tx_bm_yhxy',
    isShown: () => AppInfo.inChina,
    open: () => openWindow('UserAgreement'),
  },
  {
    type: 6,
    source: 'ui_tx_bm_yszc',
    isShown: () => AppInfo.inChina,
    open: () => openWindow('PrivacyPolicy'),
  },
  {
    type: 7,
    source: 'main_icon_facebook',
    isShown: () => !!rule('FBShareIconRule')?.checkShowIcon(),
    open: () => openWindow('FbShareMainWin'),
  },
  {
    type: 8,
    source: 'main_icon_vip',
    isShown: () => !!rule('SuperVipIconRule')?.checkShowIcon(),
    open: () => openWindow('SuperVipPanel'),
  },
];

/** Services available to this player. */
export const systemWayList = (): SystemWayData[] =>
  SERVICES.filter(({ isShown }) => isShown()).map(({ type, source, isRed }) => ({
    type,
    name: text(NAME + type),
    source,
    redPoint: isRed?.(),
  }));

export const openService = (type: number): unknown => SERVICES.find((service) => service.type === type)?.open();
