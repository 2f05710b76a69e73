import { frame, guard, Phase } from '../frame';

export interface Drawn {
  /** Brings what the graphics card shows up to date. */
  redraw(): void;
}

const waiting = new Set<Drawn>();

/** Something changed that needs drawing once, however often it changes before the next frame. */
export function drawLater(object: Drawn): void {
  waiting.add(object);
}

export function drawNow(): undefined {
  if (!waiting.size) return;
  const due = [...waiting];
  waiting.clear();
  for (const object of due) guard(() => object.redraw());
}

frame.start(drawNow, undefined, Phase.Draw);
