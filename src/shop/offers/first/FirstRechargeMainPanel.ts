/*
 * Sells one-time offers in a window with one tab per offer, and decides when that window opens by
 * itself. Static members hold what lasts beyond a single window: whether it has popped up already
 * and which offers the player has seen. Inside the window, refreshTabList loads the offers and
 * builds the tabs, setTabIdx chooses one, and changeTabIdx draws it either with plain rewards or
 * with rewards by day. Payments and activity updates lead back to refreshTabList, which closes the
 * window when no tab is left.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { DateUtils } from '../../../core/dates/DateUtils';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { unloadedPictures } from '../../../core/resources/pictures';
import { showSelectedTab } from '../../../core/ui/scrolling';
import { UIUtils } from '../../../core/ui/UIUtils';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { PopPanelMgr, PopUpTurn } from '../../../core/view/PopPanelMgr';
import { Image, type ItemTapEvent, storage, system } from '../../../engine';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { SpineHelper } from '../../../ui/spine';
import { openWindow } from '../../../ui/windows';
import { shopRow } from '../../shop/tables';
import { showArrows } from '../dots';
import { ActivityHostFirstRechargeData } from './ActivityHostFirstRechargeData';
import type { FirstRechargeTabItem, OfferDay, OfferTab } from './cells';
import { reportExit } from './exit';
import { type OfferLayer, offerLooks } from './looks';
import { allowPop, answerPop, getShowListKey, mayPop, readShown } from './popping';

const SEVEN_DAYS = 999;
/**
 * The one offer that can be drawn as daily rewards, provided the host allows it and the activity
 * exists.
 */
const SEVEN_DAYS_OFFER = 11000003;
const POPS_FROM_LEVEL = 5;

export interface FirstRechargeMainPanel extends FirstRechargeMainPanelSkin {}
/** Offers that each player can buy once. */
export class FirstRechargeMainPanel extends BaseEuiView {
  static readonly First_Recharge_DataMap = offerLooks;
  static getShowListKey = getShowListKey;
  /**
   * Set when the window has really opened; a refused attempt leaves it false, so that a later call
   * can try again.
   */
  private static _loginPoped = false;
  private static _failedPoped = false;
  /** The offer after a defeat waits in the queue of pop-ups. */
  private static isWaiting = false;
  /** Offers already seen; null until loaded. */
  private static showedList: number[] | null = null;

  protected override _resources = unloadedPictures('FirstRechargeMainPanel');
  /**
   * Holds all offered ids, including those without a look, and _tabIdx counts in this list. The
   * tab bar counts in tabs instead: with ids A, B, C and no look for B, offer C has _tabIdx 2 but
   * tab 1. Convert between the two through the shop id.
   */
  private _tabIdList: number[] = [];
  private _tabIdx = -1;
  private tabs: OfferTab[] = [];
  /** Activity that supplies the rewards on some hosts. */
  private zfbActivityData: ActivityHostFirstRechargeData | null = null;

  static override openCheck = (): boolean => registry.get('FirstRechargeIconRule')!.checkShowIcon() > 0;

  // ---- automatic opening

  static tryPopFirstRechargeMainPanel(): boolean {
    if (!registry.get('FirstRechargeIconRuleFirstWeek')?.checkShowIcon()) return false;
    if ((GameModules.PlayerInfoModel.playerInfo?.level ?? 0) < POPS_FROM_LEVEL || !mayPop()) return false;
    // Offer 0 stands for the first tab; true shows the check box with which the player can refuse
    // further pop-ups.
    return openWindow(FirstRechargeMainPanel, 0, true);
  }

  static loginPop(): void {
    // After the newbie days nothing pops up at login, even if it never did before.
    if (FirstRechargeMainPanel._loginPoped || DateUtils.getCurCreateTime() > AppInfo.params.newbieDay) return;
    FirstRechargeMainPanel._loginPoped = FirstRechargeMainPanel.tryPopFirstRechargeMainPanel();
  }

