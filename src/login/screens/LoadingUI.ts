import { text } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { Event, frame, UIEvent } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { UserStep, userStep } from '../steps';

const LOG_PERIOD = 500;
const RELOAD_OFFER_DELAY_MS = 5000;
const LIGHT_OFFSET = 20;

export interface LoadingUI extends LoadingUISkin {}
/** The loading screen between server selection and game, with a progress bar. Offers a restart if the progress stops for too long. */
export class LoadingUI extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;
  startP = 0;
  endP = 0;
  lastLogTime = 0;

  protected override initUI(): void {
    this.name = 'LoadingUI';
    this.progressBar.labelFunction = () => '';
    this._AddEvent(UIEvent.THUMB_CHANGE, this.progressBar.thumb, this.thumbMoved);
    this._AddClick(this.updateBtn, () => platform.reload());
  }

  protected override OnOpen(): void {
    this.totalGroup.visible = !AppInfo.ckState;
    userStep(UserStep.LoadingScreen);
    this.expectProgress();
  }

  /** The value currently shown by the bar, in percent. */
  get shownValue(): number {
    return this.progressBar.animationValue;
  }

  private thumbMoved(): void {
    const share = Math.min(1, this.shownValue / 100);
    this.lightImg.x = this.lightGroup.width * share - LIGHT_OFFSET;
    this.dispatchEventWith(Event.CHANGE);
  }

  UpdateText(textId: number | null | undefined): void {
    if (textId) this.descLabel.text = text(textId);
  }

  /** Selects the section of the bar for the next loading stage, and sets the progress within it. */
  resetProgSE(start: number | undefined, end: number | undefined, value: number): void {
    if (start !== undefined && end !== undefined) {
      this.startP = start;
      this.endP = end;
    }
    this._UpdatePro(value);
  }

  _UpdatePro(value: number): void {
    const p = this.startP + (this.endP - this.startP) * value;
    this.progressBar.value = 100 * p;
    this.percentLabel.text = this.descLabel.text ? `${Math.floor(p * 100)}%` : '';
    // The bar reports its progress only while it is visible.
    if (!this.totalGroup.visible) this.dispatchEventWith(Event.CHANGE);
    if (p === 1 || frame.now() - this.lastLogTime >= LOG_PERIOD) this.logProgress();
    else TimerManager.ins().doTimer(LOG_PERIOD, 1, this.logProgress, this);
    this.expectProgress();
  }

  private expectProgress(): void {
    this.updateBtn.visible = false;
    TimerManager.ins().doTimer(RELOAD_OFFER_DELAY_MS, 1, this.offerReload, this);
  }

  private logProgress(): void {
    this.lastLogTime = frame.now();
    console.log(`${this.progressBar.value}% !!!!!`);
  }

  private offerReload(): void {
    this.updateBtn.visible = !AppInfo.ckState;
  }
}
