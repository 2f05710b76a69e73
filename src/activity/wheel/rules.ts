import { records, type Tables } from '../../core/config/rows';
import type { SpinsRow, WheelRow } from './rows';

export const wheelsOf = ({ Activity28Config: wheels }: Tables, id: number): WheelRow[] => records(wheels?.[id]);

/** The number of spins and the payment from which they are available. */
export interface Spins extends SpinsRow {
  from: number;
}

export const spinsOf = ({ Activity28CountConfig: spins }: Tables, id: number): Spins[] =>
  Object.entries(spins?.[id] ?? {}).flatMap(([from, row]) => (row ? [{ ...row, from: Number(from) }] : []));

/** The wheel for a spin. The last one is used for all further spins. */
export function wheelAt(wheels: readonly WheelRow[], turn: number): WheelRow | undefined {
  const last = Math.max(0, ...wheels.map((wheel) => wheel.turn));
  return wheels.find((wheel) => wheel.turn === Math.min(turn, last));
}

/** Number of remaining spins. */
export const spinsLeft = (spins: readonly Spins[], paid: number, done: number): number =>
  spins.reduce((sum, { from, times }) => sum + (from <= paid ? times : 0), 0) - done;

/** Missing payment for the next spin; −1 if there are no more. */
export function toNextSpin(spins: readonly SpinsRow[], paid: number): number {
  const next = spins.find(({ value }) => value > paid);
  return next ? next.value - paid : -1;
}
