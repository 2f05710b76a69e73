/*
 * Draws the pages of the event for returning players. Each page builds on `eventPage` with the
 * same activity type and event names, and its `draw` derives the cells afresh from the activity
 * data, so a page keeps hardly any state of its own. Clicks go out as requests with a module code
 * and an id. Listeners and tabs are set up in `OnOpen` before the base class opens.
 */
import { Item } from '../../core/ids';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { parseMarkup, type TabBar } from '../../engine';
import { itemName } from '../../ui/details';
import { rewardState } from '../../ui/progress/MilestoneBar';
import { hasFreePack } from '../../ui/shop/packs';
import { openWindow } from '../../ui/windows';
import { eventPage } from '../base/eventWindow';
import { SignInDayItem } from '../base/signIn';
import { BackOldRewardFindBackPanel } from './BackOldRewardFindBackPanel';
import type { ActivityBackOldData } from './data';
import { findingWaits } from './dots';
import { goodsOf } from './goods';
import { missedOf, openFirst } from './missed';
import { packsOf } from './packs';
import { RETURNING, Way } from './rows';
import { WELFARE_CHANGED } from './welfarePacks';

const look = {
  type: RETURNING,
  events: ['ACTIVITY_INIT_DATA', 'Shop_Buy_Item', 'Recharge_Info_Update', WELFARE_CHANGED],
} as const;
const page = () => eventPage<ActivityBackOldData>(look);
/** Request codes. 0 and 1 belong to the recovery of rewards. */
const [SIGN, RENEW, BUY_GOOD] = [2, 3, 4];
const ABOUT = 30034376; // 再做一次，就按灯数得到错过的奖励

export class BackOldSignInCell extends SignInDayItem {}

export interface BackOldSignInView extends BackOldSignInViewSkin {}
/** Daily gifts. Missed ones are claimed together with a later one. */
export class BackOldSignInView extends page() {
  static override NAME = 30034362; // 签到

  protected draw(data: ActivityBackOldData): void {
    const today = data.getDay();
    // The record is the highest claimed day. With today 3 and record 1, day 1 is claimed, days 2
    // and 3 are open and day 4 is not reached yet.
    const days = data.getSignInConfig().map((row) => ({
      ...row,
      state: rewardState(row.day <= today, row.day <= data.record),
      claim: () => void this.claimOne(SIGN, row.day),
    }));
    this.list.updateData(days);
  }
}

function markTabs(tabs: TabBar, waiting: readonly boolean[]): void {
  // The dots are attached to the tab elements, and after new data these exist only once the bar
  // has been validated.
  tabs.validateNow();
  for (const [i, waits] of waiting.entries()) UIUtils.ShowRedPoint(tabs.getElementAt(i), waits);
}

/**
 * The index in this list is also the page number that `packsOf` compares with a pack's tag, so the
 * order must match the tags.
 */
const PACK_PAGES = [30034370, 30034371]; // 每日补礼 / 每周补礼

export interface BackOldPackageView extends BackOldPackageViewSkin {}
export class BackOldPackageView extends page() {
  static override NAME = 30034363; // 礼包

  protected override OnOpen(...args: unknown[]): void {
    this.tabs.updateData(PACK_PAGES.map((name) => text(name)));
    this.tabs.selectedIndex = 0;
    // Another page starts at the top, whereas switching the payment below keeps the scroll
    // position.
    this.AddChange(this.tabs, () => {
      this.list.scrollV = 0;
      this.refresh();
    });
    this.tokenBox.label = say('用{0}支付', itemName(Item.Token));
    this.AddChange(this.tokenBox, () => this.refresh());
    super.OnOpen(...args);
  }

  protected draw(data: ActivityBackOldData): void {
    // Both tabs are checked, not just the open one, so that a free pack on the other page is
    // noticed.
    markTabs(
      this.tabs,
      PACK_PAGES.map((_, tab) => hasFreePack(packsOf(data, tab))),
    );
    // Without a selection the index is -1, which counts as the first page.
    const packs = packsOf(data, Math.max(0, this.tabs.selectedIndex), this.tokenBox.selected);
    this.list.replaceRows(packs, ({ shopId }) => shopId);
  }
}

