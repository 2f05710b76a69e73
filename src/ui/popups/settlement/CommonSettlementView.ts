/*
 * Fills a window with the outcome of a fight: win or defeat state, both players, rewards and a
 * result animation. OnOpen drives it all from one Settlement object, and derived windows can
 * override the two button handlers.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { showInColumns } from '../../columns';
import type { PlayerIconData } from '../../people/PlayerIcon';
import type { Stack } from '../../rows';

export interface Settlement {
  isWin: boolean;
  leftAvatar: PlayerIconData;
  leftName: string;
  rightAvatar: PlayerIconData;
  rightName: string;
  rewards?: Stack[];
}

export interface CommonSettlementView extends CommonSettlementViewSkin {}

/** Result of a fight between two sides. Modes derive their own windows. */
export class CommonSettlementView extends BaseEuiView {
  protected _data: Settlement | null = null;

  protected override initUI(): void {
    this._AddClick(this.certainBtn, () => this.onCertainBtnClick());
    this._AddClick(this.watchAdsBtn, () => this.onWatchAdsBtnClick());
  }

  protected override OnOpen(data: Settlement | null): void {
    this._data = data;
    // Without data the window still opens, but keeps its initial look and plays neither animation
    // nor sound.
    if (!data) return;
    this.setCurrentState(data.isWin);
    // Not awaited, so names, avatars and rewards are filled in while the animation plays.
    this.playResultAnim();
    this.leftAvatar.data = data.leftAvatar;
    this.rightAvatar.data = data.rightAvatar;
    this.leftNameLab.text = data.leftName;
    this.rightNameLab.text = data.rightName;
    showInColumns(this.rewardList, data.rewards ?? [], 5);
    if (data.isWin) GameModules.SoundManager?.PlayEffect('effect_dt_victory');
  }

  setCurrentState(isWin: boolean): void {
    this.currentState = isWin ? 'win' : 'defeated';
    // Applies the new state at once, before OnOpen goes on to animate and fill the parts.
    this.validateNow();
  }

  async playResultAnim(): Promise<void> {
    // Waits for the one-off animation to end, since starting a_2 on the same track earlier would
    // cut it short.
    await this.resultSp.setAnimation(0, 'a_1', false).waitPlayEnd();
    this.resultSp.setAnimation(0, 'a_2', true);
  }

  protected onCertainBtnClick(): void {
    this.CloseSelf();
  }

  /** Override to reward the player for watching an advert. */
  protected onWatchAdsBtnClick(): void {}
}
