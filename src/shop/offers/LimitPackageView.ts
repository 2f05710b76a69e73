/*
 * Pages through the packs handed in by whoever opens the window and sells the one shown. OnOpen
 * and OnResume order the packs, update stores them and chooses a page, and showPage draws it and
 * starts the countdown. The page index is static, so it outlives the window and has to be checked
 * against each new list before use. An empty list closes the window.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import type { ItemTapEvent } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { CountDownLabel } from '../../ui/progress';
import { openWindow } from '../../ui/windows';
import type { PackRecord } from '../shop/PackModel';
import { shopRow } from '../shop/tables';
import { showArrows, showDots } from './dots';
import { packTheme } from './themes';

const OVER = 30033517; // 礼包已过期
const TIME_LEFT = 30033518; // 剩余 {0}

export interface LimitPackageView extends PopupPackageViewSkin {}
/** Special offers for this player, one per page. */
export class LimitPackageView extends BaseEuiView {
  /** Remembers the last page. */
  private static _nowIndex = 0;
  private _packInfos: readonly PackRecord[] = [];
  /** Id of the missing item for which the pack is offered; otherwise 0. A button leads to its other sources. */
  private missing = 0;

  static override openCheck = (): boolean => !AppInfo.ckState;

  constructor() {
    super();
    // The skin does not share the name of this class, so it is set by hand.
    this.skinName = 'PopupPackageViewSkin';
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.leftBtn, () => this.turn(-1));
    this._AddClick(this.rightBtn, () => this.turn(1));
    this._AddItemClick(this.dotList, ({ itemIndex }: ItemTapEvent) => this.showPage(itemIndex));
    this._AddClick(this.buyBtn, this.buy);
    this._AddClick(this.wayBtn, () => {
      openWindow('ItemWayView', this.missing);
      this.CloseSelf();
    });
  }

  protected override OnOpen(packs: readonly PackRecord[], index?: number, tag?: number): void {
    this.observe(MessageDef.LIMIT_PACKAGE_UPDATE, (packs, index) => {
      // Taken before update replaces the packs. Comparing ids and not indexes also notices another
      // pack that moved to the same page.
      const before = this.pack?.id;
      this.update(packs, index);
      if (this.pack?.id !== before) this.stage?.touches.changedByItself(this.buyBtn);
    });
    this.OnResume(packs, index, tag);
  }

  /** Packs of the requested theme first. */
  protected override OnResume(packs: readonly PackRecord[], index?: number, tag?: number): void {
    this.missing = GameModules.ShopModel.missingItem;
    // A missing item of 0, or one without an itemWay list, hides the button.
    const hasWays = !!GameModules.Config.AssetsConfig?.[this.missing]?.itemWay?.length;
    Util.setIncludeInLayoutVisible(this.wayBtn, hasWays);
    const isWanted = ({ id }: PackRecord) => Number(shopRow(id)?.tag === tag);
    if (tag)
      this.update(
        [...packs].sort((a, b) => isWanted(b) - isWanted(a)),
        index ?? 0,
      );
    else this.update(packs, index);
  }

  private update(packs: readonly PackRecord[], index = LimitPackageView._nowIndex): void {
    this._packInfos = packs;
    // For an array, "in" tests the index: with three packs 0 to 2 pass, and a remembered 3 falls
    // back to 0.
    if (packs.length) this.showPage(index in packs ? index : 0);
    else this.CloseSelf();
  }

  /**
   * Undefined while the list is empty or shorter than the remembered index.
   */
  private get pack(): PackRecord | undefined {
    return this._packInfos[LimitPackageView._nowIndex];
  }

  private turn(step: number): void {
    const { length } = this._packInfos;
    // Adding the length keeps the sum from being negative: from page 0 of 3, a step of -1 gives 2.
    // Both arrows can therefore stay visible at the ends.
    this.showPage((LimitPackageView._nowIndex + step + length) % length);
  }

  /**
   * Needs an index inside the current list, as the pack is read without a check.
   */
  private showPage(index: number): void {
    LimitPackageView._nowIndex = index;
    const { length } = this._packInfos;
    showDots(this.dotList, length, index);
    showArrows(this.leftBtn, this.rightBtn, length > 1, length > 1);
    const { id, expireTime } = this._packInfos[index];
    const { tag, showMultiple = 0, payId = 0, rewards = [] } = shopRow(id) ?? {};
    const { banner1, banner2, title } = packTheme(tag);
    this.bannerImg.source = banner1;
    this.groundImg.source = banner2;
    this.titleImg.source = title;
    this.discountLab.text = `${showMultiple}%`;
    this.buyBtn.setPriceById(payId);
    this.rewardList.updateData(rewards);
    this.showTime(expireTime);
  }

  private showTime(end: number): void {
    // Clears the grey state that an expired pack on the page before may have left.
    this.setOver(false);
    if (end < GameModules.GameServer.serverTime) {
      this.setOver(true);
      return;
    }
    this.timeLab.SetTextFormat(text(TIME_LEFT));
    this.timeLab.SetCallbackFunc(() => this.setOver(true));
    this.timeLab.SetEndTime(end, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
  }

  /**
   * Also runs as the callback of the countdown, so a pack that ends while it is shown can no
   * longer be bought from this page.
   */
  private setOver(over: boolean): void {
    this.buyBtn.enabled = !over;
    UIUtils.setGray(this.buyBtn, over);
    if (!over) return;
    this.timeLab.Stop();
    this.timeLab.text = text(OVER);
  }

  private buy(): void {
    const { payId = 0 } = shopRow(this._packInfos[LimitPackageView._nowIndex].id) ?? {};
    GameModules.RechargeModel.sendRecharge(payId);
  }
}
