/*
 * Animates the effects of the reborn game: a birth, the reveal of a talent, and the rise or fall
 * of an attribute. Each effect lists its named SVG parts and then, for each animation, a function
 * that computes the pose of these parts from the time. Names tie the two halves together: a part
 * called `petal3` is moved by the fourth pose of the `petal` group. Nothing is stored between
 * frames, so a pose depends on the time alone. Rise and fall share one particle function and
 * differ in its direction.
 */
import { group, oval, path } from '../art/draw';
import { eachOf, effect, many, once, out, round, share, sized } from '../rigs/effects/kit';
import { halo, petal, rays, ring, star } from '../rigs/effects/shapes';
import type { Figure } from '../rigs/figure';
import { pulse, wave } from '../rigs/moments';

/**
 * This count and the two below set both the number of parts and the number of poses, which have to
 * match.
 */
const PETALS = 12;
/**
 * The endless fall spreads its leaves over columns with `(i * 3) % LEAVES`. As 3 and 8 have no
 * common factor, each leaf gets its own column: 0, 3, 6, 1, 4, 7, 2, 5. With a multiple of 3, such
 * as 9, only three columns would remain.
 */
const LEAVES = 8;
const SPARKS = 9;
/** The moment in seconds at which the newborn character appears. */
const BORN = 0.87;

const leaf = (color: string): string => path('M0 -13 C9 -6 8 8 0 14 C-8 8 -9 -6 0 -13 Z', { fill: color });

/** Particles of a rise or a fall: they start at the words and move up or down. */
const drift = (name: string, count: number, time: number, seconds: number, way: number) =>
  eachOf(name, count, (i) => {
    // Starts are staggered over four values, 0 to 0.15 seconds, so that the particles don't move
    // as one block. As y grows downwards, `way` -1 takes a particle from 20 up to -50, and 1 from
    // -20 down to 50. Nine particles stand 26 apart, from -104 to 104 before the sway.
    const t = share(time, 0.05 * (i % 4), seconds);
    return {
      x: (i - (count - 1) / 2) * 26 + 10 * Math.sin(4 * t + i),
      y: way * (70 * t - 20),
      turn: 70 * t * (i % 2 ? 1 : -1),
      alpha: t > 0 && t < 1 ? Math.sin(Math.PI * t) : 0,
    };
  });

/**
 * Holds functions, not finished figures, so an effect is built only when it is asked for.
 */
