import { MathUtils } from '../../core/random/MathUtils';
import { TimerManager } from '../../core/timers/TimerManager';

export interface LightRun<Cell> {
  /** The cells to light up in order, with their durations in ms. The light stops at the last one. */
  lights: readonly (readonly [cell: Cell, ms: number])[];
  /** Switches the light of a cell on or off. */
  light(cell: Cell, isLit: boolean, isLast: boolean): void;
  done(): void;
}

/** Moves a light over cells until it stops at the reward. `owner` is the window: closing it ends the animation. */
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

/** Pauses in ms at the start, and between start and end. */
const [START, STEP] = [[200, 180, 160, 140], 120];
const { limitInteger: between, randomBool } = MathUtils;

/** The light slows down. The last pauses vary, so that the player cannot tell where it will stop. */
const slowDown = (): number[] => [
  ...[140, 180, 200, 200 + between(-120, 120)],
  ...(randomBool() ? [220 + between(-60, 60)] : []),
];

/** Several rounds over all cells, which become slower towards the target. */
export function lightRounds<Cell>(cells: readonly Cell[], target: Cell, rounds: number): [cell: Cell, ms: number][] {
  const count = rounds * cells.length + cells.indexOf(target) + 1;
  const end = slowDown();
  const pause = (i: number): number => START[i] ?? end[end.length - count + i] ?? STEP;
  return Array.from({ length: count }, (_, i) => [cells[i % cells.length], pause(i)]);
}
