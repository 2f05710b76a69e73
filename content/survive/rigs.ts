/*
 * Draws the survive effects as SVG parts with motions computed from time. Each builder hands
 * effect its named parts, motions under keys such as a_1, and the shared settings in small. A
 * part's name ties its drawing to the values a motion returns for it, so both must be renamed
 * together. Builders that vary in colours or signs take these first and return a Make, while the
 * others are a Make themselves. surviveRigs collects them by effect name.
 */
import { circle, path } from '../art/draw';
import { effect, many, once, out, pop, round, share, sized } from '../rigs/effects/kit';
import { halo, ring, star } from '../rigs/effects/shapes';
import type { Figure } from '../rigs/figure';
import { wave } from '../rigs/moments';

/**
 * Building is delayed until the function is called, so reading the keys of surviveRigs, as
 * figures.ts does, creates no figure.
 */
type Make = () => Figure;
/**
 * The paper starts at -130 and is 260 long on both axes, so it ends at 130 with the origin in the
 * middle. Scaling in a motion counts towards the space needed: the ball's tail ends at -104, which
 * a width factor of 1.16 moves to about -121. The const assertion keeps paper a tuple of four
 * numbers instead of a plain number array.
 */
const small = { fine: 0.8, paper: [-130, -130, 260, 260] } as const;

/** A ball with a tail that flies to the right. Radius 40. */
const ball =
  (light: string, rim: string, core = '#fffbe8'): Make =>
  () =>
    effect(
      [
        {
          name: 'tail',
          svg: path('M30 0 C30 34 -6 42 -44 26 C-64 18 -78 14 -104 0 C-78 -14 -64 -18 -44 -26 C-6 -42 30 -34 30 0 Z', {
            fill: rim,
            opacity: 0.85,
          }),
          steady: true,
        },
        { name: 'ball', svg: circle(4, 0, 31, { fill: light, stroke: rim, strokeWidth: 5 }), steady: true },
        { name: 'core', svg: circle(9, -4, 15, { fill: core }), steady: true },
      ],
      {
        a_1: round(0.4, (turn) => ({
          tail: { wide: 1 + 0.16 * wave(turn), high: 1 - 0.1 * wave(turn, 0.1) },
          ball: sized(1 + 0.05 * wave(turn, 0.3)),
        })),
      },
      small,
    );

/** A splinter of ice that flies to the right. */
const shard: Make = () =>
  effect(
    [
      {
        name: 'ice',
        svg:
          path('M58 0 L14 22 L-52 10 L-34 0 L-52 -10 L14 -22 Z', {
            fill: '#bdeeff',
            stroke: '#2f79b4',
            strokeWidth: 6,
            strokeLinejoin: 'round',
          }) + path('M52 0 L12 -14 L-30 -2 Z', { fill: '#ffffff', opacity: 0.8 }),
        steady: true,
      },
    ],
    { a_1: round(0.5, (turn) => ({ ice: { high: 1 + 0.12 * wave(turn) } })) },
    small,
  );

/** A burning blade that turns while it circles. Radius 50. */
const wheel =
  (blade: string, rim: string): Make =>
  () =>
    effect(
      [
        {
          name: 'wheel',
          svg:
            [0, 120, 240]
              .map((turn) =>
                path('M0 0 C4 -30 26 -50 52 -44 C34 -34 26 -18 22 2 Z', {
                  fill: blade,
                  stroke: rim,
                  strokeWidth: 5,
                  strokeLinejoin: 'round',
                  transform: `rotate(${turn})`,
                }),
              )
              .join('') + circle(0, 0, 13, { fill: '#fff6cf', stroke: rim, strokeWidth: 5 }),
          steady: true,
        },
      ],
      { a_1: round(0.36, (turn) => ({ wheel: { turn: 360 * turn } })) },
      small,
    );

