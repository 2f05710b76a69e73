/*
 * Builds the effects that spread from a point: a flash, a tap, a hit and a pillar of light. The
 * colours come in as a `Colors` set, except in `tap`, which has its own. Most of the work is done
 * in pose functions that turn the time into size, place and opacity for each named piece. `burst`
 * supplies the flying pieces for three of the effects and is spread into their poses. Some clips
 * also carry timed events such as `e_hit`, given in seconds from the start of the clip.
 */
import type { Figure, Pose } from '../figure';
import { pulse, wave } from '../moments';
import { eachOf, effect, many, once, out, pop, round, share, sized } from './kit';
import { five, halo, petal, rays, ring, star, words } from './shapes';

/**
 * Fixes the number of flying pieces for the whole file. `burst` poses this many names, so a figure
 * that uses it must create its pieces with the same count and the same name prefix.
 */
const SPARKS = 8;

/** Pieces that fly outwards from the centre. */
const burst = (name: string, time: number, from: number, to: number, far: number, fall = 0): Pose => {
  // Movement runs on `t`, clamped to 0 to 1, but the opacity below uses the raw time and a window
  // that opens 0.08 s before `from`. All three times are therefore in seconds, not shares of a
  // clip.
  const t = share(time, from, to);
  return eachOf(name, SPARKS, (i) => {
    // Pieces sit 45° apart, and odd ones are turned a quarter step further to break the regular
    // star: piece 1 flies at 56.25° instead of 45°.
    const angle = ((i + 0.25 * (i % 2)) / SPARKS) * Math.PI * 2;
    // Even pieces stop at 72 % of the distance, so with `far` at 156 they end about 112 px out.
    const way = far * out(t) * (i % 2 ? 1 : 0.72);
    // Pieces shrink from 1.2 to 0.5 on the way. `fall` is added with the square of `t`, which
    // bends the path downwards towards the end; at its default of 0 they fly straight.
    return sized(0.5 + 0.7 * (1 - t), {
      x: Math.cos(angle) * way,
      y: Math.sin(angle) * way + fall * t * t,
      turn: 160 * t,
      alpha: pulse(time, from - 0.08, to),
    });
  });
};

/**
 * The three colours by which an effect is tinted. They are written directly into SVG attributes
 * such as `fill` and `stop-color`, so each has to be a colour that SVG understands.
 */
export interface Colors {
  /**
   * Colours the soft glows and the inner ring of the flash.
   */
  light: string;
  /**
   * Colours the outlines, the rays and the stronger shapes around the glow.
   */
  rim: string;
  /**
   * Colours the small flying pieces, in some effects by turns with `rim`.
   */
  spark: string;
}

/** A flash. The second clip keeps glowing, the third one fades out. */
export const flash = ({ light, rim, spark }: Colors): Figure =>
  effect(
    [
      { name: 'rays', svg: rays(rim, 12, 34, 150) },
      { name: 'core', svg: halo(light, 110) },
      { name: 'ring', svg: ring(rim, 112, 9) + ring(light, 97, 3) },
      ...many(SPARKS, (i) => ({ name: `spark${i}`, svg: star(spark) })),
    ],
    {
      a_1: once(
        0.7,
        (time) => {
          // Here `t` is the share of the clip, so 0.7 must match the length above. `burst` still
          // gets `time`, because its limits are in seconds.
          const t = time / 0.7;
          // The core is full-grown when `t * 1.8` reaches 1, after about 0.39 s, whereas the ring
          // keeps growing to the end.
          return {
            core: sized(0.25 + 0.95 * out(t * 1.8), { alpha: 0.95 * pulse(t, -0.2, 0.8) }),
            ring: sized(0.2 + 1.1 * out(t), { alpha: pulse(t, -0.05, 1) }),
            rays: sized(0.3 + 0.8 * out(t), { alpha: 0.8 * pulse(t, 0, 0.85), turn: 40 * t }),
            ...burst('spark', time, 0.04, 0.7, 156),
          };
        },
        [
          [0.2, 'e_hit'],
          [0.62, 'e_end'],
        ],
      ),
      a_2: round(2.4, (turn) => ({
        core: sized(0.8 + 0.06 * wave(turn), { alpha: 0.5 + 0.12 * wave(turn) }),
        ring: sized(0.9 + 0.03 * wave(turn, 0.2), { alpha: 0.7 }),
        rays: sized(0.84, { alpha: 0.4, turn: 30 * turn }),
        ...eachOf('spark', SPARKS, (i) => {
          // Each spark rises twice per loop, so once in 1.2 s, an eighth of a rise after the one
          // before. The factor has to stay a whole number, or the sparks would jump when the loop
          // restarts.
          const t = (turn * 2 + i / SPARKS) % 1;
          // 2.4 radians are about 138°, which scatters neighbouring sparks to different sides
          // instead of lining them up.
          const angle = i * 2.4;
          // The angle only sets the column and a small shift in height; the movement itself is a
          // straight rise of 150 px.
          return sized(0.8, { x: Math.cos(angle) * 96, y: 60 - 150 * t + 20 * Math.sin(angle), alpha: pulse(t, 0, 1) });
        }),
      })),
      a_3: once(0.4, (time) => {
        // Starts near the values around which the second clip swings, core 0.8 and ring 0.9, so
        // the change to fading out is not abrupt. Rays and sparks have no entry here.
        const t = time / 0.4;
        return {
          core: sized(0.8 + 0.4 * t, { alpha: 0.5 * (1 - t) }),
          ring: sized(0.9 + 0.5 * out(t), { alpha: 0.7 * (1 - t) }),
        };
      }),
    },
  );

