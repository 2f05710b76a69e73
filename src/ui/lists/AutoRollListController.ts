import { TimerManager } from '../../core/timers/TimerManager';
import { type ArrayCollection, Event, HorizontalLayout, List, type Scroller, VerticalLayout } from '../../engine';

const STEP = 30;

/** Scrolls a list endlessly and slowly. Cells that leave on one side reappear on the other. */
export class AutoRollListController {
  /** Speed in px per second. */
  mSpeed = 80;
  readonly mUpdateGap = STEP;
  /** Pause after each cell, in steps of `mUpdateGap`. */
  mInterval = 0;
  private mIntervalCd = 0;
  private list: List | undefined;
  private cellLen = 0;
  private gap = 0;
  private scrollType: 'scrollH' | 'scrollV' = 'scrollV';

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

  /** Starts scrolling. Call it again when the scroller reappears. A list that fits into the view does not move. */
  startRoll(): void {
    const { scroller } = this;
    const { viewport } = scroller;
    if (!(viewport instanceof List)) {
      console.warn('viewport不是List');
      return;
    }
    this.stopRoll();
    this.list = viewport;
    scroller.scrollPolicyH = scroller.scrollPolicyV = 'off';
    viewport.validateNow();
    const { layout } = viewport;
    const first = viewport.getElementAt(viewport.getFirstCellIndex());
    if (!first) return;
    if (!(layout instanceof HorizontalLayout || layout instanceof VerticalLayout)) throw new Error('功能未实现');
    const across = layout instanceof HorizontalLayout;
    this.scrollType = across ? 'scrollH' : 'scrollV';
    this.cellLen = across ? first.width : first.height;
    this.gap = layout.gap;
    this.mIntervalCd = this.mInterval;
    TimerManager.ins().doTimer(STEP, 0, this.update, this);
  }

  update(): void {
    if (this.mIntervalCd > 0) {
      this.mIntervalCd--;
      return;
    }
    const { scroller, scrollType } = this;
    const list = this.list!;
    const cell = this.cellLen + this.gap;
    const view = scrollType === 'scrollH' ? scroller.width : scroller.height;
    const length = cell * list.numElements - this.gap;
    if (length < view) {
      list[scrollType] = 0;
      return;
    }
    const records = list.dataProvider as ArrayCollection;
    // While a cell leaves the view, the others must still fill it.
    if (length < view + cell) records.replaceAll([...records.source, ...records.source]);
    list[scrollType] += (this.mSpeed * STEP) / 1000;
    if (list[scrollType] <= cell) return;
    const [first, ...rest] = records.source;
    records.replaceAll([...rest, first]);
    list[scrollType] -= cell;
    this.mIntervalCd = this.mInterval;
  }

  stopRoll(): void {
    this.scroller.scrollPolicyH = this.scroller.scrollPolicyV = 'auto';
    TimerManager.ins().remove(this.update, this);
  }
}
