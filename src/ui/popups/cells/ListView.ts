/*
 * Shows a set of cells in a panel next to a control and keeps that panel inside the screen.
 * Opening first fills the list and then places it, because the placement reads the size that the
 * cells give to rewardGroup.
 */
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { DisplayObject } from '../../../engine';
import { showInColumns } from '../../columns';

export interface ListView extends ListViewSkin {}

/** Base of lists next to a control. Derived classes set the cell class. */
export abstract class ListView extends BaseEuiView {
  static readonly MIN_GAP_BETWEEN_SCREEN_AND_PANEL = 10;
  static readonly REWARD_COL_COUNT = 5;
  static readonly SPACE = 16;
  /**
   * Must have its value by the time initUI runs, since initUI hands it to the list.
   */
  protected abstract readonly itemCls: new () => ItemRenderer;

  protected override initUI(): void {
    this.popAniTarget = this.panelGroup;
    this.list.itemRenderer = this.itemCls;
    this._AddClick(this.bgImage, this.CloseSelf);
  }

  protected override OnOpen(target: DisplayObject, cells: readonly unknown[], above = true): void {
    this.updateUI(cells);
    this.atEachSize(() => this.adaptation(target, above));
  }

  updateUI(cells: readonly unknown[]): void {
    showInColumns(this.list, cells, ListView.REWARD_COL_COUNT);
    // Forces the layout now, so that adaptation measures the new cells and not the previous ones.
    this.validateNow();
  }

  /** Places the list above or below a control, inside the screen. */
  adaptation(target: DisplayObject, above: boolean): void {
    const { rewardGroup, panelGroup } = this;
    const { SPACE, MIN_GAP_BETWEEN_SCREEN_AND_PANEL: edge } = ListView;
    const top = target.parent!.localToGlobal(target.x + (target.width * target.scaleX) / 2, target.y);
    const anchor = this.globalToLocal(top.x, top.y);
    const targetHeight = target.height * target.scaleY;
    const half = rewardGroup.width / 2;
    const needed = SPACE + rewardGroup.height;
    // Overshoot past the right margin. With a width of 640, half 150 and anchor.x 600 it is 600 +
    // 150 - 630 = 120, so the group shifts left by 120.
    const right = anchor.x + half - (this.width - edge);
    const left = half - anchor.x + edge;
    rewardGroup.horizontalCenter = right >= 0 ? -right : Math.max(0, left);
    // The preferred side is kept only if it has room. With needed = 216, a request for above holds
    // at anchor.y 216 and flips below at 215.
    const goesAbove = above ? anchor.y >= needed : anchor.y + needed + targetHeight >= this.height;
    // A negative bottom pushes the group out below its parent: with a height of 200, -216 leaves a
    // gap of 16 above it.
    rewardGroup.bottom = goesAbove ? SPACE : -needed;
    panelGroup.x = anchor.x;
    panelGroup.y = anchor.y + (goesAbove ? 0 : targetHeight);
  }
}