  static failedPop(): void {
    if (FirstRechargeMainPanel._failedPoped || FirstRechargeMainPanel.isWaiting) return;
    FirstRechargeMainPanel.isWaiting = true;
    // Runs when the queue reaches this entry, so level, week and the player's answer are checked
    // then and not at the defeat. Clearing isWaiting first lets a later defeat queue again if the
    // window does not open; null reports that case to the queue.
    const open = (): true | null => {
      FirstRechargeMainPanel.isWaiting = false;
      FirstRechargeMainPanel._failedPoped = FirstRechargeMainPanel.tryPopFirstRechargeMainPanel();
      return FirstRechargeMainPanel._failedPoped || null;
    };
    PopPanelMgr.ins().Add(registry.nameOf(FirstRechargeMainPanel), open, PopUpTurn.Offer);
  }

  /**
   * Skips the level and first-week checks of the automatic way and opens without the check box.
   */
  static forcePopFirstRechargeMainPanel(): void {
    allowPop(true);
    openWindow(FirstRechargeMainPanel);
  }

  // ---- new offers

  /** Offers available at the player's first visit do not count as new. */
  static getNewList(): number[] {
    const offered = GameModules.ShopModel.getFirstRechargeIdList();
    FirstRechargeMainPanel.showedList ??= readShown();
    if (!FirstRechargeMainPanel.showedList) {
      // Copied, because markShown pushes into this list and must not change the one of the model.
      // If the first visit offers 1 and 2, nothing is new; when 3 is added later, the result is 3.
      FirstRechargeMainPanel.showedList = [...offered];
      FirstRechargeMainPanel.saveShowedList();
    }
    const shown = FirstRechargeMainPanel.showedList;
    return offered.filter((id) => !shown.includes(id));
  }

  static saveShowedList(): void {
    storage.setItem(getShowListKey(), JSON.stringify(FirstRechargeMainPanel.showedList));
  }

  private static markShown(id: number): void {
    // Ends here for an offer already seen, so that redrawing a tab neither saves nor sends the
    // message again.
    if (!FirstRechargeMainPanel.getNewList().includes(id)) return;
    FirstRechargeMainPanel.showedList!.push(id);
    FirstRechargeMainPanel.saveShowedList();
    dispatch(MessageDef.FIRST_RECHARGE_SHOWED_LIST_UPDATE);
  }

  // ---- the window

  protected override initUI(): void {
    this.popAniTarget = this.panel;
    for (const way of [this.maskRect, this.closeBtn]) this._AddClick(way, this.goAway);
    this._AddItemClick(this.tabBar, (event) => {
      const { shopId } = (event as ItemTapEvent).item as OfferTab;
      // The tapped position counts tabs, so the index is looked up by shop id. Without force, a
      // tap on the open tab changes nothing.
      this.changeTabIdx(this._tabIdList.indexOf(shopId));
    });
    this._AddClick(this.leftBtn, () => this.turn(-1));
    this._AddClick(this.rightBtn, () => this.turn(1));
    this._AddClick(this.buyBtn, this.buy);
    this._AddClick(this.getBtn, this.claim);
    // A ticked box means no, hence the negation.
    this._AddChange(this.checkBox, () => answerPop(!this.checkBox.selected));
  }

  protected override OnOpen(shopId = 0, canRefuse = false): void {
    // Observed here and not in OnResume, which also serves to show new arguments and would
    // otherwise add the observers again.
    this.observe(MessageDef.Recharge_Info_Update, this.refreshShown);
    this.observe(`${MessageDef.ACTIVITY_INFO_UPDATE_TYPE}${SEVEN_DAYS}`, this.refreshShown);
    this.OnResume(shopId, canRefuse);
  }

  protected override OnResume(shopId = 0, canRefuse = false): void {
    this.checkBox.visible = canRefuse;
    this.refreshTabList(shopId);
  }

  /** Keeps the shown offer. After its purchase, the first one follows. */
  private refreshShown(): void {
    // Has to be read before refreshTabList replaces the list and resets the index.
    const shown = this._tabIdList[this._tabIdx];
    this.refreshTabList(GameModules.ShopModel.getFirstRechargeIdList().includes(shown) ? shown : 0);
  }

