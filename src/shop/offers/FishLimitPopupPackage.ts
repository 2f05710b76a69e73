/*
 * Builds a paged sales window from two kinds of activities. updateData gathers the gifts afresh,
 * derives the tabs from their shop types, picks tab and page, and then showGift draws that page
 * and starts its countdown. The page index counts within the gifts of the selected tab, so list,
 * tab and index have to change together. Messages about activities, payments and purchases run the
 * same path again, and the window closes itself once no gift is left.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { ItemTapEvent } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { CountDownLabel } from '../../ui/progress';
import { openWindow } from '../../ui/windows';
import { shopRow } from '../shop/tables';
import { showArrows, showDots } from './dots';
import { getBanner } from './fishing';

interface Activity {
  id: number;
  endTime: number;
}

const [LOOP, VORTEX] = [6, 33];
/** Gift type → text id of the tab. */
const ShopTypeLang: Record<number, number> = { 17: 30034039, 18: 30034040 }; // 鱼竿礼包 / 仙驾礼包
const POPPED = 'FishLimitPopupPackage';
const OVER = 30033517; // 礼包已过期

export class ActivityViewTabItem extends ItemRenderer<{ name: string }> {
  protected override dataChanged(): void {
    this.labelDisplay!.text = this.data.name;
  }
}

const running = (type: number): Activity[] =>
  GameModules.ActivityModel.getActivityDataByType(type).filter((data) => data.checkActivityAvailable());

/** The gifts that the player has not bought, each with the activity that offers it for the longest time. */
function gatherGifts(): Map<number, Activity> {
  const { Activity6Config: loops, Activity33Config: vortices } = GameModules.Config;
  // A Map keeps the place of a key that is set again, so a gift found in a second activity changes
  // its end time but not its page.
  const gifts = new Map<number, Activity>();
  const add = (ids: readonly number[] = [], activity: Activity): void => {
    for (const id of ids) {
      if (GameModules.RechargeModel.getBuyCount(id)) continue;
      const known = gifts.get(id);
      // On equal end times the first activity stays. A gift offered until 1000 and until 2000 gets
      // 2000, whichever comes first.
      if (!known || known.endTime < activity.endTime) gifts.set(id, activity);
    }
  };
  for (const activity of running(LOOP)) {
    const row = loops?.[activity.id];
    // The row has to carry the same type as the activity; without a matching row the activity adds
    // nothing.
    if (row?.type === LOOP) add(row.giftIds, activity);
  }
  const isShown = (id: number) => GameModules.UnlockSystem.checkConditions(shopRow(id)?.showConds);
  for (const activity of running(VORTEX))
    if (activity.endTime > GameModules.GameServer.serverTimeMilli)
      add(vortices?.[activity.id]?.giftIds?.filter(isShown), activity);
  return gifts;
}

export interface FishLimitPopupPackage extends FishLimitPopupPackageSkin {}
/** Gifts of running activities, one per page. */
export class FishLimitPopupPackage extends BaseEuiView {
  private _shopIdList: number[] = [];
  private dataDic = new Map<number, Activity>();
  private tabTypeList: number[] = [];
  private selectType = 0;
  private _nowIndex = 0;

  static override openCheck = (): boolean => !AppInfo.ckState;

