/*
 * Defines two short animated effects as functions that build a figure when called. Each gives
 * `effect` a list of named drawings and a function from time to the state of each part. The names
 * in both must match, since the states are assigned by name.
 */
import { eachOf, effect, many, once, out, share, sized } from '../rigs/effects/kit';
import { five, halo, petal, rays } from '../rigs/effects/shapes';
import type { Figure } from '../rigs/figure';

/**
 * Used for the drawings and for their movement, so that each leaf has both. At steps of 74 from
 * -260, the eight start between -260 and 258, within the beam.
 */
const LEAVES = 8;

export const blockRigs: Record<string, () => Figure> = {
  /** A beam along a column, with leaves that blow away. */
  sp_hyaxc_line: () =>
    effect(
      [
        { name: 'beam', svg: '<rect x="-26" y="-300" width="52" height="600" rx="26" fill="#ffe8a0" opacity=".85"/>' },
        ...many(LEAVES, (i) => ({ name: `leaf${i}`, svg: petal(i % 2 ? '#e2793c' : '#ffd06a') })),
      ],
      {
        a_1: once(0.6, (time) => ({
          beam: { wide: 1 - share(time, 0.15, 0.5), high: out(time / 0.15), alpha: 1 - share(time, 0.25, 0.5) },
          ...eachOf('leaf', LEAVES, (i) => ({
            x: (i % 2 ? 1 : -1) * 120 * out(time / 0.6),
            y: -260 + i * 74 - 40 * time,
            turn: 400 * time,
            alpha: 1 - share(time, 0.3, 0.6),
          })),
        })),
      },
      { fine: 0.7, paper: [-60, -310, 120, 620] },
    ),
  // The two sign lists send the stars to the corners: 0 up left, 1 up right, 2 down left, 3 down
  // right. They travel up to 190 sideways but only 60 vertically, as words are wide.
  sp_hyaxc_praise: () =>
    effect(
      [
        { name: 'light', svg: halo('#ffc86a', 170) },
        { name: 'rays', svg: rays('#ffe7a0', 14, 60, 190) },
        ...many(4, (i) => ({ name: `star${i}`, svg: five('#ffd75e', 18) })),
      ],
      {
        a_1: once(0.9, (time) => ({
          light: sized(out(time / 0.3), { alpha: 0.8 - share(time, 0.5, 0.9) * 0.8 }),
          rays: sized(out(time / 0.3), { turn: 60 * time, alpha: 0.7 - share(time, 0.5, 0.9) * 0.7 }),
          ...eachOf('star', 4, (i) => ({
            x: [-1, 1, -1, 1][i] * 190 * out(time / 0.5),
            y: [-1, -1, 1, 1][i] * 60 * out(time / 0.5),
            turn: 180 * time,
            alpha: 1 - share(time, 0.5, 0.9),
          })),
        })),
      },
      { fine: 0.7 },
    ),
};
