import { type Rows, records } from '../../../core/config/rows';
import type { Stack } from '../../../ui/rows';

export const WARM_UP = 53;
/** Points per defeated monster. */
export const POINTS = 10;

export interface WarmUpStep {
  point: number;
  taskMaterial: Stack;
}

/** Reached steps with an unclaimed reward. */
export const waitingSteps = (
  rows: Rows<WarmUpStep> | undefined,
  points: number,
  taken: readonly number[],
): WarmUpStep[] => records(rows).filter(({ point }) => point <= points && !taken.includes(point));