  refreshTabList(shopId = 0): void {
    this._tabIdList = GameModules.ShopModel.getFirstRechargeIdList();
    // The index may belong to another offer now, whose mark must stay.
    this._tabIdx = -1;
    // Fetched before a tab is chosen, because showing an offer takes it off the list of new ones.
    const news = FirstRechargeMainPanel.getNewList();
    // Offers without a look get no tab, as changeTabIdx could not draw them.
    this.tabs = this._tabIdList
      .filter((id) => offerLooks[id])
      .map((id) => ({ shopId: id, tipRes: offerLooks[id]!.tabTipRes, isNew: news.includes(id) }));
    this.tabBar.updateData(this.tabs);
    this.tabBar.visible = this.tabs.length > 1;
    showArrows(this.leftBtn, this.rightBtn, this.tabs.length > 1, this.tabs.length > 1);
    if (this.tabs.length) this.setTabIdx(this._tabIdList.indexOf(shopId > 0 ? shopId : this.tabs[0].shopId));
    else this.CloseSelf();
  }

  /** Shows the previous or next offer that has a tab. */
  private turn(step: number): void {
    const { tabs } = this;
    const at = tabs.findIndex(({ shopId }) => shopId === this._tabIdList[this._tabIdx]);
    // Steps through tabs and not through ids, which skips offers without a look. With three tabs,
    // a step of -1 from the first gives (0 - 1 + 3) % 3 = 2.
    this.setTabIdx(this._tabIdList.indexOf(tabs[(at + step + tabs.length) % tabs.length].shopId));
  }

  /** Wraps around at both ends. */
  setTabIdx(index: number): void {
    const { length } = this._tabIdList;
    if (!length) return;
    // Forced, so that the content is drawn again even if the index stays the same.
    this.changeTabIdx(index < 0 ? length - 1 : index >= length ? 0 : index, true);
    // Set after changeTabIdx, since the lookup uses the new _tabIdx.
    this.tabBar.selectedIndex = this.tabs.findIndex(({ shopId }) => shopId === this._tabIdList[this._tabIdx]);
    showSelectedTab(this.tabBar);
  }

  changeTabIdx(index: number, force = false): void {
    if (index === this._tabIdx && !force) return;
    // Takes the mark off the tab being left, so this has to happen before _tabIdx moves on. After
    // a refresh the index is -1 and no tab matches.
    this.tabCell(this._tabIdx)?.updateNew(false);
    this._tabIdx = index;
    const id = this._tabIdList[index];
    const row = shopRow(id);
    const look = offerLooks[id];
    if (!row || !look) {
      this.CloseSelf();
      return;
    }
    this.currentState = look.skinState;
    this.drawPicture(look.resParam);
    this.tipImg.replace(look.tip);
    this.nameImg.replace(look.labelText);
    this.qualityImg.replace(`common_bm_quality_${look.quality}`);
    this.rebateLab.text = `${row.showMultiple ?? 0}%`;
    const mayHaveDays = id === SEVEN_DAYS_OFFER && AppInfo.showZFBFirstRecharge;
    // Also reset to null for other offers, because buy and claim use this field to tell which kind
    // of offer is open.
    this.zfbActivityData = mayHaveDays ? ActivityHostFirstRechargeData.getActivityData() : null;
    const byDays = !!this.zfbActivityData;
    this.rewardGroup.visible = !byDays;
    this.dayGroup.visible = byDays;
    if (byDays) this.showDays();
    else {
      // The first rewards go to the main list and the rest to the extra one: with a count of 2,
      // five rewards split into 2 and 3.
      this.mainList.updateData(row.rewards.slice(0, look.mainRewardCount));
      this.extraList.updateData(row.rewards.slice(look.mainRewardCount));
      this.showButtons({ payId: row.payId ?? 0 });
    }
    // An offer drawn while the window is not shown stays new.
    if (this.isShow()) FirstRechargeMainPanel.markShown(id);
  }

