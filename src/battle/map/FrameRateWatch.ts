import { text } from '../../core/text/words';
import { getFrameRateSetting } from '../../core/util/userSettings';
import { frame } from '../../engine';
import { askInTurn } from '../../ui/popups/warn/questions';

const SLOW = 30036956; // 画面有些吃力，要隐藏其他修士吗？
/** Number of frames measured, pause in ms from which a gap is ignored, and fraction of the target frame rate that counts as slow. */
const [MEASURED, PAUSE, TOO_SLOW] = [300, 500, 0.7];

interface Options {
  /** Whether frames are measured now. Not the case if others are already hidden or a fight covers the map. */
  counts(): boolean;
  /** Called if the player agrees to hide others. */
  hide(): void;
}

/** On slow devices, each crowded map asks the player once whether to hide other players. */
export class FrameRateWatch {
  private readonly dtQueue: number[] = [];
  private dtTotal = 0;
  private lastTimeStamp = 0;
  private isWarned = false;

  constructor(private readonly options: Options) {}

  begin(): void {
    frame.start(this.measure, this);
  }

  end(): void {
    frame.stop(this.measure, this);
  }

  private measure(now: number): undefined {
    const elapsed = now - this.lastTimeStamp;
    this.lastTimeStamp = now;
    if (this.isWarned || elapsed <= 0 || elapsed >= PAUSE || !this.options.counts()) return;
    if (this.dtQueue.length > MEASURED) this.dtTotal -= this.dtQueue.shift()!;
    this.dtQueue.push(elapsed);
    this.dtTotal += elapsed;
    if (this.dtQueue.length <= MEASURED) return;
    const rate = (1000 * this.dtQueue.length) / this.dtTotal;
    if (rate >= TOO_SLOW * getFrameRateSetting()) return;
    this.isWarned = true;
    askInTurn([{ text: text(SLOW), options: { notClickMask: true } }], () => this.options.hide());
  }
}
