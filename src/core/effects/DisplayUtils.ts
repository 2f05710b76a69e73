import { type Container, type DisplayObject, type Label, Point, Shape, Tween } from '../../engine';
import { GameConst } from '../constants/GameConst';
import { UIUtils } from '../ui/UIUtils';

type Check = () => boolean;

/** Vertical offsets in px of a strong, fading shake. */
const HIT = [25, -15, 15, -20, 10, -5, 3, 0];

/** Shakes, reparenting and simple shapes. */
export class DisplayUtils {
  /** Objects that are currently shaking. A further shake of the same object is ignored. */
  static readonly shakingList: Record<number, boolean> = {};
  static readonly EMPTY_FUNC: Check = () => true;
  static readonly POINT = new Point();

  static removeFromParent(object: DisplayObject | null | undefined): void {
    object?.removeFromParent();
  }

  static ChangeParent(object: DisplayObject, parent: Container): void {
    parent.addChild(object);
  }

  /** Moves an object to another parent without changing its position on the screen. */
  static SetParent(object: DisplayObject, parent: Container): void {
    const at = DisplayUtils.GetGlobalPos(object, new Point());
    parent.globalToLocal(at.x, at.y, at);
    parent.addChild(object);
    object.x = at.x;
    if (Number.isNaN(object.bottom)) object.y = at.y;
    else object.bottom = parent.height - at.y - object.height;
  }

  static GetGlobalPos(object: DisplayObject, out: Point): Point {
    return object.parent ? object.parent.localToGlobal(object.x, object.y, out) : out.setTo(object.x, object.y);
  }

  /** Converts an object's position to the coordinate space of another object. The result is reused by the next call. */
  static ConvertPos(object: DisplayObject, target: DisplayObject): Point {
    const at = DisplayUtils.GetGlobalPos(object, DisplayUtils.POINT);
    return target.globalToLocal(at.x, at.y, at);
  }

  static shakeIt(
    object: DisplayObject,
    amplitude: number,
    duration: number,
    count = 1,
    condition = DisplayUtils.EMPTY_FUNC,
  ): void {
    const a = amplitude;
    const steps = [
      [0, -a],
      [-a, 0],
      [a, 0],
      [0, a],
      [0, 0],
    ].map(([x, y]) => ({ anchorOffsetX: x, anchorOffsetY: y }));
    shake(object, steps, duration / 5, count, condition);
  }

  static shakeIt2(object: DisplayObject, count = 1, condition = DisplayUtils.EMPTY_FUNC): void {
    const steps = HIT.map((y) => ({ anchorOffsetX: 0, anchorOffsetY: y }));
    shake(object, steps, GameConst.SEC_MILLI_PER_FRAME, count, condition);
  }

  /** Shakes an object whose normal position is (0, 0). */
  static shakeIt3(object: DisplayObject, count = 1, condition = DisplayUtils.EMPTY_FUNC): void {
    shake(
      object,
      HIT.map((y) => ({ x: 0, y })),
      GameConst.SEC_MILLI_PER_FRAME,
      count,
      condition,
    );
  }

  flashingObj(object: DisplayObject, on: boolean, period = 300): void {
    Tween.removeTweens(object);
    object.alpha = 1;
    object.visible = on;
    if (on) Tween.get(object, { loop: true }).wait(period).set({ alpha: 0 }).wait(period).set({ alpha: 1 });
  }

  /** Draws a filled sector from 0 degrees (3 o'clock) to `angle` in degrees. */
  static drawCir(shape: Shape | null, radius: number, angle: number, anticlockwise = false): Shape {
    const drawn = shape ?? new Shape();
    const end = (angle * Math.PI) / 180;
    drawn.graphics.clear().beginFill(65535).moveTo(0, 0).lineTo(radius, 0);
    drawn.graphics.drawArc(0, 0, radius, 0, end, anticlockwise).lineTo(0, 0).endFill();
    return drawn;
  }

  static drawLine(
    shape: Shape | null,
    x1: number,
    y1: number,
    x2: number,
    y2: number,
    thickness: number,
    color: number,
  ): Shape {
    const drawn = shape ?? new Shape();
    drawn.graphics.clear().lineStyle(thickness, color).moveTo(x1, y1).lineTo(x2, y2);
    return drawn;
  }

  static SetLinkStyleLabel = (label: Label, text?: string): void => UIUtils.SetLinkStyleLabel(label, text);
}

const shakes = new WeakMap<DisplayObject, Tween>();

/** Repeats the shake `count` times, then restores the object's position. */
function shake(object: DisplayObject, steps: readonly object[], time: number, count: number, condition: Check): void {
  if (!object?.stage || count < 1 || !condition()) return;
  // Another animation of the object may have ended the last shake.
  if (DisplayUtils.shakingList[object.hashCode] && shakes.get(object)?.playing !== false) return;
  DisplayUtils.shakingList[object.hashCode] = true;
  const tween = Tween.get(object, { override: true });
  shakes.set(object, tween);
  for (const step of steps) tween.to(step as Record<string, unknown>, time);
  tween.call(() => {
    delete DisplayUtils.shakingList[object.hashCode];
    shake(object, steps, time, count - 1, DisplayUtils.EMPTY_FUNC);
  });
}
