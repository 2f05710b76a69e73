import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ignoreGameTaps } from './ignoreGameTaps';

const TITLE = 30032726; // 提示

export interface SynthTowerDyingView extends SynthTowerDyingViewSkin {}
/** The run is about to end: the player can revive for an advert, or give up. The window cannot be closed otherwise. `advert` is its id. */
export class SynthTowerDyingView extends BaseEuiView {
  private callbackAd: (() => void) | undefined;
  private callbackCancel: (() => void) | undefined;
  private advert = 0;

  protected override initUI(): void {
    // An advert that was not watched ends the run. If there is none now, the player can wait or end it himself.
    this._AddClick(this.btnRevive, () => this.canWatch() && this.choose(this.callbackAd));
    this._AddClick(this.btnSettle, () => this.choose(this.callbackCancel));
  }

  protected override OnOpen(revive?: () => void, giveUp?: () => void, description = '', advert = 0): void {
    Object.assign(this, { callbackAd: revive, callbackCancel: giveUp, advert });
    this.commonWin.Title = text(TITLE);
    this.commonWin.notClickMask = true;
    this.commonWin.showCloseBtn(false);
    this.labDesc.text = description;
    ignoreGameTaps(this, this.btnSettle);
  }

  private canWatch(): boolean {
    const { AdModel: adverts } = GameModules;
    return adverts.checkHasAds() && !(this.advert && adverts.checkAd(this.advert, true));
  }

  private choose(act: (() => void) | undefined): void {
    act?.();
    this.CloseSelf();
  }
}
