import { MathUtils } from '../../core/random/MathUtils';

/** Times in ms of the light per shell, additional time for each of the last ones, and their number. */
const [STEP, SLOWER, SLOW] = [60, 40, 8];

/** Creates the path of a light that jumps over random cells and stops at the reward. On a small board the path may be empty. */
export function lightWay<Cell>(cells: readonly Cell[], target: Cell): [cell: Cell, ms: number][] {
  const steps = Math.max(0, MathUtils.limitInteger(cells.length - SLOW, 2 * cells.length));
  return Array.from({ length: steps }, (_, i) => {
    const cell = i === steps - 1 ? target : cells[MathUtils.limitInteger(0, cells.length - 1)];
    return [cell, STEP + SLOWER * Math.max(0, i + 1 + SLOW - steps)];
  });
}
