import { guard } from '../frame';

export interface Drawn {
  /** Brings what the graphics card shows up to date. */
  redraw(): void;
  /** Nobody can see it now: drawing can wait. */
  readonly unseen?: boolean;
  /** Off the stage nothing waits: who comes onto it asks to be drawn. */
  readonly stage?: object | null;
}

const due = new Set<Drawn>();
const asleep = new Set<Drawn>();
let woken = false;

/** Something changed that needs drawing once, however often it changes before the next frame. */
export function drawLater(object: Drawn): void {
  due.add(object);
}

/** It leaves the stage, and may never come back. */
export function cancelDraw(object: Drawn): void {
  due.delete(object);
  asleep.delete(object);
}

/** Something has come into sight, and what waited for that may be inside. */
export function wakeDrawing(): void {
  woken = true;
}

/** Answers what was drawn. */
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
