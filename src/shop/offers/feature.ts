/*
 * Declares the icons of the shop offers and the rules for two of them. Each rule decides from the
 * current models whether its icon is shown, how it is drawn and what a tap opens. The gift list is
 * computed anew on each call, so icon, tap and login pop-up follow the same order without shared
 * state.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { type Any, entry, inReview, table } from '../../ui/entries';
import { openWindow } from '../../ui/windows';

export const ChainPackageIconRule = entry({
  window: 'ElfPathGiftView',
  // A missing ShopModel ends the whole chain with undefined, which counts as not shown.
  shown: () => !inReview() && GameModules.ShopModel?.GetChainPackList().length,
  draw(rule) {
    const { ShopModel } = GameModules;
    const ends = ShopModel.GetChainPackList().map((id) => ShopModel.GetChainPack(id)!.expireTime);
    // Counts to the pack that ends first: ends of 500 and 300 give 300. The model is updated
    // before the message goes out, so that listeners read the new state.
    rule.countTo(Math.min(...ends), () => {
      ShopModel.updatePopupPackInfos();
      dispatch(MessageDef.SHOP_CHAIN_PACK_UPDATE);
    });
  },
});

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

/** The available gifts of running activities that the player has not bought, the most important first. */
function getGiftList(): number[] {
  // Returns an empty list as long as the models are not there, since icons may ask early.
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
  // Gifts without a shop row are dropped. The lowest priority number comes first and a missing one
  // counts as 0; equal numbers keep the order above, loops before vortices.
  return [...loops, ...vortices]
    .filter((gift) => shop[gift] && !GameModules.RechargeModel.getBuyCount(gift))
    .sort((a, b) => (shop[a]?.priority ?? 0) - (shop[b]?.priority ?? 0));
}

const openGift = (gift: number): boolean => openWindow('FishLimitPopupPackage', gift);

export const FishLimitPopupPackageOnLeftIconRule = entry(
  {
    window: 'FishLimitPopupPackage',
    shown: () => getGiftList().length,
    // A gift without an entry in the table gets an empty icon name.
    draw: (rule) => rule.setIcon(FISHER_ICONS[getGiftList()[0]] ?? ''),
    // Asks again at the tap, because the first gift may have changed since the icon was drawn.
    tap: () => openGift(getGiftList()[0]),
  },
  { getGiftList, tapExecute: openGift },
);

export const offers = feature({
  entries: {
    firstRechargeBtn: { rule: 'FirstRechargeIconRule' },
    limitPackageBtn: { rule: 'LimitPackageIconRule' },
    chainPackageBtn: { rule: 'ChainPackageIconRule' },
    fishLimitOnLeftBtn: { rule: 'FishLimitPopupPackageOnLeftIconRule' },
  },
});
