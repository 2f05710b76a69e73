/*
 * Plays the results of a summon as cells and lets the player summon again through a callback from
 * the opener. Opening and resuming both lead to play, which replaces the cells and keeps the
 * function that hurries the playback in hurry until arrived clears it. The animation flag of
 * ValhallaSummonPanel is on for the same span.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { playResults } from '../../../ui/popups/rewards/playResults';
import { skipOrClose } from '../../../ui/popups/rewards/skipOrClose';
import { hasImpact } from '../heroes/cells';
import { MANY } from './pools';
import { type SummonCellData, ValhallaSummonCell } from './ValhallaSummonCell';
import { showCosts, ValhallaSummonPanel } from './ValhallaSummonPanel';

export interface ValhallaSummonResultView extends ValhallaSummonResultViewSkin {}
/** The result of a large summon. The player can continue summoning here. */
export class ValhallaSummonResultView extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;
  private pool = 1;
  private again: (times: number) => void = () => {};
  private hurry: (() => void) | undefined;

  protected override initUI(): void {
    const close = (): void => this.CloseSelf();
    // The background gets a function instead of the value, because hurry changes with each
    // playback.
    this._AddClick(
      this.bg,
      skipOrClose(() => this.hurry, close),
    );
    this._AddClick(this.summonBtn0, () => {
      this.CloseSelf();
      this.again(1);
    });
    // This button leaves the view open, so OnResume can play the next results in it.
    this._AddClick(this.summonBtn1, () => this.again(MANY));
  }

  protected override OnOpen(
    results: readonly SummonCellData[] = [],
    pool = 1,
    again: (times: number) => void = () => {},
  ): void {
    this.observe(`${MessageDef.ITEM_CHANGE_TYPE}1`, this.showPrices);
    this.play(results, pool, again);
  }

  protected override OnResume(results: readonly SummonCellData[], pool: number, again: (times: number) => void): void {
    this.play(results, pool, again);
  }

  private play(results: readonly SummonCellData[], pool: number, again: (times: number) => void): void {
    this.hurry?.();
    Object.assign(this, { pool, again });
    this.showPrices();
    this.itemGroup.removeChildren();
    for (const data of results) {
      const cell = this.itemGroup.addChild(Object.assign(new ValhallaSummonCell(), { data }));
      this._AddClick(cell, () => cell.tell());
    }
    // Lays out the new cells now, so that the playback starts from their final positions.
    this.validateNow();
    ValhallaSummonPanel.setIsAnimation(true);
    const rare = (_cell: unknown, i: number): boolean => hasImpact(results[i].id);
    this.hurry = playResults(this.itemGroup, { rare }, () => this.arrived());
  }

  private arrived(): void {
    this.hurry = undefined;
    for (const cell of this.itemGroup.children as ValhallaSummonCell[]) cell.switchItem();
    ValhallaSummonPanel.setIsAnimation(false);
  }

  private showPrices(): void {
    showCosts([this.costItem0], this.pool, 1);
    // Five summons may need two currencies: with tickets for three, summonCosts returns three in
    // tickets and two in the other currency.
    showCosts([this.costItem1, this.costItem2], this.pool, MANY);
  }
}
