import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ignoreGameTaps } from './ignoreGameTaps';

const TITLE = 30032726; // 提示

export interface SynthTowerDyingView extends SynthTowerDyingViewSkin {}
/** The run is about to end: the player can revive for an advert, or give up. The window cannot be closed otherwise. */
export class SynthTowerDyingView extends BaseEuiView {
  private callbackAd: (() => void) | undefined;
  private callbackCancel: (() => void) | undefined;

  protected override initUI(): void {
    // A refused advert ends the run. If there are none at all, the player ends it himself.
    this._AddClick(this.btnRevive, () => GameModules.AdModel.checkHasAds() && this.choose(this.callbackAd));
    this._AddClick(this.btnSettle, () => this.choose(this.callbackCancel));
  }

  protected override OnOpen(revive?: () => void, giveUp?: () => void, description = ''): void {
    Object.assign(this, { callbackAd: revive, callbackCancel: giveUp });
    this.commonWin.Title = text(TITLE);
    this.commonWin.notClickMask = true;
    this.commonWin.showCloseBtn(false);
    this.labDesc.text = description;
    ignoreGameTaps(this, this.btnSettle);
  }

  private choose(act: (() => void) | undefined): void {
    act?.();
    this.CloseSelf();
  }
}
