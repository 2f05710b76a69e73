/*
 * Builds the turning light behind things on the road as a single figure. It holds rays and a halo
 * for each colour in `lights`, and the motes are shared by all clips. Each clip `a_<number>` poses
 * only the rays and halo of its own number, and `a_1` shows the same light as `a_13`.
 */
import { circle } from '../art/draw';
import { eachOf, effect, many, round } from '../rigs/effects/kit';
import { halo, rays, star } from '../rigs/effects/shapes';
import type { Figure } from '../rigs/figure';
import { pulse, wave } from '../rigs/moments';

const MOTES = 5;
/** The light of boxes and eggs, then of sword, helmet, robe and boots, by the numbers of their animations. */
const lights: Readonly<Record<number, string>> = {
  13: '#ffd060',
  16: '#ff9a5a',
  17: '#ffe27a',
  18: '#7fc8ff',
  19: '#a8e07a',
};

export const roadRigs: Record<string, () => Figure> = {
  /** The light behind things that lie on the road. */
  sp_ui_road_guang: () =>
    effect(
      [
        ...Object.entries(lights).flatMap(([id, color]) => [
          { name: `rays${id}`, svg: rays(color, 10, 14, 84, 7) },
          { name: `light${id}`, svg: halo(color, 66) },
        ]),
        ...many(MOTES, (i) => ({
          name: `mote${i}`,
          svg: i % 2 ? star('#fffbe0', 9) : circle(0, 0, 4, { fill: '#fffbe0' }),
        })),
      ],
      Object.fromEntries(
        [['1', '13'], ...Object.keys(lights).map((id) => [id, id])].map(([clip, id]) => [
          `a_${clip}`,
          round(3, (turn) => ({
            [`rays${id}`]: { turn: 36 * turn, alpha: 0.45 + 0.15 * wave(turn) },
            [`light${id}`]: { wide: 1 + 0.08 * wave(turn * 2), high: 1 + 0.08 * wave(turn * 2), alpha: 0.9 },
            ...eachOf('mote', MOTES, (i) => {
              // Each mote starts a fifth of the way after the one before it and rises from y 36 to
              // -54. It does so exactly twice per turn, so the end of the clip meets its start.
              const t = (turn * 2 + i / MOTES) % 1;
              return { x: 46 * Math.cos(i * 2.3), y: 36 - 90 * t, alpha: pulse(t, 0, 1) };
            }),
          })),
        ]),
      ),
      { fine: 1, paper: [-100, -100, 200, 200] },
    ),
};
