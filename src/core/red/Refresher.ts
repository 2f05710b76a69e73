import { frame } from '../../engine';
import { MessageCenter } from '../bus/MessageCenter';
import { BaseClass } from '../modules/BaseClass';
import { TimerManager } from '../timers/TimerManager';

/** Something on the screen that follows the player's data. */
export interface Refreshed {
  update(): void;
}

const failing = new WeakSet<object>();

/** Runs what is tried again and again: while it keeps failing, the console shows the error once. */
export function attempt(one: object, run: () => void): void {
  try {
    run();
    failing.delete(one);
  } catch (error) {
    if (!failing.has(one)) console.error(error);
    failing.add(one);
  }
}

/** Time alone can change an answer, so every update comes at least so often, in ms. */
const PERIOD = 1000;

/**
 * Red dots and entry icons follow the player's data without being told what has changed: after any event of the bus, and at least
 * once a second, all of them are updated. One round is spread over several frames, so that a slow phone stays smooth.
 */
export class Refresher extends BaseClass {
  /** So many ms of a frame a round may take. Tests that must not depend on the machine's pace give it more. */
  static BUDGET = 0.5;

  private readonly all = new Set<Refreshed>();
  /** What is left of the round that is under way. A set's iterator also finds what is added meanwhile. */
  private round: Iterator<Refreshed> | undefined;
  private begun = 0;
  /** How many events had been delivered when the last round began. */
  private delivered = 0;

  constructor() {
    super();
    // The bus delivers the events of a frame first.
    MessageCenter.ins();
    TimerManager.ins().doFrame(1, 0, this.run, this);
  }

  add(one: Refreshed): void {
    this.all.add(one);
  }

  remove(one: Refreshed): void {
    this.all.delete(one);
  }

  /** This frame's part of the round. */
  run(): void {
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
