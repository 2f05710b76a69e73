import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { DateUtils } from '../../core/dates/DateUtils';
import { GameModules } from '../../core/modules/GameModules';
import type { ClassName } from '../../core/modules/registry';
import { storage } from '../../engine';
import { activity } from '../../ui/entries/activity';
import { type Entry, entry } from '../../ui/entries/entry';
import { Type } from '../../ui/entries/popRules';
import { type Any, activityOf, type EventName, inReview, opens, ownKey, table } from '../../ui/entries/questions';
import { openWindow } from '../../ui/neighbours';

// What the game sells beside its shop.

const FIRST_DAYS = 3;
const inFirstDays = (): boolean => GameModules.GameServer.serverOpenDay <= FIRST_DAYS;

// ---- privilege cards: two stages of one activity

const CARDS = 8;
const cardEvents: EventName[] = [
  `ACTIVITY_INFO_UPDATE_TYPE ${CARDS}`,
  'Recharge_Info_Update',
  'PLAYER_LEVEL_UPDATE',
  'PRIVILEGE_ACTIVITY',
  'RED_POINT_UPDATE',
];
const card = (window: ClassName, shown: (data: Any) => boolean): Entry => ({
  window,
  shown() {
    const data = inReview() ? undefined : activityOf(CARDS);
    return data && shown(data);
  },
  events: cardEvents,
});
const IDLE = 'ActivityIdlePrivilegeCard';
const BOX = 'ActivityBoxPrivilegeCard';

export const IdlePrivilegeCardOnLeftIconRule = entry(
  card(IDLE, (data) => inFirstDays() && !data.checkStageActivation(1)),
);
export const IdlePrivilegeCardIconRule = Type()(
  entry(card(IDLE, (data) => !inFirstDays() && !data.checkStageActivation(1))),
);
export const IdlePrivilegeCardOnTopIconRule = entry(card(IDLE, (data) => data.checkStageActivation(1)));
export const BoxPrivilegeCard2IconRule = Type()(
  entry(card(BOX, (data) => data.getPrivilegeCardScore() >= 2 && !data.checkStageActivation(2))),
);
export const BoxPrivilegeCardOnTopIconRule = entry(card(BOX, (data) => data.checkStageActivation(2)));

// ---- packs

const MONTH_CARD = 11000002;
const FIRST_WEEK = 7;
const superGift = (shown: () => boolean): Entry => ({
  window: 'SuperGiftMainView',
  shown: () => !inReview() && GameModules.ShopModel?.checkUnlockByShopId(MONTH_CARD) && shown(),
  events: ['PLAYER_LEVEL_UPDATE'],
});
export const SuperGiftIconRule = entry(superGift(() => true));
export const SuperGiftOnLeftIconRule = entry(superGift(() => DateUtils.getCurCreateTime() <= FIRST_WEEK));

export const SpecialOfferIconRule = activity({
  type: 18,
  window: 'SpecialOfferPackagePanel',
  events: ['PLAYER_DAY_UPDATE'],
});
export const SpecialOffer2IconRule = SpecialOfferIconRule;

const WELFARE = 'WelfarePackagePanel';
const welfare = (): boolean => !inReview() && !!activityOf(19);
export const WelfarePackageIconRule = entry({ window: WELFARE, shown: welfare, ownRed: true });
export const WelfarePackageOnLeftIconRule = entry({ window: WELFARE, shown: () => welfare() && inFirstDays() });

export const ChainPackageIconRule = entry({
  window: 'ElfPathGiftView',
  shown: () => !inReview() && GameModules.ShopModel?.GetChainPackList().length,
  events: ['SHOP_CHAIN_PACK_UPDATE'],
  draw(rule) {
    const { ShopModel } = GameModules;
    const ends = ShopModel.GetChainPackList().map((id) => ShopModel.GetChainPack(id)!.expireTime);
    rule.countTo(Math.min(...ends), () => {
      ShopModel.updatePopupPackInfos();
      MessageCenter.ins().dispatch(MessageDef.SHOP_CHAIN_PACK_UPDATE);
    });
  },
});

