/*
 * Builds two effects for watering a field: a gourd that pours drops, and a burst of light, ring
 * and sparks over the soil. Each lists its named pieces and then gives functions that place them
 * at a moment in time. Pieces and functions use the same counts, so that their numbered names
 * match.
 */
import { form } from '../art/forms';
import { gourd } from '../gourds/gourd';
import { eachOf, effect, many, once, out, round, share, sized } from '../rigs/effects/kit';
import { halo, ring, star } from '../rigs/effects/shapes';
import type { Figure } from '../rigs/figure';
import { pulse, wave } from '../rigs/moments';

const DROPS = 9;
const drop = form('M0 -13 C5 -5 9 -1 9 5 C9 11 5 14 0 14 C-5 14 -9 11 -9 5 C-9 -1 -5 -5 0 -13 Z', '#6fc0e8');

/** A gourd that floats above a field, tips over and pours water. */
const pours = (): Figure =>
  effect(
    [
      ...many(DROPS, (i) => ({ name: `drop${i}`, svg: drop })),
      { name: 'gourd', svg: `<g transform="translate(0 70)">${gourd(1)}</g>`, steady: true },
    ],
    {
      a_1: round(1.6, (turn) => ({ gourd: { y: 6 * wave(turn), turn: 5 * wave(turn, 0.25), alpha: 1 } })),
      a_2: once(
        1.1,
        (time) => ({
          gourd: { turn: -118 * out(share(time, 0, 0.3)) + 118 * out(share(time, 0.86, 1.1)), alpha: 1 },
          ...eachOf('drop', DROPS, (i) => {
            // Drops start 0.06 apart and each falls for 0.3. The last one, number 8, falls from
            // 0.74 to 1.04 and so lands before the motion ends at 1.1.
            const t = share(time, 0.26 + 0.06 * i, 0.56 + 0.06 * i);
            // The square of t makes the fall speed up: y is 30, then 54 halfway, then 126. Outside
            // its own time a drop is invisible.
            return sized(1, { x: -64 - 12 * t - 10 * (i % 3), y: 30 + 96 * t * t, alpha: t > 0 && t < 1 ? 1 : 0 });
          }),
        }),
        [[0.5, 'e_hit']],
      ),
    },
    { paper: [-130, -130, 260, 230], size: 0.9 },
  );

const SPARKS = 10;
/** The soil absorbs water, and a plant sprouts. */
const grows = (): Figure =>
  effect(
    [
      { name: 'light', svg: halo('#d8f2a0', 120) },
      { name: 'ring', svg: ring('#8fd3ee', 100, 8) },
      ...many(SPARKS, (i) => ({ name: `spark${i}`, svg: i % 2 ? drop : star('#fff6b8', 17) })),
    ],
    {
      a_1: once(0.8, (time) => {
        const t = time / 0.8;
        return {
          light: { wide: 1.3 * out(t), high: 0.8 * out(t), alpha: pulse(t, -0.1, 1) },
          ring: { wide: 0.3 + 1.1 * out(t), high: 0.12 + 0.42 * out(t), alpha: 1 - t },
          ...eachOf('spark', SPARKS, (i) => {
            // Spreads the sparks evenly around the middle: number 0 gets -0.9, number 9 gets 0.9,
            // and none gets 0.
            const side = (i - (SPARKS - 1) / 2) / (SPARKS / 2);
            return sized(0.6 + 0.4 * (i % 3), {
              x: 130 * side * out(t),
              y: -170 * Math.sin(Math.PI * t * 0.7) * (0.6 + 0.14 * (i % 4)) + 40 * t,
              turn: 90 * side * t,
              alpha: pulse(t, -0.05, 1),
            });
          }),
        };
      }),
    },
  );

/**
 * The values are functions, so listing the names below builds no effect.
 */
export const gardenFigures: Record<string, () => Figure> = {
  sp_ui_wugufengdeng_hl: pours,
  sp_ui_wugufengdeng_sj: grows,
};

export const figures = Object.keys(gardenFigures);
