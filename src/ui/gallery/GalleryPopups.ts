/*
 * Builds a page of buttons, one for each entry of the openers table, and each tap opens a pop-up
 * with sample data. The table's keys serve as the button labels, in the order they are written.
 * Each opener receives its own button, which some pass on to the pop-up. Inside the class,
 * this.openers is the container on the page, while the bare name openers is the table.
 */
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import type { WindowClass } from '../../core/view/BaseEuiView';
import { BaseView } from '../../core/view/BaseView';
import { Button } from '../../engine';
import * as popups from '../popups';
import { ExchangeShop } from '../shop';
import { Skill2Detail, SkillDetailType, SkillInfoShowPanel } from '../skills';
import * as trade from '../trade';
import { openWindow } from '../windows';

const FIRST = 990001;
/**
 * One do-nothing callback shared by the confirm and cancel slots of the warnings.
 */
const nothing = { func: () => {}, thisObj: {} };
/**
 * Ids repeat after twelve items and counts start at 1: items(3) gives FIRST to FIRST + 2 with
 * counts 1, 2 and 3.
 */
const items = (count: number) => Array.from({ length: count }, (_, i) => ({ id: FIRST + (i % 12), count: i + 1 }));
/**
 * The arguments are typed unknown, so the compiler does not check them against the window being
 * opened. Compare them by hand when a window's parameters change.
 */
const open = (type: WindowClass, ...args: unknown[]): void => void openWindow(type, ...args);
/**
 * Fetched on each call, so loading this module does not create the warning window.
 */
const warn = (): popups.UserWarn => popups.UserWarn.ins();
const head = (avatar: number) => ({ lv: 30, avatar });
const fight = { leftAvatar: head(11301), leftName: '听雨', rightAvatar: head(11303), rightName: '云岫仙人' };
const skill = (id: number) => ({ id, skillType: SkillDetailType.Skill, quality: 4 });

/** Opens each common pop-up with sample data. */
const openers: Record<string, (button: Button) => void> = {
  提示: () => warn().showWarnLabel('确定要放弃这件装备吗？', nothing, nothing),
  通知: () => warn().showWarnLabel('服务器将在十分钟后维护，请提前下线，以免丢失进度。', nothing),
  // The random key differs on each tap, so a choice remembered under an earlier key does not apply
  // to this one.
  不再提示: () => void warn().showCheckBox(`${Math.random()}`, '花费 50 灵玉立即完成？', nothing, nothing),
  花费: () =>
    void warn().showItemCost('背包格子 x10', nothing, nothing, 'itemCost3', {
      itemId: 1,
      itemCount: 50,
      allItemData: { costType: 1, costId: 1 },
      desc2: '扩充后永久有效',
    }),
  输入确认: () => void warn().showInputText(nothing, '即将注销角色，此操作无法撤销。'),
  消耗: () => open(popups.CostTipsView, '继续将会消耗以下道具', items(5), null, '本次登录不再提示', () => {}),
  转换: () => open(popups.ExchangeTipsView, '已拥有的外观自动转换为', items(1), items(3)),
  奖励: () => popups.GetRewardView.OpenWithItems(items(7)),
  // Twenty-five rewards over ten ids, so ids repeat. Counts run from 0 to 24, which includes a
  // reward with count 0.
  很多奖励: () =>
    popups.GetRewardView.OpenWithItemIconDatas(
      Array.from({ length: 25 }, (_, i) => ({ id: FIRST + (i % 10), count: i })),
    ),
  道具: (button) => open(trade.ItemTipsView, { id: FIRST + 10, count: 1, isOwner: true }, button),
  途径: () => open(trade.ItemWayView, FIRST + 10),
  购买: () => void trade.CommonBuyItemPanel.show(FIRST, 1),
  限购: () => void trade.CommonBuyItemPanel.show(FIRST + 2, 1),
  批量: () =>
    open(trade.CommonMultipleBuyItemPanel, { itemList: items(2), maxCount: 20, oneCost: { id: 2, count: 30 } }),
  出售: () => open(trade.CommonSellItemPanel, 2),
  // Keeps only the sample rows, whose ids start at FIRST; the row check skips empty entries before
  // their id is read.
  兑换商店: () =>
    open(
      ExchangeShop,
      records(GameModules.Config.ShopConfig).filter((row) => row && row.id >= FIRST),
      [1, 2],
    ),
  说明: (button) =>
    popups.CommonDescPop.show({
      titleText: '气运',
      descText: '气运越高，开启宝箱时越容易得到好装备。',
      bindNode: button,
    }),
  等级说明: (button) => open(popups.PopupTipsPanel, '御剑术', '12级', '攻击 +12.00%\n会心 +3.50%', button),
  奖励预览: (button) => popups.CommonRewardPreviewPop.show(items(6), button),
  技能: (button) => open(Skill2Detail, { skillItemData: skill(FIRST) }, button),
  技能效果: () =>
    open(SkillInfoShowPanel, [
      { name: '剑气', lv: 1, tip: '已激活', des: '攻击提高 10%', state: 'unlock' },
      { name: '剑意', lv: 10, tip: '10级激活', des: '会心提高 5%，并且每次会心都会恢复少量生命。' },
    ]),
  属性总览: () => open(popups.ShowTotalAttrView, { 1: 12_345, 2: 678, 11: 1250 }, true),
  概率: () =>
    open(
      popups.ShowChanceView,
      1,
      [3000, 2500, 2000, 1234, 800, 5].map((value, i) => ({ id: i + 1, value })),
    ),
  // value1 stays at 1250 while value2 runs from 1000 to 4000, so the first row shows a drop and
  // the others a rise.
  概率对比: () =>
    open(
      popups.ShowChanceView2,
      [1, 2, 3, 4].map((quality) => ({
        quality,
        value1: 1250,
        value2: 1000 * quality,
        icon: `common_bm_quality_${quality}`,
      })),
    ),
  玩法说明: () => GameModules.UserTips.showHelpContent(FIRST),
  图文说明: () => GameModules.UserTips.showHelpContent(FIRST + 1),
  前往说明: () => GameModules.UserTips.showHelpContent(FIRST + 2, null, false, { id: 1, count: 50 }),
  新玩法: () => popups.UnlockNewSystemView.Open(FIRST),
  // Opened by name, so this module needs no import of the window class.
  海报: () => void openWindow('IslandSlapPicView', 8),
  胜利: () => open(popups.CommonSettlementView, { ...fight, isWin: true, rewards: items(4) }),
  // Passes no rewards at all, unlike the winning sample.
  失败: () => open(popups.CommonSettlementView, { ...fight, isWin: false }),
  战力: () => GameModules.UserTips.showPowerTip(98_000, 123_456, '主线方案'),
  // One tap requests both tips in a row, which shows how they follow each other.
  飘字: () => {
    for (const text of ['背包已满', '获得铜钱 x100']) GameModules.UserTips.showTips(text, 'item_coin');
  },
};

export interface GalleryPopups extends GalleryPopupsSkin {}
export class GalleryPopups extends BaseView {
  static override NAME = '弹窗';

  protected override OnOpen(): void {
    // The buttons stay in the container after the first opening; building them again would double
    // the list.
    if (this.openers.numChildren) return;
    for (const [label, show] of Object.entries(openers)) {
      const button = new Button();
      button.skinName = 'PlainButtonSkin';
      button.width = 156;
      button.label = label;
      this.openers.addChild(button);
      // Registered only when the button is made, so the handler must keep working across later
      // openings of the page.
      this._AddClick(button, () => show(button));
    }
  }
}
