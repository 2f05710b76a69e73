import { TimerManager } from '../../core/timers/TimerManager';
import { type DisplayObject, TouchEvent } from '../../engine';

/** Called with true for every repeat of a hold, which ends when it answers true, and with false for a plain tap. */
export type LongPress = (target: DisplayObject, held: boolean) => unknown;

/** A button that does something once when it is tapped, and again and again while it is held. */
class Press {
  private held = false;
  private broken = false;
  private running = false;

  constructor(
    private readonly target: DisplayObject,
    private readonly callback: LongPress,
    private readonly time: number,
    private readonly endsWithMove: boolean,
  ) {}

  handle({ type }: TouchEvent): void {
    if (type === TouchEvent.BEGIN) this.begin();
    else if (type === TouchEvent.CANCEL || (type === TouchEvent.MOVE && this.endsWithMove)) this.stop();
    else if (type === TouchEvent.END || type === TouchEvent.RELEASE_OUTSIDE) this.end();
  }

  private begin(): void {
    if (this.running) return;
    this.running = true;
    this.held = this.broken = false;
    TimerManager.ins().doTimer(this.time, 0, this.repeat, this);
  }

  private repeat(): void {
    this.held = true;
    if (!this.callback(this.target, true)) return;
    this.broken = true;
    this.stop();
  }

  private end(): void {
    const tapped = this.running && !this.held && !this.broken;
    this.stop();
    if (tapped) this.callback(this.target, false);
  }

  stop(): void {
    this.running = false;
    TimerManager.ins().remove(this.repeat, this);
  }
}

const presses = new WeakMap<DisplayObject, Press>();
const TYPES = [TouchEvent.BEGIN, TouchEvent.MOVE, TouchEvent.END, TouchEvent.CANCEL, TouchEvent.RELEASE_OUTSIDE];

export function addLongPress(target: DisplayObject, callback: LongPress, time: number, endsWithMove: boolean): void {
  const press = new Press(target, callback, time, endsWithMove);
  presses.set(target, press);
  for (const type of TYPES) target.addEventListener(type, press.handle, press);
}

export const stopLongPress = (target: DisplayObject): void => presses.get(target)?.stop();