/** The effect of a tap: a ripple with a few petals. */
export const tap = (): Figure =>
  effect(
    [
      { name: 'ripple', svg: ring('#3e8e7e', 44, 5) },
      { name: 'ripple2', svg: ring('#93c9b8', 44, 4) },
      { name: 'drop', svg: halo('#f6e3b4', 26) },
      ...many(SPARKS, (i) => ({ name: `petal${i}`, svg: i % 2 ? star('#f2c14e', 9) : petal('#f3b9c4') })),
    ],
    {
      a_1: once(0.46, (time) => {
        // The second ripple gets `t - 0.16`. As `out` clamps negative input to 0, it waits at size
        // 0.1 for about 0.07 s and then follows the first.
        const t = time / 0.46;
        return {
          ripple: sized(0.2 + 0.9 * out(t), { alpha: 0.85 * (1 - t) }),
          ripple2: sized(0.1 + 0.8 * out(t - 0.16), { alpha: pulse(t, 0.12, 1) }),
          drop: sized(0.5 + 0.6 * t, { alpha: 0.9 * (1 - t) }),
          ...burst('petal', time, 0, 0.46, 46, 16),
        };
      }),
    },
    { paper: [-60, -60, 120, 120], fine: 1.5 },
  );

/** The effect of a hit: a white star and splinters. */
export const hit = ({ light, rim, spark }: Colors): Figure =>
  effect(
    [
      {
        name: 'star',
        svg: `<path d="M0 -120 L16 -34 L70 -84 L36 -16 L128 -8 L40 20 L84 74 L18 40 L-6 124 L-20 40 L-76 78 L-40 16 L-126 4 L-40 -18 L-70 -74 L-16 -36 Z" fill="${rim}" stroke="#3a332a" stroke-width="4" stroke-linejoin="round"/><path d="M0 -74 L12 -24 L42 -50 L24 -8 L78 -4 L26 14 L50 46 L10 26 L-4 76 L-14 26 L-46 48 L-26 10 L-76 2 L-26 -12 L-42 -46 L-10 -24 Z" fill="#fffdf2"/>`,
      },
      { name: 'ring', svg: ring(light, 104, 7) },
      ...many(SPARKS, (i) => ({
        name: `bit${i}`,
        svg: `<path d="M0 -16 L7 6 L-6 10 Z" fill="${i % 2 ? spark : rim}"/>`,
      })),
    ],
    {
      a_1: once(
        0.42,
        (time) => {
          // The star pops to 1.1 by about 0.18 s, passing that size a little before it settles. It
          // stays opaque until `t` is 0.55 and then fades evenly, for example to 0.5 at 0.775.
          const t = time / 0.42;
          return {
            star: sized(0.3 + 0.8 * pop(t * 2.4), { turn: 14 * t, alpha: t < 0.55 ? 1 : 1 - (t - 0.55) / 0.45 }),
            ring: sized(0.3 + out(t), { alpha: 0.8 * (1 - t) }),
            ...burst('bit', time, 0.03, 0.42, 170, 40),
          };
        },
        [[0.08, 'e_hit']],
      ),
    },
  );

/** A pillar of light with rising stars. */
export const rise = ({ light, rim, spark }: Colors, label = ''): Figure => {
  // The foot of the beam lies at the origin and its top at -330. Scaling `high` from 0 therefore
  // makes it grow up out of the ground instead of from its middle.
  const beam = `<linearGradient id="beam" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="${light}" stop-opacity="0"/><stop offset=".8" stop-color="${light}" stop-opacity=".75"/><stop offset="1" stop-color="#fff" stop-opacity=".2"/></linearGradient><path d="M-64 0 L-78 -330 H78 L64 0 Q0 22 -64 0 Z" fill="url(#beam)"/>`;
  // The label's piece and its movement depend on the same condition, so a pose never names a label
  // that was not made. Its joint and its drawing are both placed at -150, which has to stay equal
  // for it to grow around its own place.
  return effect(
    [
      { name: 'ground', svg: `<g transform="scale(1 .3)">${ring(rim, 120, 12)}${ring(light, 96, 5)}</g>` },
      { name: 'beam', svg: beam },
      ...many(SPARKS, (i) => ({ name: `star${i}`, svg: i % 3 ? star(spark) : five('#f2c14e', 13) })),
      ...(label
        ? [{ name: 'label', y: -150, svg: `<g transform="translate(0 -150)">${words(label, '#c5523f', 62, 22)}</g>` }]
        : []),
    ],
    {
      a_1: once(
        1.1,
        (time) => ({
          ground: sized(0.3 + 0.9 * out(share(time, 0, 0.5)), { alpha: pulse(time, -0.1, 1.1) }),
          beam: {
            wide: 0.2 + 0.8 * out(share(time, 0.05, 0.3)),
            high: out(share(time, 0.05, 0.35)),
            alpha: pulse(time, 0, 1.1),
          },
          ...eachOf('star', SPARKS, (i) => {
            // Stars start 0.05 s apart and each takes a little longer than the one before. The
            // last runs from 0.45 to 1.02 s, just inside the clip of 1.1 s; more stars would need
            // a longer clip.
            const t = share(time, 0.1 + i * 0.05, 0.6 + i * 0.06);
            return sized(0.9, {
              x: 52 * Math.sin(i * 2.2),
              y: -20 - 250 * out(t),
              turn: 120 * t,
              alpha: pulse(t, 0, 1),
            });
          }),
          ...(label && {
            label: sized(pop(share(time, 0.12, 0.4)), {
              y: 30 - 40 * out(share(time, 0.1, 0.9)),
              alpha: time < 0.85 ? share(time, 0.12, 0.2) : 1 - share(time, 0.85, 1.1),
            }),
          }),
        }),
        [[0.3, 'e_hit']],
      ),
    },
    { paper: [-160, -350, 320, 400] },
  );
};
