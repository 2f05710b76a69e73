/*
 * Shows the crop on one plot and offers one action for it: sending mice, or going on to the
 * fertiliser window. OnOpen stores the plot, from which the getters look up the current block and
 * the player's mice each time. The button's label is fixed on opening, whereas act checks the
 * state again at the tap.
 */
import { DateUtils } from '../../../core/dates/DateUtils';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text, tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { DisplayObject } from '../../../engine';
import { openWindow } from '../../../ui/windows';
import { now } from '../model/LandState';
import { cropOf, FarmItem, isRipe, type LandBlock, robberyTime } from '../rules';

const TITLE = 30031904; // 作物详情
const FERTILISE = 30031908; // 去施肥
const FERTILISE_TOO = 30031920; // 帮忙施肥
const STEAL = 30031949; // 派出灵鼠
const TAKES = 30031948; // 搬完需要
const NO_MICE = 30031991; // 灵鼠都派出去了，等它们回来吧

export interface LandCropDetailPanel extends LandCropDetailPanelSkin {}
/** Details of a crop. On other players' farms, mice can be sent to it. */
export class LandCropDetailPanel extends BaseEuiView {
  private plot = 0;

  private get model() {
    return GameModules.LandModel;
  }
  private get block(): LandBlock | undefined {
    return this.model.getCurLandBlockInfo(this.plot);
  }
  /** Number of the player's mice on this plot. */
  private get ownMice(): number {
    // The steal info is looked up by the farm's owner, so mice on another plot of the same farm
    // count as 0 here.
    const steal = this.model.getStealInfo(this.model.getCurDbid());
    return steal?.index === this.plot ? steal.count : 0;
  }

  protected override initUI(): void {
    this._AddClick(this.actBtn, this.act);
  }

  protected override OnOpen(plot: number): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
    // The getters block and ownMice read this field, so it must be set before them.
    this.plot = plot;
    const { block, model } = this;
    const crop = block && cropOf(GameModules.Config, block);
    if (!block || !crop) {
      this.CloseSelf();
      return;
    }
    this.head.init(block, () => this.CloseSelf());
    // Mice already at work keep the controls open, whether or not the crop counts as ripe.
    const canSteal = !model.checkIsSelfLand() && (this.ownMice > 0 || isRipe(block, now()));
    Util.setIncludeInLayoutVisible(this.miceGr, canSteal);
    Util.setIncludeInLayoutVisible(this.timeLab, canSteal);
    // The player's mice on this plot can be assigned anew, so they add to the free ones. With
    // mouseMax 5, 2 free and 1 here, the most is 3.
    const most = Math.min(crop.mouseMax, model.getFreeMouseCount() + this.ownMice);
    this.numInput.data = {
      initNum: this.ownMice || 1,
      minNum: 0,
      maxNum: Math.max(1, most),
      isHideTenBtn: true,
      isHideMaxMinBtn: true,
    };
    this.numInput.setNumChangeEvent(() => this.showTime());
    this.mouseImg.source = ResDataPath.GetImgByID(model.getRatSkin() || FarmItem.Mouse);
    this.actBtn.label = text(model.checkIsSelfLand() ? FERTILISE : canSteal ? STEAL : FERTILISE_TOO);
    if (canSteal) this.showTime();
  }

  /** A purchased card increases the harvest. */
  protected override playerChanged(): void {
    // Only the head is redrawn, so the number the player has entered stays.
    if (this.block) this.head.init(this.block, () => this.CloseSelf());
  }

  private showTime(): void {
    const mice = this.numInput.nowNum;
    const crop = this.block && cropOf(GameModules.Config, this.block);
    // With 0 mice there is no duration to work out, so the line is hidden.
    this.timeLab.visible = mice > 0 && !!crop;
    if (!this.timeLab.visible) return;
    const time = robberyTime(crop!.stealTime, mice, this.model.getMouseTired());
    this.timeLab.text = `${text(TAKES)}${DateUtils.format_4(time)}`;
  }

  private act(): void {
    const { block, plot, model } = this;
    const mice = this.numInput.nowNum;
    const owner = model.getCurDbid();
    // Sends the new total, not the difference; 0 calls the mice back.
    if (this.ownMice) model.sendPlantRob(plot, mice, owner);
    else if (block && isRipe(block, now()) && !model.checkIsSelfLand()) {
      if (!block.robber && !mice && !model.getFreeMouseCount()) tip(NO_MICE);
      model.sendPlantRob(plot, mice, owner);
    } else openWindow('LandSpeedUpPanel', plot);
    this.CloseSelf();
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.actBtn };
  }
}
