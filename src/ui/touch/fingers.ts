/*
 * Follows each finger from its begin on the target to its end or cancel, and passes the steps to
 * replaceable callbacks. Begins are heard on the target, the later steps on the stage, but only
 * while at least one finger is recorded. A weak map holds one tracker per object, so that a
 * repeated call changes the existing tracker.
 */
import { type DisplayObject, type Stage, TouchEvent } from '../../engine';

export type FingerStep = ((event: TouchEvent, tapped?: boolean) => void) | null;

interface Finger {
  id: number;
  x: number;
  y: number;
  moved: boolean;
}

/** Tracks several touches on one object, for maps that can be dragged and zoomed. */
class Fingers {
  private readonly fingers: Finger[] = [];
  /**
   * Kept from the first begin, so that the listeners can be removed even if the target has left
   * the stage since.
   */
  private stage: Stage | null = null;

  constructor(
    private readonly target: DisplayObject,
    public begin: FingerStep,
    public move: FingerStep,
    public end: FingerStep,
    public threshold: number,
    public most: number,
  ) {
    target.addEventListener(TouchEvent.BEGIN, this.onBegin, this);
  }

  private onBegin(event: TouchEvent): void {
    // Touches beyond `most` are not recorded, so their later events find no finger and reach no
    // callback.
    if (this.fingers.length >= this.most) return;
    this.fingers.push({ id: event.touchPointID, x: event.stageX, y: event.stageY, moved: false });
    if (this.fingers.length === 1 && this.target.stage) {
      this.stage = this.target.stage;
      this.stage.addEventListener(TouchEvent.MOVE, this.onMove, this);
      this.stage.addEventListener(TouchEvent.END, this.onEnd, this);
      this.stage.addEventListener(TouchEvent.CANCEL, this.onCancel, this);
    }
    this.begin?.(event);
  }

  private onMove(event: TouchEvent): void {
    const finger = this.fingers.find(({ id }) => id === event.touchPointID);
    if (!finger) return;
    const way = Math.max(Math.abs(event.stageX - finger.x), Math.abs(event.stageY - finger.y));
    // With a threshold of 5, a shift by (4, 3) is ignored and one by (5, 0) counts. After that,
    // even smaller shifts are reported.
    if (!finger.moved && way < this.threshold) return;
    finger.moved = true;
    this.move?.(event);
  }

  /** A scroller or a zoom that takes over a touch cancels it for others, although the finger is still down. No tap follows. */
  private onCancel(event: TouchEvent): void {
    const finger = this.fingers.find(({ id }) => id === event.touchPointID);
    // A touch that the stage no longer has ends here. Otherwise the finger stays recorded until
    // its end, but counts as moved.
    if (!this.stage?.touches.has(event.touchPointID)) this.letGo(event, false);
    else if (finger) finger.moved = true;
  }

  private onEnd(event: TouchEvent): void {
    this.letGo(event, true);
  }

  private letGo(event: TouchEvent, mayTap: boolean): void {
    const at = this.fingers.findIndex(({ id }) => id === event.touchPointID);
    if (at < 0) return;
    // Removed before `end` is called, so that the callback already finds the finger gone.
    const [finger] = this.fingers.splice(at, 1);
    if (!this.fingers.length) {
      this.stage?.removeEventListener(TouchEvent.MOVE, this.onMove, this);
      this.stage?.removeEventListener(TouchEvent.END, this.onEnd, this);
      this.stage?.removeEventListener(TouchEvent.CANCEL, this.onCancel, this);
    }
    this.end?.(event, mayTap && !finger.moved);
  }
}

const known = new WeakMap<DisplayObject, Fingers>();

/** Tracks touches. `end` receives whether the finger stayed in place. Passing null callbacks stops the tracking. */
export function followFingers(
  target: DisplayObject,
  begin: FingerStep,
  move: FingerStep,
  end: FingerStep,
  threshold = 5,
  most = 2,
): void {
  const fingers = known.get(target);
  // A second tracker would add another begin listener, and each touch would be reported twice.
  if (fingers) Object.assign(fingers, { begin, move, end, threshold, most });
  else known.set(target, new Fingers(target, begin, move, end, threshold, most));
}