export interface BackOldShopView extends BackOldShopViewSkin {}
/** Discounted goods. */
export class BackOldShopView extends page() {
  static override NAME = 30034364; // 商店

  protected draw(data: ActivityBackOldData): void {
    const goods = goodsOf(data, (rewardId) => void this.claimOne(BUY_GOOD, rewardId, 1));
    // The price is part of the key, so the same item at another discount counts as a different
    // row.
    this.list.replaceRows(goods, ({ rewardId, price }) => `${rewardId} ${price}`);
  }
}

/** Tabs of the welfare page: daily offers and recoverable rewards. */
const WELFARE: readonly { name: number; type?: Way }[] = [
  { name: 30034385 }, // 每日特惠
  { name: 30034373, type: Way.Claim }, // 福利找回
  { name: 30034374, type: Way.Privilege }, // 特权找回
];

export interface BackOldWelfarePanel extends BackOldWelfarePanelSkin {}
export class BackOldWelfarePanel extends page() {
  static override NAME = 30034365; // 福利
  /**
   * Tabs of the last drawing. The selected index refers to this list, not to `WELFARE`.
   */
  private shown: typeof WELFARE = [];

  protected override OnOpen(...args: unknown[]): void {
    this.AddChange(this.tabs, () => {
      this.list.scrollV = 0;
      this.refresh();
    });
    this.specials.renew = () => void this.operate(RENEW);
    super.OnOpen(...args);
  }

  protected draw(data: ActivityBackOldData): void {
    // Must be read before `shown` is replaced. If the third tab is selected and the second one
    // disappears, the selection follows its entry from index 2 to 1. If the chosen entry itself is
    // gone, or on the first drawing, `indexOf` gives -1 and the first tab opens.
    const chosen = this.shown[this.tabs.selectedIndex];
    // The daily offers have no type and therefore stay, so the list has at least one tab.
    this.shown = WELFARE.filter(({ type }) => !type || data.isActiveType(type));
    this.tabs.updateData(this.shown.map(({ name }) => text(name)));
    this.tabs.selectedIndex = Math.max(0, this.shown.indexOf(chosen));
    const { type } = this.shown[this.tabs.selectedIndex];
    markTabs(
      this.tabs,
      this.shown.map(({ type }) => !!type && data.waiting([type]).length > 0),
    );
    this.specials.visible = !type;
    this.scroller.visible = !!type;
    this.specials.show(data);
    // On the tab of daily offers `type` is undefined, so no row matches and the hidden list is
    // empty.
    const rows = data.getWelfareConfig().filter((row) => row.type === type && data.isActive(row.recoverId));
    this.list.updateData(openFirst(missedOf(data, rows, (module, id) => void this.claimOne(module, id))));
  }

  protected override OnClose(): void {
    super.OnClose();
    // Happens on closing, whichever tab was open, so the offers can still count as new while the
    // page is shown.
    this.specials.markSeen();
  }
}

export interface BackOldRewardMutlView extends BackOldRewardMutlViewSkin {}
/** Activities that give the rewards of all missed days at once. */
export class BackOldRewardMutlView extends page() {
  static override NAME = 30034366; // 加倍

  protected override OnOpen(...args: unknown[]): void {
    this.AddClick(this.findBackBtn, () => openWindow('BackOldRewardFindBackPanel'));
    this.tipLab.textFlow = parseMarkup(text(ABOUT));
    super.OnOpen(...args);
  }

  protected draw(data: ActivityBackOldData): void {
    const rows = data
      .getWelfareConfig()
      .filter(({ type }) => type === Way.Earn)
      .map((row) => ({ ...row, rewards: row.rewardShow ?? row.rewards }));
    // These rewards come from playing, so the cells get a callback that requests nothing.
    this.list.updateData(missedOf(data, rows, () => {}));
    Util.setIncludeInLayoutVisible(this.findBackGr, BackOldRewardFindBackPanel.openCheck(false));
    UIUtils.ShowRedPoint(this.findBackBtn, findingWaits());
  }
}
