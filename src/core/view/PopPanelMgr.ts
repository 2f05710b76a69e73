import { frame, guard } from '../../engine';
import { isAwaited } from '../modules/awaited';
import { BaseClass } from '../modules/BaseClass';
import { TimerManager } from '../timers/TimerManager';

/** Interval in ms at which waiting pop-ups check whether the player is still busy. */
const PATIENCE = 500;
/** Maximum time in ms that the next pop-up waits for the reply to the tap that has closed the last one. */
const REPLY_TIME = 3000;

/** A queued pop-up. */
export class MessageType {
  constructor(
    public viewName: string,
    /** Opens the window. If it returns nothing, the next pop-up follows. */
    public valueFunc: () => unknown,
    public firstLeval = 1,
  ) {}
}

/** Priorities of pop-ups that open without a tap. */
export enum PopUpTurn {
  Guide = 0,
  News = 1,
  Result = 2,
  Offer = 3,
}

/** Shows pop-up windows one after another, lowest priority number first. None opens while the player is busy. */
export class PopPanelMgr extends BaseClass {
  /** Set by the feature that knows the main screen. `follows` is true in the frame after another pop-up has closed. */
  isBusy: (turn?: PopUpTurn, follows?: boolean) => boolean = () => false;
  private actLis: MessageType[] = [];
  private curMessage: string | null = null;
  /** Engine time at which the last pop-up closed. */
  private closedAt = Number.NEGATIVE_INFINITY;
  /** True while an offer opens that the player has not asked for. */
  isOpeningOffer = false;

  constructor() {
    super();
    TimerManager.ins().doTimer(PATIENCE, 0, () => this.check(), this);
  }

  Add(viewName: string, valueFunc: () => unknown, priority = 1): void {
    this.actLis.push(new MessageType(viewName, valueFunc, priority));
    this.actLis.sort((a, b) => a.firstLeval - b.firstLeval);
    this.check();
  }

  /** Whether the tap that has closed the last pop-up still waits for its reply, which may open a window or another place. */
  private get isReplyDue(): boolean {
    return frame.now() - this.closedAt < REPLY_TIME && isAwaited(this.closedAt, true);
  }

  check(follows = false): void {
    while (!this.curMessage && this.actLis.length) {
      if (this.isReplyDue || this.isBusy(this.actLis[0].firstLeval, follows)) return;
      const { viewName, valueFunc, firstLeval } = this.actLis.shift()!;
      // Set this before opening: a window that closes immediately starts the next one.
      this.curMessage = viewName;
      let answer: unknown;
      guard(() => {
        answer = firstLeval === PopUpTurn.Offer ? this.openOffer(valueFunc) : valueFunc();
      });
      if ((answer ?? null) === null && this.curMessage === viewName) this.curMessage = null;
    }
  }

  /** Opens an offer that the player has not asked for. It takes no taps until he can have read the price. */
  openOffer<T>(open: () => T): T {
    this.isOpeningOffer = true;
    try {
      return open();
    } finally {
      this.isOpeningOffer = false;
    }
  }

  DoNext(viewName: string): void {
    if (!this.curMessage || this.curMessage !== viewName) return;
    this.curMessage = null;
    this.closedAt = frame.now();
    this.check();
    // The tap that has closed the pop-up may first open a window.
    frame.afterRender(() => this.check(true));
  }

  Reset(): void {
    this.curMessage = null;
    this.actLis = [];
  }
}
