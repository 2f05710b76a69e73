import { GameModules } from '../../../core/modules/GameModules';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { frame } from '../../../engine';
import { SurviveBattleManager } from '../SurviveBattleManager';

const ADVERT = 22;
/** Time in ms in which a tap beside the window does not decline, because the player was still steering. */
const STEERING = 1000;

export interface SurviveRevivePanel extends SurviveRevivePanelSkin {}
/** Offers a revival for an advert, once per battle. Declining ends the battle. */
export class SurviveRevivePanel extends BaseEuiView {
  private readonly manager = SurviveBattleManager.ins();
  private _isRevive = false;
  private _isAding = false;
  private openedAt = 0;

  protected override initUI(): void {
    this._AddClick(this.bgMask, () => !this._isAding && frame.now() - this.openedAt >= STEERING && this.CloseSelf());
    this._AddClick(this.againBtn, () => !this._isAding && this.CloseSelf());
    this._AddClick(this.againAdBtn, this.watch);
  }

  protected override OnOpen(): void {
    this.openedAt = frame.now();
    this.manager.isPauseGame = true;
  }

  private watch(): void {
    this.busy(true);
    const revived = (): void => {
      this._isRevive = true;
      this.CloseSelf();
    };
    GameModules.AdModel.showRewardAd(ADVERT, revived, () => this.busy(false), false);
  }

  private busy(isWatching: boolean): void {
    this._isAding = isWatching;
    this.againAdBtn.enabled = !isWatching;
  }

  protected override OnClose(): void {
    this.manager.isPauseGame = false;
    const player = this.manager.entityLayer?.getPlayer();
    if (this._isRevive) player?.revive();
    else player?.dead();
  }
}
