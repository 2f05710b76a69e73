/*
 * Builds an effect of nine pointed sparks that fly out from one point while they turn, shrink and
 * fade, and registers it by name.
 */
import { path } from '../art/draw';
import { eachOf, effect, many, once, out, sized } from '../rigs/effects/kit';
import type { Figure } from '../rigs/figure';

const SPARKS = 9;

/** Golden sparks where a block vanishes. */
const burst = (): Figure =>
  effect(
    many(SPARKS, (i) => ({
      name: `spark${i}`,
      svg: path('M0 -17 Q2 -3 17 0 Q2 3 0 17 Q-2 3 -17 0 Q-2 -3 0 -17 Z', { fill: i % 3 ? '#ffd86b' : '#fffbe6' }),
    })),
    {
      a_1: once(0.35, (time) =>
        eachOf('spark', SPARKS, (i) => {
          const t = out(time / 0.35);
          const angle = (i / SPARKS) * 2 * Math.PI;
          // Odd sparks fly to 62 and even ones to 42, which makes the ring uneven. At t = 1 a
          // spark is down to size 0.3 and alpha 0.2.
          const far = (i % 2 ? 62 : 42) * t;
          return sized(1.3 - t, { x: Math.cos(angle) * far, y: Math.sin(angle) * far, turn: 140 * t, alpha: 1.2 - t });
        }),
      ),
    },
  );

export const treasureRigs: Record<string, () => Figure> = { sp_treasure_burst: burst };
