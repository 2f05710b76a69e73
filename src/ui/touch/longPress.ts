import { afterTaps } from '../../core/records/PendingRequests';
import { TimerManager } from '../../core/timers/TimerManager';
import { type DisplayObject, Event, TouchEvent } from '../../engine';

/** Called with `held` true for each repetition; return true to stop. Called with false for a tap. */
export type LongPress = (target: DisplayObject, held: boolean) => unknown;

/** Adds tap and repeat-while-held behaviour to a button. */
class Press {
  private held = false;
  private running = false;

  constructor(
    private readonly target: DisplayObject,
    private readonly callback: LongPress,
    private readonly time: number,
    private readonly endsWithMove: boolean,
  ) {}

  handle({ type }: Event): void {
    if (type === TouchEvent.BEGIN) this.begin();
    else if (type === TouchEvent.END || type === TouchEvent.RELEASE_OUTSIDE) this.end();
    else if (type !== TouchEvent.MOVE || this.endsWithMove) this.stop();
  }

  private begin(): void {
    if (this.running) return;
    this.running = true;
    this.held = false;
    TimerManager.ins().doTimer(this.time, 0, this.repeat, this);
  }

  private repeat(): void {
    this.held = true;
    if (this.callback(this.target, true)) this.stop();
  }

  private end(): void {
    const tapped = this.running && !this.held;
    this.stop();
    if (tapped) this.callback(this.target, false);
  }

  stop(): void {
    this.running = false;
    TimerManager.ins().remove(this.repeat, this);
  }
}

const presses = new WeakMap<DisplayObject, Press>();
const { BEGIN, MOVE, END, CANCEL, RELEASE_OUTSIDE } = TouchEvent;
const TYPES = [BEGIN, MOVE, END, CANCEL, RELEASE_OUTSIDE, Event.REMOVED_FROM_STAGE];

/** Sets the callback of an object and replaces an earlier one. */
export function addLongPress(target: DisplayObject, callback: LongPress, time: number, endsWithMove: boolean): void {
  const before = presses.get(target);
  if (before) for (const type of TYPES) target.removeEventListener(type, before.handle, before);
  before?.stop();
  const press = new Press(target, callback, time, endsWithMove);
  presses.set(target, press);
  for (const type of TYPES) target.addEventListener(type, press.handle, press);
}

/**
 * For upgrades by one level: repeats `act` while the button is held. Quick taps count one by one, each after the reply to the previous one.
 * `request` is the id of the request, which `act` sends with `askOnce`.
 */
export function repeatUpgrade(button: DisplayObject, request: number, period: number, act: LongPress): void {
  const press: LongPress = (target, held) =>
    held ? act(target, true) : afterTaps(target, request, () => act(target, false));
  addLongPress(button, press, period, false);
}

export const stopLongPress = (target: DisplayObject): void => presses.get(target)?.stop();
