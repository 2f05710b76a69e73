/*
 * Pauses the battle while the panel is open and settles the player's fate when it closes. Both
 * answers merely close the panel; the advert's success callback sets a flag first, and OnClose
 * reads that flag to revive the player or let them die.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ignoreGameTaps } from '../../base/miniGames/ignoreGameTaps';
import { SurviveBattleManager } from '../SurviveBattleManager';

const ADVERT = 22;

export interface SurviveRevivePanel extends SurviveRevivePanelSkin {}
/** Offers a revival for an advert, once per battle. Declining ends the battle. */
export class SurviveRevivePanel extends BaseEuiView {
  private readonly manager = SurviveBattleManager.ins();
  private _isRevive = false;
  private _isAding = false;

  protected override initUI(): void {
    this._AddClick(this.bgMask, this.decline);
    this._AddClick(this.againBtn, this.decline);
    this._AddClick(this.againAdBtn, this.watch);
  }

  protected override OnOpen(): void {
    this.manager.isPauseGame = true;
    ignoreGameTaps(this, this.againBtn);
  }

  private decline(): void {
    // The background follows the button, which is disabled at first.
    if (!this._isAding && this.againBtn.touchEnabled) this.CloseSelf();
  }

  private watch(): void {
    // Until the advert reports back, declining is blocked too, because closing now would let the
    // player die before the reward arrives.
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

  /**
   * Closing without the flag counts as declining, whatever closed the panel.
   */
  protected override OnClose(): void {
    this.manager.isPauseGame = false;
    const player = this.manager.entityLayer?.getPlayer();
    if (this._isRevive) player?.revive();
    else player?.dead();
  }
}
