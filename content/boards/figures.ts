/*
 * Animates a link that changes its shape, in three clips that share one set of parts: a glow, a
 * ring and ten sparks. Each clip computes the state of its parts from the time alone and keeps
 * nothing between calls. The figure is exported under its name, together with a list of such
 * names.
 */
import { eachOf, effect, many, once, out, pop, share, sized } from '../rigs/effects/kit';
import { halo, ring, star } from '../rigs/effects/shapes';
import type { Figure } from '../rigs/figure';
import { pulse } from '../rigs/moments';

const [SPARKS, FAR] = [10, 180];

/** A link changes its shape: the light leaves it (1), moves (2), and gathers at the new one (3). */
const reshapes = (): Figure =>
  effect(
    [
      { name: 'glow', svg: halo('#bfe6d6', 120) },
      { name: 'ring', svg: ring('#5fb49c', 96, 7) },
      ...many(SPARKS, (i) => ({ name: `spark${i}`, svg: star(i % 3 ? '#5fb49c' : '#f0b43c', 17) })),
    ],
    {
      a_1: once(0.6, (time) => {
        // Progress from 0 to 1. The divisor has to equal the length of the clip.
        const t = time / 0.6;
        return {
          glow: sized(0.4 + 0.5 * t, { alpha: pulse(t, -0.1, 1) }),
          ring: sized(1.1 - 0.8 * out(t), { alpha: 0.9 * pulse(t, -0.1, 1) }),
        };
      }),
      a_2: once(1, (time) =>
        eachOf('spark', SPARKS, (i) => {
          // Each spark starts 0.03 after the one before and takes 0.42. The last one runs from
          // 0.47 to 0.89, so all have crossed before the clip ends at 1.
          const t = share(time, 0.2 + i * 0.03, 0.62 + i * 0.03);
          return sized(0.7 + 0.5 * Math.sin(Math.PI * t), {
            x: -FAR + 2 * FAR * t,
            y: -54 * Math.sin(Math.PI * t) * (i % 2 ? 1 : -0.8) * (0.5 + (i % 4) / 4),
            turn: 200 * t,
            alpha: pulse(t, 0, 1),
          });
        }),
      ),
      a_3: once(
        1.5,
        (time) => {
          // The gathering starts at 0.7, shortly before the e_hit event at 0.8.
          const t = share(time, 0.7, 1.5);
          return {
            glow: sized(1.2 * pop(t), { alpha: pulse(time, 0.7, 1.5) }),
            ring: sized(0.3 + 1.1 * out(t), { alpha: pulse(time, 0.7, 1.5) }),
            ...eachOf('spark', SPARKS, (i) => {
              // Ten sparks make a full circle, 36 degrees apart.
              const angle = (i / SPARKS) * Math.PI * 2;
              const way = 120 * out(t);
              return sized(0.8, {
                x: way * Math.cos(angle),
                y: way * Math.sin(angle),
                turn: 90 * t,
                alpha: pulse(time, 0.75, 1.4),
              });
            }),
          };
        },
        [[0.8, 'e_hit']],
      ),
    },
  );

export const linkFigures: Record<string, () => Figure> = { sp_ui_lingzhen_hx: reshapes };
export const figures = Object.keys(linkFigures);