  private tabCell(index: number): FirstRechargeTabItem | undefined {
    const at = this.tabs.findIndex(({ shopId }) => shopId === this._tabIdList[index]);
    return this.tabBar.getElementAt(at) as FirstRechargeTabItem | undefined;
  }

  private drawPicture(layers: readonly OfferLayer[]): void {
    // Removes the layers of the offer shown before; otherwise the pictures would pile up with each
    // change of tab.
    this.pictureGroup.removeChildren();
    for (const { res, resType, aniName = '', offset = { x: 0, y: 0 }, scale, rotation = 0 } of layers) {
      const layer = resType === 1 ? new Image(res) : SpineHelper.createAsyncSpine(res);
      if (!layer) continue;
      // Images are placed relative to the centre of the group, while animations take the offset as
      // their plain x and y.
      if (layer instanceof Image) Object.assign(layer, { horizontalCenter: offset.x, verticalCenter: offset.y });
      else {
        Object.assign(layer, offset);
        layer.setAnimation(0, aniName, true);
      }
      Object.assign(layer, { scaleX: scale?.x ?? 1, scaleY: scale?.y ?? 1, rotation });
      this.pictureGroup.addChild(layer);
    }
  }

  // ---- seven daily rewards for a single payment

  private showDays(): void {
    const data = this.zfbActivityData!;
    const { Activity999Config: days, Activity999TypeConfig: types } = GameModules.Config;
    const rows = days?.[data.id];
    const type = types?.[data.id];
    // With the configuration missing or all days claimed there is nothing left to offer, so the
    // window closes.
    if (!rows || !type || data.allRewardClaimed()) {
      this.CloseSelf();
      return;
    }
    // The claimed test comes first, as a claimed day is also within the score. With score 3 and
    // day 1 claimed, day 1 is "get", days 2 and 3 are "receive" and later days "normal".
    const stateOf = (day: number) => (data.recordList.includes(day) ? 'get' : day <= data.score ? 'receive' : 'normal');
    const cells = Object.entries(rows).map(
      ([day, row]): OfferDay => ({ state: stateOf(Number(day)), day: Number(day), rewards: row!.rewards }),
    );
    this.dayList.updateData(cells);
    const next = cells.findIndex(({ state }) => state === 'receive');
    if (next >= 0)
      this.scrollOnce(this.dayList, next, () => UIUtils.ScrollToIndex(this.dayList, next + 1, this.dayGroup.width));
    this.showButtons({ payId: type.rechargeId, bought: data.record > 0, waits: !!data.canClaim() });
  }

  /**
   * Shows one of three: the price button before the payment, the claim button while a reward
   * waits, and the label about tomorrow in between. A waiting reward requires a payment in
   * canClaim, so buying and claiming do not appear together.
   */
  private showButtons({ payId, bought = false, waits = false }: { payId: number; bought?: boolean; waits?: boolean }) {
    this.buyBtn.setPriceById(payId);
    Util.setIncludeInLayoutVisible(this.buyBtn, !bought);
    Util.setIncludeInLayoutVisible(this.getBtn, waits);
    Util.setIncludeInLayoutVisible(this.tomorrowLab, bought && !waits);
  }

  // ---- buttons

  private buy(): void {
    const payId = this.zfbActivityData?.getRechargeId() ?? this._tabIdList[this._tabIdx];
    // Stops an undefined id when no tab is open, and the 0 that getRechargeId returns without a
    // configuration row.
    if (payId > 0) GameModules.RechargeModel.sendRecharge(payId);
  }

  private claim(): void {
    const data = this.zfbActivityData;
    // Asks the data again at the tap, since it may have changed after the button was drawn.
    if (data?.canClaim()) GameModules.ActivityModel.claimOne(data.id, 0);
  }

  /** One host makes its own offer when the player leaves for the first time. */
  private goAway(): void {
    // When reportExit returns true the window stays open; otherwise closing goes on as usual.
    if (system.runtime === 'meituan' && reportExit(this._tabIdList)) return;
    this.CloseSelf();
  }
}
