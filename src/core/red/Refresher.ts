import { frame } from '../../engine';
import { MessageCenter } from '../bus/MessageCenter';
import { BaseClass } from '../modules/BaseClass';
import { TimerManager } from '../timers/TimerManager';

/** An object on the screen that is updated when the player's data changes. */
export interface Refreshed {
  update(): void;
}

const failing = new WeakSet<object>();

/** Runs a function that is called repeatedly. While it keeps failing, the error is logged only once. */
export function attempt(one: object, run: () => void): void {
  try {
    run();
    failing.delete(one);
  } catch (error) {
    if (!failing.has(one)) console.error(error);
    failing.add(one);
  }
}

/** Maximum time between two updates in ms, since some results depend only on the time. */
const PERIOD = 1000;

/**
 * Updates all red dots and entry icons after any event of the bus, and at least once per second, so their rules do not
 * have to list events. Each update is spread over several frames to keep slow phones smooth.
 */
export class Refresher extends BaseClass {
  /** Maximum time per frame for an update, in ms. Tests raise it, so that they do not depend on the speed of the machine. */
  static BUDGET = 0.5;

  private readonly all = new Set<Refreshed>();
  /** Remaining objects of the current update. The iterator of a set also returns objects that are added meanwhile. */
  private round: Iterator<Refreshed> | undefined;
  private begun = 0;
  /** Number of delivered events when the last update began. */
  private delivered = 0;

  constructor() {
    super();
    // Create the bus first, so that it delivers a frame's events before this runs.
    MessageCenter.ins();
    TimerManager.ins().doFrame(1, 0, this.run, this);
  }

  add(one: Refreshed): void {
    this.all.add(one);
  }

  remove(one: Refreshed): void {
    this.all.delete(one);
  }

  run(): void {
    MessageCenter.ins().quietly(() => this.continue());
  }

  /** Continues the update for this frame's share of time. */
  private continue(): void {
    const { delivered } = MessageCenter.ins();
    if (!this.round) {
      if (delivered === this.delivered && frame.now() - this.begun < PERIOD) return;
      this.round = this.all.values();
      this.begun = frame.now();
      this.delivered = delivered;
    }
    const start = performance.now();
    do {
      const { value, done } = this.round.next();
      if (done) {
        this.round = undefined;
        return;
      }
      attempt(value, () => value.update());
    } while (performance.now() - start < Refresher.BUDGET);
  }
}