// ---- gifts for fishers

const FISHER_ICONS: Record<number, string> = {
  11000101: 'main_icon_zhuqueyugan',
  11000102: 'main_icon_baihuyugan',
  11000106: 'main_icon_qinglongyugan',
  11000107: 'main_icon_wangcaiyugan',
  11000201: 'main_icon_xueduxianfa',
  11000202: 'main_icon_wangcaixianfa',
  11000203: 'main_icon_zixingxianfa',
  11000204: 'main_icon_fuyinxf',
  11000205: 'main_icon_lianxixianfa',
  11000206: 'main_icon_baoxiangxianfa',
  11000207: 'main_icon_qiongyaoxianfa',
  11000208: 'main_icon_fengchixianfa',
};
const [LOOP, VORTEX] = [6, 33];

/** The gifts that running activities offer and the player has not bought, the most important first. */
function getGiftList(): number[] {
  if (inReview() || !GameModules.ActivityModel) return [];
  const shop = table('ShopConfig');
  const now = GameModules.GameServer.serverTimeMilli;
  const running = (type: number): Any[] =>
    GameModules.ActivityModel.getActivityDataByType(type).filter((data: Any) => data.checkActivityAvailable());
  const loops = running(LOOP).flatMap(({ id }) => {
    const row = table('Activity6Config')[id];
    return row?.type === LOOP ? (row.giftIds ?? []) : [];
  });
  const vortices = running(VORTEX)
    .filter(({ endTime }) => now < endTime)
    .flatMap(({ id }) => table('Activity33Config')[id]?.giftIds ?? [])
    .filter((gift) => GameModules.UnlockSystem.checkConditions(shop[gift]?.showConds));
  return [...loops, ...vortices]
    .filter((gift) => shop[gift] && !GameModules.RechargeModel.getBuyCount(gift))
    .sort((a, b) => shop[a].priority - shop[b].priority);
}

const openGift = (gift: number): boolean => openWindow('FishLimitPopupPackage', gift);

export const FishLimitPopupPackageOnLeftIconRule = entry(
  {
    window: 'FishLimitPopupPackage',
    shown: () => getGiftList().length,
    events: [
      'PLAYER_LEVEL_UPDATE',
      'PLAYER_DAY_UPDATE',
      'ACTIVITY_INIT_DATA',
      `ACTIVITY_INFO_UPDATE_TYPE ${LOOP}`,
      `ACTIVITY_INFO_UPDATE_TYPE ${VORTEX}`,
      'Recharge_Info_Update',
    ],
    draw: (rule) => rule.setIcon(FISHER_ICONS[getGiftList()[0]] ?? ''),
    tap: () => openGift(getGiftList()[0]),
  },
  { getGiftList, tapExecute: openGift },
);

// ---- the circle of those who have paid most

const VIP = 'SuperVipPanel';
const TAPPED = 'Is_Click_Super_Vip';
const FIRST_SHOWN = 'SHOW_SUPER_VIP_TIME';
const TWO_DAYS = 172_800;

export const SuperVipIconRule = entry({
  window: VIP,
  shown: () => opens(VIP),
  red: () => storage.getItem(ownKey(TAPPED)) !== '1',
  ownRed: true,
  events: ['Recharge_Info_Update'],
  tap(rule) {
    storage.setItem(ownKey(TAPPED), '1');
    rule?.update();
    openWindow(VIP);
  },
});

/** On the main screen the invitation stays for two days. */
function isVipNews(): boolean {
  const now = GameModules.GameServer.serverTime;
  const key = ownKey(FIRST_SHOWN);
  if (!storage.getItem(key)) storage.setItem(key, String(now));
  return now < Number(storage.getItem(key)) + TWO_DAYS;
}

export const SuperVipMainPanelIconRulets = entry({
  window: VIP,
  shown: () => opens(VIP) && isVipNews(),
  red: () => false,
  events: ['Recharge_Info_Update'],
});
