/*
 * Lets the player spread the talent points of the next life over the main attributes and sends the
 * result. The distribution lives in resultMap until it is confirmed; the manager supplies the
 * total and the starting values. Each item changes points through the plus and minus functions in
 * its data, which enforce the limits and return the new count. A random distribution or a point
 * update redraws the whole list, while single steps refresh just the item and the remaining count.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { MathUtils } from '../../../core/random/MathUtils';
import { TextFlowUtils } from '../../../core/text/TextFlowUtils';
import { text, tip } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { CommonUtils } from '../../../core/util/CommonUtils';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { AttrMap } from '../messages';
import { attrName } from '../parts/attributes';
import { mainAttributes, spread } from '../rules';
import { FULL, MORE_POINTS, MOST_POINTS, POINTS_LEFT } from '../texts';

const ADVERT = 13;

interface Point {
  id: number;
  /** `val`: points added by the player, `initVal`: value without them. */
  val: number;
  initVal: number;
  /**
   * Both functions return the points after the step; an unchanged number means that a limit was
   * reached.
   */
  plusFunc: (id: number) => number;
  miunsFunc: (id: number) => number;
}

export interface RebornSimTalentPointPanel extends RebornSimTalentPointPanelSkin {}
/** The player distributes the talent points of the next life. */
export class RebornSimTalentPointPanel extends BaseEuiView {
  private readonly manager = GameModules.RebornSimModel.RebornSimManager;
  private chapter = 0;
  /**
   * Added points by attribute id, without the starting value. A missing id counts as 0.
   */
  private resultMap: AttrMap = {};

  protected override initUI(): void {
    this._AddClick(this.adBtn, this.watch);
    this._AddClick(this.randomBtn, this.random);
    this._AddClick(this.confirmBtn, this.confirm);
    this._AddClick(this.closeBtn, this.CloseSelf);
  }

  protected override OnOpen(): void {
    // Has to be cleared before draw, which reads it for the items and the remaining points.
    this.resultMap = {};
    this.chapter = this.manager.getInitData()?.chapter ?? 0;
    this.chapterLab.text = GameModules.RebornSimModel.getChapterName(this.chapter);
    this.observe(MessageDef.REBORNSIM_ROUND_START, this.CloseSelf);
    this.observe(MessageDef.REBORNSIM_TALENT_POINT_UPDATE, this.draw);
    this.draw();
    this.playerChanged();
  }

  private get ids(): number[] {
    return mainAttributes(GameModules.Config);
  }

  private get cap(): number {
    return GameModules.Config.RebornSimBaseConfig?.maxTalentPointPerType ?? 0;
  }

  protected override playerChanged(): void {
    UIUtils.setIncludeInLayoutVisible(this.adBtn.parent, !!GameModules.AdModel?.hasAdverts());
  }

  private get pointsLeft(): number {
    // Computed anew each time, so extra points from an advert count at once and the distribution
    // is kept. A total of 28 with 10 and 6 spent leaves 12.
    return this.manager.GetTalentPointTotal() - Object.values(this.resultMap).reduce((sum, value) => sum + value, 0);
  }

  private draw(): void {
    const attr = this.manager.GetCurAttr();
    this.list.updateData(
      this.ids.map(
        (id): Point => ({
          id,
          val: this.resultMap[id] ?? 0,
          initVal: attr[id] ?? 0,
          plusFunc: this.plus,
          miunsFunc: this.minus,
        }),
      ),
    );
    UIUtils.setGray(this.adBtn, !this.manager.CanTalentPointAd());
    this.adTipLab.text = text(MORE_POINTS, GameModules.Config.RebornSimBaseConfig?.freeTalentPoint ?? 0);
    this.labTalentTips.text = text(MOST_POINTS, this.cap);
    this.showLeft();
  }

  private showLeft(): void {
    this.pointCountLab.text = String(this.pointsLeft);
  }

  /**
   * An arrow function in a field, because the items call it detached from the panel and it still
   * needs this.
   */
  private readonly plus = (id: number): number => {
    const own = this.resultMap[id] ?? 0;
    // The maximum applies to the added points, not to the sum with the starting value.
    if (own >= this.cap) tip(FULL);
    else if (this.pointsLeft > 0) this.resultMap[id] = own + 1;
    this.showLeft();
    return this.resultMap[id] ?? 0;
  };

  private readonly minus = (id: number): number => {
    // Neither 0 nor a missing value passes this test, so the points cannot become negative.
    if (this.resultMap[id]) this.resultMap[id]--;
    this.showLeft();
    return this.resultMap[id] ?? 0;
  };

  private random(): void {
    const { ids, cap } = this;
    // The points beyond the maximum of all attributes cannot be used.
    const points = Math.min(this.manager.GetTalentPointTotal(), ids.length * cap);
    // The lower bound in spread makes sure that the rest still fits. With 28 points, 3 attributes
    // and a maximum of 10, the first value is at least 28 - 20 = 8; after an 8, the other two must
    // be 10 each.
    const values = spread(points, ids.length, cap, (low, high) => MathUtils.limitInteger(low, high));
    // The range of each value depends on those drawn before it. Shuffling separates that effect
    // from the order of the attributes.
    CommonUtils.ShuffleList(values);
    // Replaces whatever the player had distributed by hand.
    this.resultMap = Object.fromEntries(ids.map((id, i) => [id, values[i]]));
    this.draw();
  }

  private watch(): void {
    if (!this.manager.CanTalentPointAd()) return;
    GameModules.AdModel.showRewardAd(ADVERT, () => GameModules.RebornSimModel.sendAttrAdd(true));
  }

  private confirm(): void {
    // Points may be left over once every attribute is full: 4 attributes with a maximum of 5 take
    // 20 of 28. Without this test, the player could never confirm then.
    const canSpend = this.ids.some((id) => (this.resultMap[id] ?? 0) < this.cap);
    if (this.pointsLeft > 0 && canSpend) tip(POINTS_LEFT);
    else GameModules.RebornSimModel.sendAttrSelect({ ...this.resultMap });
  }
}

export interface RebornSimTalentPointItem extends RebornSimTalentPointItemSkin {}
export class RebornSimTalentPointItem extends ItemRenderer<Point> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // Typing is disabled, so points change through the buttons and thus through the limits in plus
    // and minus.
    this.numInput.input.touchEnabled = false;
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { id, val } = this.data;
    this.labName.text = attrName(id);
    this.labDesc2.text = text(GameModules.Config.RebornSimAttrConfig?.[id]?.desc ?? 0);
    this.numInput.data = { initNum: val, isHideMaxMinBtn: true, isHideTenBtn: true };
    // The handlers read the data at the click, so they also fit after the item has received
    // another attribute.
    this.numInput.setMinusBtnClickEvent(() => this.change(this.data.miunsFunc));
    this.numInput.setPlusBtnClickEvent(() => this.change(this.data.plusFunc));
    this.showCount(val);
  }

  private change(by: (id: number) => number): void {
    const points = by(this.data.id);
    // Holding the button would repeat the message that the attribute is full.
    if (points === this.data.val) this.numInput.plusBtn.stopLongTouch();
    // The panel does not redraw the list after a single step, so the item updates its own data.
    // The next step compares with this value.
    this.data.val = points;
    this.numInput.nowNum = points;
    this.showCount(points);
  }

  /**
   * Shows both parts separately, for example "12 +3" for a starting value of 12 and 3 added
   * points.
   */
  private showCount(points: number): void {
    this.labCount.textFlow = TextFlowUtils.generateTextFlow(
      `${this.data.initVal}<font color="#0ca53b"> +${points}</font>`,
    );
  }
}
