import { chain, FRAME, type Movement, scale } from '../../../core/effects/chain';
import { MathUtils } from '../../../core/random/MathUtils';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { type Button, Ease, type Label, parseMarkup, Tween } from '../../../engine';
import { playIn, type SkeletonAnimation } from '../../../ui/spine';

const SECONDS = 30020047; // 秒
const SECOND = 1000;
/** Delay in frames between the random waiting time and the request. The cancel button is hidden by then. */
const SEND_DELAY = 17;
const { quartInOut, sineInOut } = Ease;

/**
 * Animation of each letter: the initial scale, then the following scales with their durations in frames. It repeats.
 */
const PULSES: [start: number, ...legs: [size: number, frames: number][]][] = [
  [1.01, [1, 4], [1.05, 12], [1.01, 8]],
  [1.04, [1, 8], [1.05, 12], [1.04, 4]],
  [1.05, [1, 12], [1.05, 12]],
  [1.18, [1, 12], [1.18, 12]],
  [1.13, [1.18, 4], [1, 12], [1.13, 8]],
  [1.05, [1.18, 8], [1, 12], [1.05, 4]],
];

export interface MatchingRules {
  /** Minimum and maximum random waiting time in seconds before the request. */
  matchingTime?: readonly [least: number, most: number];
  /** Text ids of the tips, one of which is shown. */
  tipsLibrary?: readonly number[];
}

export const randomEntry = <Entry>(list: readonly Entry[]): Entry | undefined =>
  list[MathUtils.limitInteger(0, list.length - 1)];
export const randomTip = ({ tipsLibrary = [] }: MatchingRules = {}): string => text(randomEntry(tipsLibrary) ?? 0);

/**
 * Looks for an opponent: a drum beats, the seconds pass, and after a random wait the request is sent once. The skin has `cancelBtn`,
 * `tambourSp` and the letters `matchLabel_0` to `matchLabel_5`.
 */
export abstract class MatchingWindow extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;
  /** Longest wait in seconds. The window then closes as if the player had cancelled. */
  static MaxMatchTime = 20;
  protected wait = 0;
  protected waited = 0;
  private isSent = false;

  declare cancelBtn: Button;
  declare tambourSp: SkeletonAnimation;

  protected abstract rules(): MatchingRules | undefined;
  protected abstract timeLabel(): Label;
  protected abstract tipLabel(): Label;
  protected abstract send(): void;
  /** Called when the waiting time is over, shortly before the request. */
  protected found(): void {}
  /** If true, repeats the request every second until the window closes. */
  protected readonly repeats: boolean = false;

  protected override initUI(): void {
    this._AddClick(this.cancelBtn, this.cancel);
  }

  protected cancel(): void {
    this.CloseSelf();
  }

  protected startMatching(): void {
    const [least, most] = this.rules()?.matchingTime ?? [1, 1];
    this.wait = MathUtils.limitInteger(least, most);
    this.waited = 0;
    this.isSent = false;
    this.cancelBtn.visible = true;
    this.tipLabel().textFlow = parseMarkup(randomTip(this.rules()));
    this.showTime();
    TimerManager.ins().doTimer(SECOND, 0, this.tick, this);
    playIn(this.tambourSp);
    for (const [i, letter] of this.letters.entries()) {
      const [start, ...legs] = PULSES[i];
      Object.assign(letter, scale(start));
      const movements = legs.map(
        ([size, frames], leg): Movement => [frames, scale(size), leg ? sineInOut : quartInOut],
      );
      chain(letter, movements, true);
    }
  }

  private showTime(): void {
    this.timeLabel().text = `${this.waited}${text(SECONDS)}`;
  }

  private tick(): void {
    this.waited++;
    if (this.waited >= this.wait && (this.repeats || !this.isSent)) {
      if (!this.isSent) this.found();
      this.isSent = true;
      this.cancelBtn.visible = false;
      TimerManager.ins().doTimer(SEND_DELAY * FRAME, 1, this.send, this);
    }
    this.showTime();
    if (this.waited > MatchingWindow.MaxMatchTime) this.cancel();
  }

  private get letters(): Label[] {
    const parts = this as unknown as Record<string, Label>;
    return PULSES.map((_, i) => parts[`matchLabel_${i}`]);
  }

  protected override OnClose(): void {
    TimerManager.ins().removeAll(this);
    for (const letter of this.letters) Tween.removeTweens(letter);
  }
}
