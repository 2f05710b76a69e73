import type { XY } from '../../core/random/MathUtils';
import { Component, type TouchEvent } from '../../engine';
import './displayObject';

/** So far from its middle the knob goes. */
const REACH = 100;
const NOWHERE: Readonly<XY> = { x: 0, y: 0 };

export interface Joystick extends JoystickSkin {}
/** Steers somebody with one finger. It appears where the finger comes down on its area, and goes with it. */
export class Joystick extends Component {
  /** Sent with the direction, to everybody around it; a release sends `MOVE` with none. */
  static readonly START = 'Event_Touch_Start';
  static readonly MOVE = 'Event_Touch_Move';
  /** Where the finger points: one unit long, or nowhere. */
  private vector = NOWHERE;
  private isHeld = false;
  private forbidden = false;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.stickGr.visible = false;
    this.SetTouchEvent(
      (event) => this.begin(event),
      (event) => this.move(event),
      () => this.release(),
      0,
      1,
    );
  }

  /** Lets go, and takes no finger while something else goes on. */
  get isForbidden(): boolean {
    return this.forbidden;
  }

  set isForbidden(value: boolean) {
    this.forbidden = value;
    if (value) this.release();
  }

  /** For whoever asks in every frame. */
  getMoveDirection(): Readonly<XY> {
    return this.vector;
  }

  private begin({ stageX, stageY }: TouchEvent): void {
    if (this.forbidden) return;
    const { x, y } = this.globalToLocal(stageX, stageY);
    this.isHeld = true;
    Object.assign(this.stickGr, { x: x - REACH, y: y - REACH, visible: true });
    this.point(0, 0);
    this.dispatchEventWith(Joystick.START, true, this.vector);
  }

  private move({ stageX, stageY }: TouchEvent): void {
    if (!this.isHeld) return;
    const { x, y } = this.stickGr.globalToLocal(stageX, stageY);
    this.point(x - REACH, y - REACH);
    this.dispatchEventWith(Joystick.MOVE, true, this.vector);
  }

  /** The knob follows the finger as far as it can. */
  private point(x: number, y: number): void {
    const way = Math.hypot(x, y);
    const share = Math.min(1, REACH / (way || 1));
    this.vector = way ? { x: x / way, y: y / way } : NOWHERE;
    this.knob.setPosition({ x: REACH + x * share, y: REACH + y * share });
    this.light.visible = way > 0;
    this.light.rotation = (Math.atan2(x, -y) * 180) / Math.PI;
  }

  private release(): void {
    if (!this.isHeld) return;
    this.isHeld = false;
    this.stickGr.visible = false;
    this.vector = NOWHERE;
    this.dispatchEventWith(Joystick.MOVE, true, this.vector);
  }

  override onExit(): void {
    super.onExit();
    this.release();
  }
}
