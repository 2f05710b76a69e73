/*
 * Shows the outcome of a fight as a popup and leaves the raid when it closes. Opening stores the
 * caller's callback, then fills figure, title and rewards from the result. The confirm button and
 * the optional countdown both end in CloseSelf, so leaving the raid and running the callback stay
 * together in OnClose.
 */
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { LayerManager } from '../../core/view/LayerManager';
import { ArrayCollection } from '../../engine';
import type { Stack } from '../../ui/neighbours';

export interface SettlementOptions {
  closeCallBack?: () => void;
  /** Closes by itself after so many seconds. */
  closeCountDown?: number;
}

export interface BattleSettlementView extends BattleSettlementViewSkin {}
/** How a fight has ended, what it brought, and after a defeat how to grow stronger. */
export class BattleSettlementView extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Popup;
  static override VIEW_POP_ANIMATION_SHOW = false;
  private closeCallback: (() => void) | undefined;

  protected override initUI(): void {
    this._AddClick(this.confirmBtn, () => this.CloseSelf());
  }

  /**
   * A numeric result counts as a defeat only when it is 0.
   */
  protected override OnOpen(win: boolean | number, rewards: Stack[] = [], options: SettlementOptions = {}): void {
    this.closeCallback = options.closeCallBack;
    const figure = registry.get('SpineHelper')?.createAsyncSpine(win ? 'victory' : 'defeat');
    this.resultSpine.removeChildren();
    if (figure) {
      this.resultSpine.addChild(figure);
      // The entry animation plays once, and its end starts the looping one.
      void figure
        .setAnimation(0, 'a_1', false)
        ?.waitPlayEnd()
        .then(() => figure.setAnimation(0, 'a_2', true));
    }
    this.titleLabel.text = win ? '获得奖励' : '胜败乃兵家常事';
    // The list takes up layout space only after a win with at least one reward; a win without
    // rewards hides it too.
    this.rewardList.visible = this.rewardList.includeInLayout = !!win && rewards.length > 0;
    this.becomeStrongGr.visible = this.becomeStrongGr.includeInLayout = !win;
    this.rewardList.dataProvider = new ArrayCollection(rewards.map(({ id, count }) => ({ id, count })));
    GameModules.SoundManager?.PlayEffect(win ? 'effect_dt_victory' : 'effect_dt_defeat');
    // A countdown of 5 becomes a single timer of 5000 ms; 0 or a missing value leaves the window
    // open until it is closed otherwise.
    if (options.closeCountDown) this.AddTimer(options.closeCountDown * 1000, 1, () => this.CloseSelf());
  }

  protected override OnClose(): void {
    // The raid is left before the callback runs, so the callback can rely on exit having been
    // called.
    GameModules.RaidModel.exit();
    this.closeCallback?.();
    this.closeCallback = undefined;
  }
}
