/*
 * Lets the player pick at most one item to support the breakthrough and shows the chance that
 * results. A tap changes `chosen`, and refresh then recalculates everything on screen through
 * rateOf. The sure button hands the choice to the caller's `confirm`; `closed` runs on every
 * closing, so also after a confirmation.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { TextFlowUtils } from '../../core/text/TextFlowUtils';
import { text, tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import type { DisplayObject, ItemTapEvent } from '../../engine';
import { CommonDescPop } from '../../ui/popups/bubbles/CommonDescPop';
import { percent } from '../../ui/values/percent';
import { isOpen, openWindow, showWayTo } from '../../ui/windows';
import { currentStage, rateOf, stageRow } from './breakthrough';

const TITLE = 30031212; // 突破境界
const ONE_ONLY = 30031213; // 每次只能服用一枚丹药
const LOSS = 30032820; // 若突破失败，将损失{0}点修为
const PARTS = 30031223; // 基础成功率：{0}%失败累积：{1}%丹药加成：{2}%
const HELP = 30031217; // 失败会增加下一次突破的成功率，不会降低境界。
const PROPS = 8;
const ALCHEMY = 'AlchemyMainWin';
const YELLOW = '#f7e763';
/**
 * Rates are in hundredths of a percent, so this is 100%.
 */
const CERTAIN = 10_000;

export interface RealmPropChoosePanel extends RealmPropChoosePanelSkin {}
/** Selection of supporting items for the breakthrough. */
export class RealmPropChoosePanel extends BaseEuiView {
  private chosen: number[] = [];
  private confirm: ((ids: number[]) => void) | undefined;
  private closed: (() => void) | undefined;

  protected override initUI(): void {
    this._AddItemClick(this.propList, (event) => this.choose((event as ItemTapEvent).item.id));
    this._AddClick(this.sureBtn, () => {
      // Passes a copy, so that the caller's list is independent of this panel's. An empty list is
      // valid and means no item.
      this.confirm?.([...this.chosen]);
      this.CloseSelf();
    });
    this._AddClick(this.tipBtn1, () => {
      const { base, failures, props } = rateOf(this.chosen);
      this.explain(text(PARTS, base / 100, failures / 100, props / 100), this.tipBtn1);
    });
    this._AddClick(this.tipBtn2, () => this.explain(text(HELP), this.tipBtn2));
    this._AddClick(this.alchemyBtn, () => {
      // If the alchemy window is already open, closing this panel is enough; otherwise it opens
      // with the recipe of the current stage.
      if (isOpen(ALCHEMY)) this.CloseSelf();
      else openWindow(ALCHEMY, 0, stageRow(currentStage())?.alchemyId);
    });
    showWayTo(this.alchemyBtn, ALCHEMY);
  }

  protected override OnOpen(confirm: (ids: number[]) => void, closed?: () => void): void {
    // The choice of an earlier opening must not carry over, so it starts empty each time.
    Object.assign(this, { confirm, closed, chosen: [] });
    this.commonWin.Title = text(TITLE);
    // Redraws when items of this type change, for instance after the player has obtained a new
    // one.
    this.observe(`${MessageDef.ITEM_UPDATE_TYPE}${PROPS}`, this.refresh);
    this.refresh();
  }

  protected override OnClose(): void {
    this.closed?.();
  }

  private explain(descText: string, bindNode: DisplayObject): void {
    CommonDescPop.show({ descText, bindNode });
  }

  private choose(id: number): void {
    // The order of the checks matters: a second tap on the chosen item takes it back, a missing
    // item is ignored without a tip, and another item is refused until the first is taken back.
    if (this.chosen.includes(id)) this.chosen = [];
    else if (!GameModules.ItemModel.checkItemEnough(id, 1)) return;
    else if (this.chosen.length) tip(ONE_ONLY);
    else this.chosen = [id];
    this.refresh();
  }

  private refresh(): void {
    const row = stageRow(currentStage());
    const hasChoice = this.chosen.length > 0;
    const props = (row?.itemIds ?? []).map((id) => ({ id, hasChoice, isChosen: this.chosen.includes(id) }));
    this.propList.updateData(props);
    this.failLab.text = text(LOSS, row?.failDecreaseExp ?? 0);
    const { base, failures, props: added, sum } = rateOf(this.chosen);
    // The chance without an item: base 6000 and failures 500 give 65. Only this value decides
    // whether success is certain, so choosing an item does not hide the warning about the loss.
    const sure = Math.min(100, (base + failures) / 100);
    const isSure = sure >= 100;
    this.hintLab.text = isSure ? say('突破必定成功，无需丹药') : say('选择一枚丹药，提高成功率');
    Util.setIncludeInLayoutVisible(this.failLab, !isSure);
    this.rateBar.value = sure;
    // The second bar includes the chosen item and is capped, because the sum can exceed 100%.
    this.sumBar.value = Math.min(100, sum / 100);
    // The item's share is written in colour behind the plain rate, and left out if it is 0.
    const more = added ? `<font color=${YELLOW}>(+${percent(added)})</font>` : '';
    this.rateLab.textFlow = TextFlowUtils.generateTextFlow(`${sure}%${more}/100% `);
    this.sumLab.text = percent(Math.min(CERTAIN, sum));
  }
}
