/*
 * Builds a single figure with two clips for each of the seven stars. The position in COLORS picks
 * the light and ring of a star, while the sparks are shared by all stars: the first uses one, the
 * seventh all seven. Clips find their parts by name, so both must use the same names.
 */
import { eachOf, effect, many, once, out, pop, share, sized } from '../rigs/effects/kit';
import { halo, ring, star } from '../rigs/effects/shapes';
import type { Clip, Figure } from '../rigs/figure';
import { pulse } from '../rigs/moments';

/** The colours of the seals, from the worst to the best star. */
const COLORS = ['#b9b4a6', '#7cc267', '#6aa9d8', '#b08ad6', '#f0c94a', '#f2953c', '#f0664c'];
const [GLITTERS, COMES] = [0.9, 0.7];
const FAR = 24;

/** Sparks around a star. Better stars have more. */
const sparks = (count: number, move: (i: number) => { size: number; far: number; alpha: number }) =>
  eachOf('spark', count, (i) => {
    const { size, far, alpha } = move(i);
    // Spreads the sparks evenly, starting at -90 degrees: four of them stand at -90, 0, 90 and
    // 180.
    const angle = (i / count) * Math.PI * 2 - Math.PI / 2;
    return sized(size, { x: Math.cos(angle) * far, y: Math.sin(angle) * far, alpha });
  });

/** The animation of an attribute, by star: "a_3" from time to time, "b_3" when it is obtained. */
export function bloodStar(): Figure {
  const clips = COLORS.flatMap((_, i): [string, Clip][] => [
    [
      `a_${i + 1}`,
      once(GLITTERS, (time) => ({
        [`light${i}`]: sized(0.7 + 0.3 * pulse(time, 0, GLITTERS), {
          alpha: (0.3 + 0.08 * i) * pulse(time, 0, GLITTERS),
        }),
        ...sparks(i + 1, (n) => {
          // Each spark lights 0.06 after the one before. The seventh ends at 0.82, still within
          // the 0.9 of the clip.
          const lit = pulse(time, 0.06 * n, 0.06 * n + 0.46);
          return { size: 0.4 + 0.6 * lit, far: FAR, alpha: lit };
        }),
      })),
    ],
    [
      `b_${i + 1}`,
      once(COMES, (time) => ({
        [`light${i}`]: sized(pop(share(time, 0, 0.3)), { alpha: pulse(time, -0.1, COMES) }),
        [`ring${i}`]: sized(0.3 + out(time / COMES), { alpha: 1 - time / COMES }),
        ...sparks(i + 1, () => ({ size: 1, far: 12 + 30 * out(time / COMES), alpha: pulse(time, 0, COMES) })),
      })),
    ],
  ]);
  // Adding a colour also adds its light, ring, spark and clips, since every list here follows
  // COLORS.
  return effect(
    [
      ...COLORS.flatMap((color, i) => [
        { name: `light${i}`, svg: halo(color, 34) },
        { name: `ring${i}`, svg: ring(color, 32, 4) },
      ]),
      ...many(COLORS.length, (i) => ({ name: `spark${i}`, svg: star('#fffdf2', 9) })),
    ],
    Object.fromEntries(clips),
    { paper: [-50, -50, 100, 100], fine: 1.5 },
  );
}
