import { TimerManager } from '../../core/timers/TimerManager';
import { type ArrayCollection, Event, HorizontalLayout, List, type Scroller, VerticalLayout } from '../../engine';

const STEP = 30;

/** Makes a list creep on for ever: what has left on one side comes in again on the other. */
export class AutoRollListController {
  mSpeed = 80;
  readonly mUpdateGap = STEP;
  mInterval = 0;
  private mIntervalCd = 0;
  private list: List | undefined;
  private cellLen = 0;
  private gap = 0;
  private scrollType: 'scrollH' | 'scrollV' = 'scrollV';

  /** Pixels a second, and how many steps it rests after each cell. */
  constructor(
    readonly scroller: Scroller,
    speed = 0,
    interval = 0,
  ) {
    this.mSpeed = speed || this.mSpeed;
    this.mInterval = interval;
    scroller.addEventListener(Event.REMOVED_FROM_STAGE, this.stopRoll, this);
    this.startRoll();
  }

  startRoll(): void {
    const { viewport } = this.scroller;
    if (!(viewport instanceof List)) {
      console.warn('viewport不是List');
      return;
    }
    this.list = viewport;
    this.scroller.scrollPolicyH = this.scroller.scrollPolicyV = 'off';
    viewport.validateNow();
    const { layout } = viewport;
    const first = viewport.getElementAt(0);
    if (!viewport.dataProvider?.length || !first) return;
    if (!(layout instanceof HorizontalLayout || layout instanceof VerticalLayout)) throw new Error('功能未实现');
    const across = layout instanceof HorizontalLayout;
    this.scrollType = across ? 'scrollH' : 'scrollV';
    this.cellLen = across ? first.width : first.height;
    this.gap = layout.gap;
    const content = (this.cellLen + this.gap) * viewport.dataProvider.length - this.gap;
    if (content < (across ? this.scroller.width : this.scroller.height)) return;
    this.mIntervalCd = this.mInterval;
    TimerManager.ins().doTimer(STEP, 0, this.update, this);
  }

  update(): void {
    if (this.mIntervalCd > 0) {
      this.mIntervalCd--;
      return;
    }
    const list = this.list!;
    const cell = this.cellLen + this.gap;
    list[this.scrollType] += (this.mSpeed * STEP) / 1000;
    if (list[this.scrollType] <= cell) return;
    const records = list.dataProvider as ArrayCollection;
    const [first, ...rest] = records.source;
    records.replaceAll([...rest, first]);
    list[this.scrollType] -= cell;
    this.mIntervalCd = this.mInterval;
  }

  stopRoll(): void {
    this.scroller.scrollPolicyH = this.scroller.scrollPolicyV = 'auto';
    TimerManager.ins().remove(this.update, this);
  }
}