/** A circle on the ground. Radius 110. */
const ground =
  (light: string, rim: string, signs: string): Make =>
  () =>
    effect(
      [
        {
          name: 'disc',
          svg: circle(0, 0, 108, { fill: light, opacity: 0.3 }) + ring(rim, 106, 5) + ring(light, 88, 3),
          steady: true,
        },
        { name: 'signs', svg: signs, steady: true },
      ],
      {
        a_1: round(3, (turn) => ({ signs: { turn: 360 * turn }, disc: sized(1 + 0.03 * wave(turn * 3)) })),
      },
      small,
    );

/**
 * Copy i is rotated about the origin by i * 360 / count, so six copies stand at 0, 60, 120 degrees
 * and so on up to 300. The drawing passed in must lie away from the origin, usually above it, or
 * the copies cover each other. Later copies are painted over earlier ones.
 */
const around = (count: number, svg: string): string =>
  Array.from({ length: count }, (_, i) => `<g transform="rotate(${(i * 360) / count})">${svg}</g>`).join('');

/**
 * Three strokes through the origin give six arms about 40 long and roughly 60 degrees apart. Only
 * the vertical stroke has barbs. Without fill none, the open barbs would be filled as triangles.
 * The frost circle reuses this at scale .42 and 66 from the centre, where it spans about 49 to 83
 * and stays inside the inner ring of 88.
 */
const flake = path('M0 -40 V40 M-35 -20 L35 20 M-35 20 L35 -20 M-9 -32 L0 -23 L9 -32 M-9 32 L0 23 L9 32', {
  stroke: '#e8fbff',
  strokeWidth: 9,
  strokeLinecap: 'round',
  fill: 'none',
});

/** A flower of ice that opens and bursts. */
const flower: Make = () => {
  // One petal, pointing up from just above the origin to 86, so that around can turn it into a
  // closed flower of six.
  const leaf = path('M0 -4 C24 -26 20 -62 0 -86 C-20 -62 -24 -26 0 -4 Z', {
    fill: '#9fe2ff',
    stroke: '#2f79b4',
    strokeWidth: 5,
  });
  // The two motions have to meet. The opening ends at scale 0.7 once pop reaches 1, and the
  // bursting starts from 0.7. The turn ends at -40 + 66 * 0.6 = -0.4 degrees, close enough to 0
  // that a_3 can leave it out without a visible jump. Neither part is steady, so each motion sets
  // the alpha of what it shows, and a_1 gives the ring no values.
  return effect(
    [
      { name: 'flower', svg: around(6, leaf) + circle(0, 0, 18, { fill: '#ffffff' }) },
      { name: 'ring', svg: ring('#dff8ff', 100, 9) },
    ],
    {
      a_1: once(0.6, (time) => ({ flower: sized(pop(time / 0.6) * 0.7, { alpha: 1, turn: -40 + 66 * time }) })),
      a_3: once(0.5, (time) => ({
        flower: sized(0.7 + 0.5 * out(time / 0.3), { alpha: 1 - share(time, 0.2, 0.5) }),
        ring: sized(0.3 + 0.8 * out(time / 0.4), { alpha: 1 - share(time, 0.2, 0.5) }),
      })),
    },
    small,
  );
};

/**
 * Kept as path data instead of a finished element because strike and the sp_gc_array signs paint
 * it with different strokes and sizes. Its lower tip lies at (-6, 2), next to the origin, which is
 * the point that strike treats as the ground.
 */
const bolt = 'M-8 -128 L22 -128 L4 -64 L30 -66 L-6 2 L4 -46 L-22 -44 Z';

/** Lightning that strikes the ground at the origin. */
const strike: Make = () =>
  effect(
    [
      {
        name: 'bolt',
        svg: path(bolt, { fill: '#fff8b0', stroke: '#8a5fd8', strokeWidth: 6, strokeLinejoin: 'round' }),
      },
      { name: 'light', svg: halo('#c9a6ff', 70) },
    ],
    {
      a_1: once(0.45, (time) => ({
        bolt: { high: out(time / 0.1), alpha: 1 - share(time, 0.25, 0.45) },
        light: sized(0.4 + out(time / 0.2), { alpha: 1 - share(time, 0.15, 0.45) }),
      })),
    },
    small,
  );

