import { StringUtils } from '../../core/text/StringUtils';
import { text } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { Component, type Label } from '../../engine';
import { GameServer } from '../../net/clock/GameServer';

const two = (value: number): string => (value <= 9 ? `0${value}` : String(value));
const inDays = (hours: number): string => `${Math.floor(hours / 24)}${text(30020044)}${hours % 24}${text(30020045)}`; // 天 / 时

/** Width in px of an outline that has only been given a colour. */
const OUTLINE = 2;

export interface CountDownLabel extends CountDownLabelSkin {}
/** Counts down to a server time. Pauses while it is off the stage. */
export class CountDownLabel extends Component {
  static readonly TIMETEXT_TYPE_MMSS = 0;
  static readonly TIMETEXT_TYPE_ONLYSS = 1;
  static readonly TIMETEXT_TYPE_DDHH_HHMMSS = 2;
  static readonly TIMETEXT_TYPE_HHMMSS = 3;
  static readonly TIMETEXT_TYPE_HHMM = 4;
  static readonly TIMETEXT_TYPE_TEST_DDHH = 5;
  mType: number = CountDownLabel.TIMETEXT_TYPE_MMSS;
  /** Above this number of hours, shows days and hours. */
  protected readonly longFrom: number = 23;
  private end = 0;
  private running = false;
  private done: (() => void) | null = null;
  private format = '';

  get text(): string {
    return this.label.text;
  }

  set text(value: string) {
    this.label.text = value;
  }

  get textColor(): number {
    return this.label.textColor;
  }

  set textColor(value: number) {
    this.label.textColor = value;
  }

  get size(): number {
    return this.label.size;
  }

  set size(value: number) {
    this.label.size = value;
  }

  SetStrokeColor(color: number): void {
    this.label.strokeColor = color;
    this.label.stroke ||= OUTLINE;
  }

  get labelDisplay(): Label {
    return this.label;
  }

  SetEndTime(seconds: number, type = this.mType): void {
    this.SetEndMilliTime(seconds * 1000, type);
  }

  SetEndMilliTime(ms: number, type = this.mType): void {
    this.end = ms;
    this.mType = type;
    this.running = true;
    // The callback may already be planned for the end of the previous countdown.
    this.rest();
    this.tick();
  }

  /** Sets the callback for the end of the countdown. It runs once. */
  SetCallbackFunc(done: (() => void) | null, owner?: unknown): void {
    this.done = done && (() => done.call(owner));
  }

  /** Sets a text with "{0}" as the placeholder for the time. */
  SetTextFormat(format: string): void {
    this.format = format;
  }

  /** Stops the countdown. The caller can then set the text. */
  Stop(): void {
    this.running = false;
    this.rest();
  }

  private rest(): void {
    TimerManager.ins().remove(this.tick, this);
    TimerManager.ins().remove(this.finish, this);
  }

  /** Updates the text and schedules the next second. */
  private tick(): void {
    const ms = Math.max(0, this.end - GameServer.serverTimeMilli);
    const seconds = Math.ceil(ms / 1000);
    const time = this._GetTimeText(seconds);
    this.label.text = this.format ? StringUtils.Format(this.format, time) : time;
    if (!this.stage) return;
    if (seconds) TimerManager.ins().doTimer(ms - (seconds - 1) * 1000, 1, this.tick, this);
    else TimerManager.ins().doNext(this.finish, this);
  }

  /** Runs the callback in the next frame, so that the caller can still set it after starting. */
  private finish(): void {
    this.running = false;
    const { done } = this;
    this.done = null;
    done?.();
  }

  _GetTimeText(seconds: number): string {
    const hours = Math.floor(seconds / 3600);
    const minutes = Math.floor(seconds / 60) % 60;
    const rest = this.secondsOf(seconds);
    switch (this.mType) {
      case CountDownLabel.TIMETEXT_TYPE_ONLYSS:
        return this.onlySeconds(seconds);
      case CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS:
        return hours < this.longFrom ? `${hours}:${two(minutes)}:${two(rest)}` : inDays(hours);
      case CountDownLabel.TIMETEXT_TYPE_HHMMSS:
        return `${hours}:${two(minutes)}:${two(rest)}`;
      case CountDownLabel.TIMETEXT_TYPE_HHMM:
        return `${hours}:${two(minutes)}`;
      default:
        return `${two(60 * hours + minutes)}:${two(rest)}`;
    }
  }

  protected secondsOf(seconds: number): number {
    return Math.floor(seconds % 60);
  }

  protected onlySeconds(seconds: number): string {
    return String(seconds);
  }

  protected override attached(): void {
    super.attached();
    if (this.running) this.tick();
  }

  protected override detached(): void {
    super.detached();
    this.rest();
  }
}

/** Like `CountDownLabel`, with "s" after the seconds and full days from 24 hours. */
export class CountDownLabel2 extends CountDownLabel {
  protected override readonly longFrom = 24;

  override _GetTimeText(seconds: number): string {
    if (this.mType === CountDownLabel.TIMETEXT_TYPE_TEST_DDHH) return inDays(Math.floor(seconds / 3600));
    return super._GetTimeText(seconds);
  }

  protected override secondsOf(seconds: number): number {
    return seconds % 60;
  }

  protected override onlySeconds(seconds: number): string {
    return `${seconds}s`;
  }
}
