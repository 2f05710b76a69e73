import type { XY } from '../../core/random/MathUtils';
import { Component, type TouchEvent } from '../../engine';
import './displayObject';

/** Maximum distance of the knob from the centre in px. */
const REACH = 100;
const NOWHERE: Readonly<XY> = { x: 0, y: 0 };

export interface Joystick extends JoystickSkin {}
/** Virtual joystick. Appears where the player touches its area and follows the finger. */
export class Joystick extends Component {
  /** Dispatched with the direction, bubbling. A release dispatches `MOVE` with an empty direction. */
  static readonly START = 'Event_Touch_Start';
  static readonly MOVE = 'Event_Touch_Move';
  /** Direction as a vector of length 1, or (0, 0). */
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

  /** Disables the joystick and releases it. */
  get isForbidden(): boolean {
    return this.forbidden;
  }

  set isForbidden(value: boolean) {
    this.forbidden = value;
    if (value) this.release();
  }

  /** Current direction, for callers that poll it every frame. */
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

  /** Moves the knob towards the finger, up to `REACH`. */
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
