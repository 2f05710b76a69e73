import type { DisplayObject } from '../display/DisplayObject';
import type { Stage } from '../display/Stage';
import { MouseWheelEvent } from './MouseWheelEvent';
import { TouchEvent } from './TouchEvent';

interface Finger {
  pressed: DisplayObject;
  x: number;
  y: number;
  /** Who follows the finger in a drag; all its touches go there, and no tap follows. */
  owner?: DisplayObject;
}

/**
 * Turns fingers into events. Who is touched is decided by the objects' own hit tests. A page feeds it from its pointer
 * events, a test by hand.
 */
export class Touches {
  /** Further fingers are ignored. */
  limit = 99;
  private readonly fingers = new Map<number, Finger>();

  constructor(private readonly stage: Stage) {}

  /** How many fingers are down. */
  get count(): number {
    return this.fingers.size;
  }

  begin(id: number, x: number, y: number): void {
    // The page may have missed how the last touch of this finger ended.
    this.cancel(id);
    if (this.fingers.size >= this.limit) return;
    const pressed = this.targetAt(x, y);
    this.fingers.set(id, { pressed, x, y });
    this.send(TouchEvent.BEGIN, pressed, id, x, y);
  }

  move(id: number, x: number, y: number): void {
    const finger = this.fingers.get(id);
    if (!finger || (finger.x === x && finger.y === y)) return;
    finger.x = x;
    finger.y = y;
    this.send(TouchEvent.MOVE, finger.owner ?? this.targetAt(x, y), id, x, y);
  }

  end(id: number, x: number, y: number): void {
    const finger = this.fingers.get(id);
    if (!finger) return;
    this.fingers.delete(id);
    const target = finger.owner ?? this.targetAt(x, y);
    this.send(TouchEvent.END, target, id, x, y);
    if (finger.owner) return;
    this.send(target === finger.pressed ? TouchEvent.TAP : TouchEvent.RELEASE_OUTSIDE, finger.pressed, id, x, y);
  }

  /** Whether a finger is down. */
  has(id: number): boolean {
    return this.fingers.has(id);
  }

  /** The system took the finger away: no tap follows. */
  cancel(id: number): void {
    const finger = this.fingers.get(id);
    if (!finger) return;
    this.fingers.delete(id);
    this.send(TouchEvent.CANCEL, finger.owner ?? finger.pressed, id, finger.x, finger.y);
  }

  cancelAll(): void {
    for (const id of [...this.fingers.keys()]) this.cancel(id);
  }

  /**
   * Lets one object follow a finger alone, as a scroller does: what was pressed hears a cancel, and no tap. False when
   * another object has the finger already.
   */
  take(id: number, owner: DisplayObject): boolean {
    const finger = this.fingers.get(id);
    if (!finger) return false;
    if (finger.owner) return finger.owner === owner;
    finger.owner = owner;
    if (finger.pressed !== owner) this.send(TouchEvent.CANCEL, finger.pressed, id, finger.x, finger.y);
    return true;
  }

  /** Turns the mouse wheel over a point. False when somebody made use of it. */
  wheel(x: number, y: number, deltaX: number, deltaY: number): boolean {
    return this.targetAt(x, y).dispatchEvent(new MouseWheelEvent(x, y, deltaX, deltaY));
  }

  private targetAt(x: number, y: number): DisplayObject {
    const hit = this.stage.hitTest(x, y);
    return hit?.touchEnabled ? hit : this.stage;
  }

  private send(type: string, target: DisplayObject, id: number, x: number, y: number): void {
    target.dispatchEvent(new TouchEvent(type, x, y, id));
  }
}