  /** Opens once per day. */
  static loginPop(): void {
    const { TemporaryRecordsModel: records } = GameModules;
    // The list comes sorted from the icon's rule, so the window opens on the gift that the icon
    // shows.
    const [gift] = registry.get('FishLimitPopupPackageOnLeftIconRule')!.getGiftList();
    // Without a gift the day's record stays unset, and a later call on the same day can still open
    // the window.
    if (!gift || !records?.checkSameDayRecord(POPPED)) return;
    openWindow(FishLimitPopupPackage, gift);
    records.setSameDayRecord(POPPED);
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.leftBtn, () => this.turn(-1));
    this._AddClick(this.rightBtn, () => this.turn(1));
    // The difference makes turn land on the tapped dot: from page 1, a tap on dot 3 gives a step
    // of 2.
    this._AddItemClick(this.dotList, ({ itemIndex }: ItemTapEvent) => this.turn(itemIndex - this._nowIndex));
    this._AddClick(this.buyBtn, () => GameModules.RechargeModel.sendRecharge(shopRow(this.gift)?.payId ?? 0));
    // updateData gets no gift here, so the type chosen by the tap stays selected and its first
    // gift is shown.
    this._AddChange(this.tabBar, () => {
      this.selectType = this.tabTypeList[this.tabBar.selectedIndex];
      this.updateData();
    });
  }

  protected override OnOpen(gift?: number): void {
    const { ACTIVITY_INFO_UPDATE_TYPE: activity } = MessageDef;
    const events = [MessageDef.Recharge_Info_Update, MessageDef.Shop_Buy_Item];
    // Every fishing cast and every box updates an activity, while the player compares gifts.
    for (const event of [activity + LOOP, activity + VORTEX, ...events]) this.observe(event, this.playerChanged);
    this.updateData(gift);
  }

  /** Keeps the shown gift. After its end, the first one follows. */
  protected override playerChanged(): void {
    // Read before updateData, which replaces the list and the index behind the getter.
    const { gift } = this;
    this.updateData(gift);
    // The button now sells another gift although the player did not turn the page, so the touch
    // handling is told.
    if (this.gift !== gift) this.stage?.touches.changedByItself(this.buyBtn);
  }

  protected override OnResume(gift?: number): void {
    this.updateData(gift);
  }

  private get gift(): number {
    return this._shopIdList[this._nowIndex];
  }

  updateData(wanted = -1): void {
    this.dataDic = gatherGifts();
    const ids = [...this.dataDic.keys()];
    const typeOf = (id: number): number => shopRow(id)?.type ?? 0;
    // Reversing puts the type of the last gathered gift first: types 17, 17, 18 give the tabs 18,
    // 17. Types without a tab text are dropped, and so are their gifts.
    this.tabTypeList = [...new Set(ids.map(typeOf).reverse())].filter((type) => type in ShopTypeLang);
    // A gift without a shop row has type 0, which leaves the current tab selected.
    this.selectType = typeOf(wanted) || this.selectType;
    // The selected type may have sold out or ended. If no tab is left, selectType becomes
    // undefined, no gift matches it and the window closes.
    if (!this.tabTypeList.includes(this.selectType)) [this.selectType] = this.tabTypeList;
    this._shopIdList = ids.filter((id) => typeOf(id) === this.selectType);
    // indexOf gives -1 for a gift that is gone or was not asked for; that becomes page 0.
    this._nowIndex = Math.max(0, this._shopIdList.indexOf(wanted));
    if (this._shopIdList.length) this.showGift();
    else this.CloseSelf();
  }

  /**
   * Does not check the range. The arrows hidden at the first and last page keep the index valid.
   */
  private turn(step: number): void {
    this._nowIndex += step;
    this.showGift();
  }

  private showGift(): void {
    const { length } = this._shopIdList;
    const { rewards = [], showMultiple = 0 } = shopRow(this.gift) ?? {};
    const [main, ...others] = rewards;
    this.mainList.updateData([main]);
    this.extraList.updateData(others);
    this.discountLab.text = `${showMultiple}%`;
    this.buyBtn.setPriceById(this.gift);
    const { banner1, banner2, titleImg, tipImg } = getBanner(this.gift);
    this.bannerImg.source = banner1;
    this.groundImg.source = banner2;
    this.titleImg.source = titleImg;
    this.tipImg.source = tipImg;
    showDots(this.dotList, length, this._nowIndex);
    showArrows(this.leftBtn, this.rightBtn, this._nowIndex > 0, this._nowIndex < length - 1);
    const names = this.tabTypeList.map((type) => ({ name: text(ShopTypeLang[type]) }));
    this.tabBar.updateData(names);
    this.tabBar.selectedIndex = this.tabTypeList.indexOf(this.selectType);
    // The entry exists because updateData takes the shown ids from the keys of this same map.
    this.showTime(this.dataDic.get(this.gift)!.endTime);
  }

  private showTime(end: number): void {
    const isOver = end <= GameModules.GameServer.serverTimeMilli;
    // Runs for a gift that is still on sale too, since the page before it may have left the button
    // grey and disabled.
    this.setOver(isOver);
    if (isOver) return;
    this.timeLab.SetCallbackFunc(() => this.setOver(true));
    this.timeLab.SetEndMilliTime(end, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
  }

  private setOver(isOver: boolean): void {
    this.buyBtn.enabled = !isOver;
    UIUtils.setGray(this.buyBtn, isOver);
    Util.setIncludeInLayoutVisible(this.timeTitle, !isOver);
    if (!isOver) return;
    // Stopped before the text is set, so that a running countdown cannot write over it.
    this.timeLab.Stop();
    this.timeLab.text = text(OVER);
  }
}