export const rebornRigs: Record<string, () => Figure> = {
  /** Birth: petals fly together, and the character steps out of the light. */
  sp_ui_wenzixiuxian_cs: () =>
    effect(
      [
        { name: 'ground', svg: oval(0, 0, 150, 36, { fill: '#fff1b8', opacity: 0.8 }) },
        { name: 'rays', svg: group('translate(0 -150)', rays('#ffe08a', 16, 30, 190, 12)), y: -150 },
        { name: 'light', svg: halo('#ffd56a', 190, 0, -150), y: -150 },
        ...many(PETALS, (i) => ({ name: `petal${i}`, svg: petal(i % 2 ? '#f7b3c4' : '#ffd9a0') })),
      ],
      {
        a_1: once(1.5, (time) => {
          // Fades ground, light and rays together between 0.97 and 1.45 seconds. It starts a
          // little after the character appears, and the light is gone before the animation ends at
          // 1.5.
          const gone = 1 - share(time, BORN + 0.1, 1.45);
          return {
            ground: { wide: out(time / 0.5), high: out(time / 0.5), alpha: gone },
            light: { ...sized(0.2 + 0.9 * out(time / BORN)), alpha: 0.95 * share(time, 0.1, BORN) * gone },
            rays: {
              ...sized(0.3 + out(share(time, 0.55, 1.2))),
              turn: 50 * time,
              alpha: share(time, 0.5, BORN) * gone,
            },
            ...eachOf('petal', PETALS, (i) => {
              // Petal `i` sets off 0.02 seconds after the one before, the last at 0.22, yet all
              // finish at the moment of birth. Later petals therefore fly faster.
              const t = share(time, 0.02 * i, BORN);
              // The petals begin 30° apart and each turns a further 3.4 radians on its way, a
              // little more than half a circle, so they spiral inwards.
              const angle = (i / PETALS) * Math.PI * 2 + 3.4 * t;
              const far = 250 * (1 - out(t * 0.9));
              return {
                x: far * Math.cos(angle),
                y: -150 + 0.8 * far * Math.sin(angle),
                turn: 360 * t + 30 * i,
                alpha: t > 0 && t < 1 ? Math.min(1, 3 * t) : 0,
              };
            }),
          };
        }),
      },
      { paper: [-260, -420, 520, 480] },
    ),
  /** The text of a talent appears while light moves across its card. */
  sp_ui_wenzixiuxian_tf: () =>
    effect(
      [
        { name: 'gleam', svg: path('M-30 -75 H20 L-10 75 H-60 Z', { fill: '#fff6d0', opacity: 0.75 }) },
        ...many(SPARKS, (i) => ({ name: `spark${i}`, svg: star('#ffe08a', 15) })),
      ],
      {
        a_1: once(0.6, (time) => ({
          gleam: { x: -250 + 520 * out(time / 0.5), alpha: pulse(time, 0, 0.5) },
          ...eachOf('spark', SPARKS, (i) => ({
            x: -240 + 60 * i,
            y: i % 2 ? -56 : 54,
            ...sized(pulse(time, 0.04 * i, 0.04 * i + 0.26)),
            alpha: 1,
          })),
        })),
      },
      { paper: [-320, -100, 640, 200] },
    ),
  /** An attribute rises. */
  sp_ui_wenzixiuxian_ts: () =>
    effect(
      [
        { name: 'light', svg: halo('#a8e6b8', 90) },
        ...many(SPARKS, (i) => ({ name: `spark${i}`, svg: i % 2 ? star('#ffe79a', 12) : leaf('#7fd0a0') })),
      ],
      {
        a_1: once(0.9, (time) => ({
          light: { wide: 1.5 * out(time / 0.4), high: 0.5 * out(time / 0.4), alpha: 0.7 * (1 - share(time, 0.3, 0.9)) },
          ...drift('spark', SPARKS, time, 0.9, -1),
        })),
      },
      { paper: [-180, -120, 360, 240] },
    ),
  /** An attribute falls, or a life ends: withered leaves sink. */
  sp_ui_wenzixiuxian_xj: () =>
    effect(
      [
        { name: 'ring', svg: ring('#8a6a72', 80, 6) },
        ...many(LEAVES, (i) => ({ name: `leaf${i}`, svg: leaf(i % 2 ? '#8f6a5a' : '#6f6a7c') })),
      ],
      {
        a_1: once(0.9, (time) => ({
          ring: { wide: 1.6 * out(time / 0.5), high: 0.6 * out(time / 0.5), alpha: 0.7 * (1 - share(time, 0.1, 0.6)) },
          ...drift('leaf', LEAVES, time, 0.9, 1),
        })),
        a_2: round(3, (turn) =>
          eachOf('leaf', LEAVES, (i) => {
            // Each leaf is an eighth of the loop ahead of the one before, so some are always
            // falling. At turn 0, leaf 4 is halfway, at y 15. The remainder sends a leaf from the
            // bottom at 100 back to the top at -70, and as its pulse spans the whole fall, the
            // jump comes at the pulse's end.
            const t = (turn + i / LEAVES) % 1;
            return {
              x: (((i * 3) % LEAVES) - (LEAVES - 1) / 2) * 40 + 14 * wave(t * 2),
              y: -70 + 170 * t,
              turn: 50 * wave(t + i / 3),
              alpha: 0.9 * pulse(t, 0, 1),
            };
          }),
        ),
      },
      { paper: [-220, -130, 440, 280] },
    ),
};
