import { guard } from '../frame';

export interface Drawn {
  /** Brings what the graphics card shows up to date. */
  redraw(): void;
  /** Nobody can see it now: drawing can wait. */
  readonly unseen?: boolean;
}

const due = new Set<Drawn>();
/** Held weakly: what nobody shows any more must not stay because it once wanted to be drawn. */
const asleep: WeakRef<Drawn>[] = [];
const sleeping = new WeakSet<Drawn>();
let woken = false;

/** Something changed that needs drawing once, however often it changes before the next frame. */
export function drawLater(object: Drawn): void {
  due.add(object);
}

/** Something has come into sight, and what waited for that may be inside. */
export function wakeDrawing(): void {
  woken = true;
}

/** Answers what was drawn. */
export function drawNow(): readonly Drawn[] {
  if (woken) {
    woken = false;
    for (const reference of asleep.splice(0)) {
      const object = reference.deref();
      if (!object) continue;
      sleeping.delete(object);
      due.add(object);
    }
  }
  if (!due.size) return [];
  const now: Drawn[] = [];
  for (const object of due)
    if (!object.unseen) now.push(object);
    else if (!sleeping.has(object)) {
      sleeping.add(object);
      asleep.push(new WeakRef(object));
    }
  due.clear();
  for (const object of now) guard(() => object.redraw());
  return now;
}