/** A ball of lightning. */
const marble =
  (light: string, rim: string): Make =>
  () =>
    effect(
      [
        {
          name: 'ball',
          svg: circle(0, 0, 28, { fill: light, stroke: rim, strokeWidth: 6 }) + circle(-6, -7, 9, { fill: '#fff' }),
          steady: true,
        },
        ...many(2, (i) => ({ name: `spark${i}`, svg: star(rim, 46), steady: true })),
      ],
      {
        a_1: round(0.5, (turn) => ({
          spark0: { turn: 90 * turn, wide: 0.9 + 0.2 * wave(turn) },
          spark1: { turn: 45 - 90 * turn },
        })),
      },
      small,
    );

/** A glowing stone that falls. */
const stone: Make = () =>
  effect(
    [
      {
        name: 'fire',
        svg: path('M-40 -8 C-70 -44 -40 -66 -44 -110 C-10 -90 24 -70 40 -10 Z', { fill: '#ff9a3c', opacity: 0.9 }),
        steady: true,
      },
      {
        name: 'stone',
        svg:
          path('M-38 6 L-28 -26 L6 -38 L36 -18 L34 18 L6 38 L-24 32 Z', {
            fill: '#7d4a3c',
            stroke: '#3a1c1a',
            strokeWidth: 6,
            strokeLinejoin: 'round',
          }) + path('M-16 -8 L2 4 L-6 20 M14 -18 L18 2', { stroke: '#ffcf5a', strokeWidth: 6, fill: 'none' }),
        steady: true,
      },
    ],
    { a_1: round(0.3, (turn) => ({ fire: { high: 1 + 0.15 * wave(turn) } })) },
    small,
  );

/**
 * The specialEffect values in tables.ts are these keys. Both sides are plain strings, so the
 * compiler does not notice a renamed or misspelled one. The drawn radius there also has to follow
 * the art here: the disc of ground has radius 108, and so do the skills that use it.
 */
export const surviveRigs: Record<string, Make> = {
  sp_gc_fireball: ball('#ffb13c', '#e2502a'),
  sp_gc_flame: ball('#ffe27a', '#f0862a'),
  sp_gc_shard: shard,
  sp_gc_wheel: wheel('#ffc14a', '#b8391e'),
  sp_gc_wheel_blue: wheel('#8fd8ff', '#2b5fa8'),
  sp_gc_frost: ground('#bff0ff', '#5fb4e0', around(6, `<g transform="translate(0 -66) scale(.42)">${flake}</g>`)),
  sp_gc_flower: flower,
  // The half transparent disc reaches 44, about as far as the arms with their round caps, and that
  // is the drawn radius of skill 151 in tables.ts.
  sp_gc_flake: () =>
    effect(
      [{ name: 'flake', svg: circle(0, 0, 44, { fill: '#4a9fd6', opacity: 0.5 }) + flake, steady: true }],
      {
        a_1: round(0.8, (turn) => ({ flake: { turn: 360 * turn } })),
      },
      small,
    ),
  sp_gc_marble: marble('#fff2a0', '#8a5fd8'),
  sp_gc_strike: strike,
  sp_gc_array: ground(
    '#e6ccff',
    '#9a63e0',
    around(
      4,
      path(bolt, { fill: '#fff4a0', stroke: '#7a4fc0', strokeWidth: 5, transform: 'translate(0 -24) scale(.5)' }),
    ),
  ),
  sp_gc_stone: stone,
  sp_gc_dark: ball('#b06ad0', '#4a1f66', '#ffd6ff'),
  sp_gc_thorn: marble('#d0f07a', '#55702a'),
  sp_gc_puddle: ground('#9ad04a', '#55702a', around(5, circle(0, -60, 12, { fill: '#c8f07a', opacity: 0.8 }))),
};
