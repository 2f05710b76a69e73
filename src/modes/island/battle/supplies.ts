/*
 * Provides three small windows about soldiers: one moves them from the barracks to the army, one
 * uses supply boxes to refill the barracks, and one only shows its skin. The first two limit the
 * offered number by what the models report, and close when LOSE_MYSELF_CAMP is observed.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { DisplayObject } from '../../../engine';
import { IslandMessageDef } from '../IslandMessageDef';

export interface IslandReplenishTroopsPanel extends IslandReplenishTroopsPanelSkin {}
/** The player selects the number of soldiers to move from the barracks to the army. */
export class IslandReplenishTroopsPanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.subBtn, () => this.move(-1));
    this._AddClick(this.addBtn, () => this.move(1));
    this._AddChange(this.slider, this.showCount);
    this._AddClick(this.useBtn, () => {
      // The reserve or the army may have changed since the window opened.
      const count = Math.min(this.slider.value, GameModules.IslandModel.getReplenishMaxCount());
      // With nothing left to move, the window closes without a request.
      if (count > 0) {
        GameModules.SoundManager?.PlayEffect('effect_wdbh_blzm_mp3');
        GameModules.IslandModel.requestReplenishTroops(count);
      }
      this.CloseSelf();
    });
  }

  protected override OnOpen(): void {
    // A negative count becomes 0. The slider gets its range before its value, so that the value is
    // measured against the new range.
    const most = Math.max(0, GameModules.IslandModel.getReplenishMaxCount());
    this.slider.minimum = 0;
    this.slider.maximum = most;
    this.slider.value = most;
    this.showCount();
    this.observe(IslandMessageDef.LOSE_MYSELF_CAMP, this.CloseSelf);
  }

  /**
   * At 5/5 a further step up stays at 5, and at 0 a step down stays at 0.
   */
  private move(by: number): void {
    this.slider.value = Math.max(0, Math.min(this.slider.maximum, this.slider.value + by));
    this.showCount();
  }

  private showCount(): void {
    this.numLabel.text = `${this.slider.value}/${this.slider.maximum}`;
  }
}

const TITLE = 30032726; // 提示

/**
 * Has the same parameters as ShipDeck.supplyBoxFlyAnim; source is the object where the animation
 * starts.
 */
type Used = (source: DisplayObject, count: number, box: number) => void;

export interface IslandSupplyBoxUsePanel extends IslandSupplyBoxUsePanelSkin {}
/** The player selects the number of boxes to refill the barracks. */
export class IslandSupplyBoxUsePanel extends BaseEuiView {
  private box = 0;
  private used: Used | null = null;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
    this._AddClick(this.useBtn, this.use);
  }

  protected override OnOpen(used: Used | null = null, box = 0): void {
    this.used = used;
    this.box = box;
    this.observe(IslandMessageDef.LOSE_MYSELF_CAMP, this.CloseSelf);
    // For a box without a config, the icon and the number input are left as they are.
    if (!GameModules.Config.AssetsConfig?.[box]) return;
    this.showOwned();
    // The maximum is at least 1 even without boxes, so that it does not fall below the minimum.
    this.numInput.data = { initNum: 1, minNum: 1, maxNum: Math.max(1, this.owned) };
  }

  protected override playerChanged(): void {
    this.showOwned();
    this.numInput.maxNum = Math.max(1, this.owned);
  }

  private get owned(): number {
    return GameModules.ItemModel.GetItemCount(this.box);
  }

  private showOwned(): void {
    this.itemIcon.data = { id: this.box, count: this.owned, countAlwaysShow: true };
  }

  private use(): void {
    const { nowNum: count } = this.numInput;
    GameModules.IslandModel.sendIslandUseSupplyBox(count, this.box, () => {
      // The answer may come after the window was closed; then there is no icon to start from and
      // nothing to close.
      if (!this.isShow()) return;
      // Called before closing, while the icon is still shown.
      this.used?.(this.itemIcon, count, this.box);
      this.CloseSelf();
    });
  }
}

export interface IslandTransformTroopsPanel extends IslandTransformTroopsPanelSkin {}
/** Explains how to get soldiers. */
export class IslandTransformTroopsPanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }
}
