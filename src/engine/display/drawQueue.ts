import { guard } from '../frame';

export interface Drawn {
  /** Draws the current state of this object for the graphics card. */
  redraw(): void;
  /** True while the object is not visible. Drawing is then postponed. */
  readonly unseen?: boolean;
  /**
   * The stage that shows the object. Objects without a stage are dropped from the queue: they request drawing again when they are added to
   * the stage.
   */
  readonly stage?: object | null;
}

const due = new Set<Drawn>();
const asleep = new Set<Drawn>();
let woken = false;

/** Requests drawing of an object before the next frame. Repeated calls draw it only once. */
export function drawLater(object: Drawn): void {
  due.add(object);
}

/** Removes an object from the queue when it leaves the stage. */
export function cancelDraw(object: Drawn): void {
  due.delete(object);
  asleep.delete(object);
}

/** Called when an object becomes visible: postponed objects may be inside it. */
export function wakeDrawing(): void {
  woken = true;
}

/** Draws all visible objects of the queue and returns them. */
export function drawNow(): readonly Drawn[] {
  if (woken) {
    woken = false;
    for (const object of asleep) due.add(object);
    asleep.clear();
  }
  if (!due.size) return [];
  const now: Drawn[] = [];
  for (const object of due)
    if (!object.unseen) now.push(object);
    else if (object.stage) asleep.add(object);
  due.clear();
  for (const object of now) guard(() => object.redraw());
  return now;
}
