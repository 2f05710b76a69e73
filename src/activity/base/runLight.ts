import { TimerManager } from '../../core/timers/TimerManager';

export interface LightRun<Cell> {
  /** The cells that light up one after the other, and how long each does, in ms. It stops at the last one. */
  lights: readonly (readonly [cell: Cell, ms: number])[];
  /** Lights a cell, or puts its light out. */
  light(cell: Cell, isLit: boolean, isLast: boolean): void;
  done(): void;
}

/** A light that runs over cells and stops at what was won. `owner` is the window: what closes it ends the run too. */
export function runLight<Cell>({ lights, light, done }: LightRun<Cell>, owner: object): void {
  const timers = TimerManager.ins();
  let at = -1;
  const next = (): void => {
    const before = lights[at];
    at++;
    const now = lights[at];
    if (!now) {
      done();
      return;
    }
    if (before) light(before[0], false, false);
    light(now[0], true, at === lights.length - 1);
    timers.doTimer(now[1], 1, next, owner);
  };
  next();
}

const [FIRST, LAST, STEP] = [[200, 180, 160, 140], [140, 180, 200, 260], 120];

/** Rounds over all cells, ever slower towards the one at which the light stops. */
export function lightRounds<Cell>(cells: readonly Cell[], target: Cell, rounds = 3): [cell: Cell, ms: number][] {
  const count = rounds * cells.length + cells.indexOf(target) + 1;
  const pause = (i: number): number => FIRST[i] ?? LAST[LAST.length - count + i] ?? STEP;
  return Array.from({ length: count }, (_, i) => [cells[i % cells.length], pause(i)]);
}
