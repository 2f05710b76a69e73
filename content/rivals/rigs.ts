/*
 * Builds the animated figures of the rival maps: effects on avatars, a projectile and a camp's
 * flag. Each builder hands effect a list of named SVG layers and a table of animations, whose
 * functions return a pose per layer under the same names. Looping animations get a turn that runs
 * from 0 to 1, single ones get the elapsed time. The exported table maps figure names to
 * functions, so a figure is built when its function is called and not when the module loads.
 */
import { circle, path } from '../art/draw';
import { type Colors, flash, hit, rise } from '../rigs/effects/flashes';
import { eachOf, effect, many, once, out, round, share, sized } from '../rigs/effects/kit';
import { smoke } from '../rigs/effects/lasting';
import { halo, puff, rays, ring, star } from '../rigs/effects/shapes';
import type { Figure } from '../rigs/figure';
import { solid } from '../rigs/ink';
import { pulse, wave } from '../rigs/moments';

/**
 * In these palettes rim colours the outlines and main shapes, light the glow and inner parts, and
 * spark the small bright details. Flames use only light and rim.
 */
const gold: Colors = { light: '#ffe08a', rim: '#f0b43c', spark: '#fff3c4' };
const jade: Colors = { light: '#bfe6d6', rim: '#3e8e7e', spark: '#eafaf2' };
const fire: Colors = { light: '#ffc27a', rim: '#e2574a', spark: '#fff0c4' };
const violet: Colors = { light: '#d9c2ff', rim: '#8a5ad0', spark: '#f6efff' };

/** Drawing area of effects on avatars. */
const small = { paper: [-100, -100, 200, 200], fine: 1.2 } as const;

/** A rotating rune circle behind a player who opens or attacks an object. */
const wheel = ({ light, rim, spark }: Colors): Figure =>
  effect(
    [
      { name: 'glow', svg: halo(light, 92), steady: true },
      {
        name: 'wheel',
        svg:
          ring(rim, 76, 5) +
          ring(light, 68, 2.5) +
          Array.from(
            { length: 8 },
            (_, i) =>
              `<path transform="rotate(${i * 45})" d="M0 -92 L9 -78 L0 -66 L-9 -78 Z" fill="${i % 2 ? spark : rim}" stroke="#3a332a" stroke-width="2"/>`,
          ).join(''),
        steady: true,
      },
    ],
    {
      a_1: round(3, (turn) => ({
        glow: sized(1 + 0.08 * wave(2 * turn), { alpha: 0.55 }),
        wheel: { turn: 360 * turn, alpha: 1 },
      })),
    },
    small,
  );

/** A bubble around players who are protected after their return. */
const bubble = (): Figure =>
  effect(
    [
      {
        name: 'bubble',
        svg: `<radialGradient id="guard"><stop offset=".6" stop-color="#bfe8ff" stop-opacity=".08"/><stop offset="1" stop-color="#8fd0f2" stop-opacity=".65"/></radialGradient><circle r="76" fill="url(#guard)" stroke="#4c9fd0" stroke-width="4"/>`,
        steady: true,
      },
      {
        name: 'gleam',
        svg: '<path d="M-56 -34 C-46 -54 -30 -64 -12 -68 L-13 -58 C-28 -54 -40 -46 -47 -30 Z" fill="#fff" opacity=".9"/>',
        steady: true,
      },
    ],
    {
      a_1: round(1.8, (turn) => ({
        bubble: { wide: 1 + 0.03 * wave(turn), high: 1 - 0.03 * wave(turn), alpha: 0.9 },
        gleam: { turn: 14 * wave(turn, 0.2), alpha: 0.85 },
      })),
    },
    small,
  );

/** Rotating veils around an invisible player. */
const veils = (): Figure =>
  effect(
    many(5, (i) => ({ name: `veil${i}`, svg: puff(i % 2 ? '#cfe0f2' : '#eef5fb', '#9fb8d4') })),
    {
      a_1: round(3.2, (turn) =>
        eachOf('veil', 5, (i) => {
          // The five veils are 72 degrees apart. Over one loop the angle grows by a full circle,
          // so the last pose joins the first without a jump.
          const angle = (turn + i / 5) * Math.PI * 2;
          // The path is a flat ellipse around (0, 30). Size and height use the same sine: at the
          // lowest point, y = 48, a veil is largest with 0.6, at the highest, y = 12, smallest
          // with 0.4. This makes the lower ones look nearer.
          return sized(0.5 + 0.1 * Math.sin(angle), {
            x: 62 * Math.cos(angle),
            y: 30 + 18 * Math.sin(angle),
            alpha: 0.6,
          });
        }),
      ),
    },
    small,
  );

/**
 * The tip points up at y = -34 and the base lies at y = 22, around an origin inside the flame, so
 * a turn lets the tip point outwards.
 */
const flame = (color: string, inner: string): string =>
  path('M0 22 C-20 18 -22 -4 -8 -20 C-8 -8 0 -10 2 -34 C20 -16 24 12 0 22 Z', { fill: color }) +
  path('M0 18 C-10 14 -10 0 0 -12 C10 0 12 14 0 18 Z', { fill: inner });

/** Flames around an avatar. Their number shows the streak of victories. */
const flames = (count: number, { light, rim }: Colors): Figure =>
  effect(
    [
      { name: 'glow', svg: halo(rim, 88), steady: true },
      ...many(count, (i) => ({ name: `flame${i}`, svg: flame(rim, light), steady: true })),
    ],
    {
      a_1: round(1, (turn) => ({
        glow: sized(1 + 0.08 * wave(turn), { alpha: 0.6 }),
        ...eachOf('flame', count, (i) => {
          // Flame 0 stands at the top and the others follow clockwise. With count 4, flame 1 has
          // 90 degrees, so it stands at (66, 0) with its tip to the right.
          const angle = (i / count) * Math.PI * 2;
          // The offset i * 0.37 lets neighbouring flames stretch at different moments; without it
          // the whole wreath would pump in step.
          return {
            x: 66 * Math.sin(angle),
            y: -66 * Math.cos(angle),
            turn: (angle * 180) / Math.PI,
            wide: 0.85,
            high: 0.95 + 0.28 * wave(turn * 2, i * 0.37),
            alpha: 0.95,
          };
        }),
      })),
    },
    { paper: [-130, -130, 260, 260] },
  );

/** A ball of fire that flies to the right. */
const fireball = (): Figure =>
  effect(
    [
      {
        name: 'tail',
        svg: path('M10 -30 C-60 -26 -110 -10 -150 0 C-110 10 -60 26 10 30 Z', { fill: '#f2883c', opacity: 0.8 }),
        steady: true,
      },
      { name: 'ball', svg: halo('#ff9a4c', 54) + circle(0, 0, 26, { fill: '#fff3c4' }), steady: true },
    ],
    {
      a_1: round(0.24, (turn) => ({ tail: { wide: 1 + 0.15 * wave(turn) }, ball: sized(1 + 0.08 * wave(turn, 0.3)) })),
    },
    { paper: [-160, -70, 240, 140] },
  );

/** The symbol of an item's effect, which rises from an avatar and fades. */
const badge = (sign: string, { light, rim, spark }: Colors): Figure =>
  effect(
    [
      { name: 'rays', svg: rays(light, 10, 40, 96) },
      { name: 'ring', svg: ring(rim, 70, 8) },
      { name: 'sign', svg: sign },
      ...many(6, (i) => ({ name: `spark${i}`, svg: star(spark, 13) })),
    ],
    {
      a_1: once(0.9, (time) => {
        // Progress from 0 to 1 over the 0.9 seconds of the animation; the limits below are shares
        // of it.
        const t = time / 0.9;
        // The sign's steps overlap: growth is done at t = 1/3 (0.3 s), the rise at t = 0.625
        // (about 0.56 s), and fading starts at t = 0.7 (0.63 s), so it can be read before it goes.
        // The six sparks leave at steps of 1.05 radians, about 60 degrees, which spreads them over
        // the circle.
        return {
          rays: sized(0.5 + 0.6 * out(t), { turn: 50 * t, alpha: 0.7 * (1 - t) }),
          ring: sized(0.4 + 0.9 * out(t), { alpha: 1 - t }),
          sign: sized(0.4 + 0.8 * out(t * 3), { y: -70 * out(t * 1.6), alpha: 1 - share(t, 0.7, 1) }),
          ...eachOf('spark', 6, (i) => ({
            x: 74 * Math.cos(i * 1.05) * out(t),
            y: 74 * Math.sin(i * 1.05) * out(t) - 40 * t,
            alpha: pulse(t, -0.1, 1),
          })),
        };
      }),
    },
    { paper: [-110, -110, 220, 220] },
  );

/**
 * The foot of the pole is at the origin, so that a turn tips the pole over its foot.
 */
const POLE = 'M-6 0 L-5 -196 H5 L6 0 Z';
/**
 * The cloth starts at x = 4, beside the pole, and shares its origin. A small width therefore folds
 * it against the pole: at 0.14 its far edge is at about x = 15.
 */
const cloth = (color: string, trim: string): string =>
  solid(
    'M4 -186 H104 L86 -150 L104 -112 H4 Z',
    color,
    path('M14 -176 H90 M14 -122 H90', { stroke: trim, strokeWidth: 4, fill: 'none' }) +
      `<g transform="translate(46 -149)">${star(trim, 20)}</g>`,
  );

/** A camp's flag: furled (a_1), unfurling (a_2), flying (b_1), falling (c_1), on the ground (d_1). */
const flag = (): Figure => {
  // Width, height and turn use the same wave with different offsets, so the cloth ripples instead
  // of just growing and shrinking.
  const flies = (turn: number) => ({
    pole: {},
    flag: { wide: 1 + 0.05 * wave(turn), high: 1 + 0.03 * wave(turn, 0.25), turn: 2.5 * wave(turn, 0.1), alpha: 1 },
    light: sized(1 + 0.06 * wave(turn), { alpha: 0.7 }),
  });
  // The resting pose equals the end of c_1, where t is 1. Change both together, or the flag jumps
  // when d_1 follows.
  const lies = {
    pole: { turn: 74, x: 8 },
    flag: { turn: 74, x: 8, wide: 0.8, high: 0.6, alpha: 0.6 },
    light: { alpha: 0 },
  };
  // The other animations join in the same way: a_2 starts at the furled width 0.14 and ends at
  // 0.14 + 0.86 = 1 with the light at size 1 and alpha 0.7, which is the middle of the movement in
  // b_1.
  return effect(
    [
      { name: 'light', svg: halo('#ffd97a', 104), steady: true },
      {
        name: 'pole',
        svg: solid(POLE, '#b98a4c') + circle(0, -200, 10, { fill: '#ffe08a', stroke: '#3a332a', strokeWidth: 3 }),
        steady: true,
      },
      { name: 'flag', svg: cloth('#d9583c', '#ffe08a'), steady: true },
    ],
    {
      a_1: round(2, (turn) => ({ pole: {}, flag: { wide: 0.14 + 0.02 * wave(turn), alpha: 1 }, light: { alpha: 0 } })),
      a_2: once(0.6, (time) => ({
        pole: {},
        flag: { wide: 0.14 + 0.86 * out(time / 0.5), alpha: 1 },
        light: sized(0.4 + 0.6 * out(time / 0.5), { alpha: 0.7 * share(time, 0, 0.4) }),
      })),
      b_1: round(1.6, flies),
      c_1: once(0.8, (time) => {
        // Squaring makes the fall start slowly and speed up: when share gives 0.5, t is 0.25 and
        // the pole leans 18.5 of its 74 degrees.
        const t = share(time, 0.1, 0.7) ** 2;
        return {
          pole: { turn: 74 * t, x: 8 * t },
          flag: { turn: 74 * t, x: 8 * t, wide: 1 - 0.2 * t, high: 1 - 0.4 * t, alpha: 1 - 0.4 * t },
          light: sized(1 + t, { alpha: 0.7 * (1 - t) }),
        };
      }),
      d_1: round(2, () => lies),
    },
    { paper: [-120, -220, 260, 340] },
  );
};

/**
 * The three signs are drawn around the origin, because badge scales them from there.
 */
const bolt = solid('M8 -38 L-20 6 H0 L-10 38 L22 -8 H2 Z', '#ffe08a');
const fist = solid(
  'M-26 -20 H20 Q30 -18 28 0 L22 26 H-18 L-28 6 Z',
  '#f2a08a',
  path('M-12 -18 V2 M2 -18 V2 M14 -18 V2', { stroke: '#3a332a', strokeWidth: 4 }),
);
const spear = solid('M0 -42 L14 -14 H6 V36 H-6 V-14 H-14 Z', '#d9c2ff');

/**
 * Puts the common prefix before the short keys, so that qrks becomes sp_ui_xianyuzhengfeng_qrks.
 */
const named = (figures: Record<string, () => Figure>): Record<string, () => Figure> =>
  Object.fromEntries(Object.entries(figures).map(([name, make]) => [`sp_ui_xianyuzhengfeng_${name}`, make]));

/**
 * Builders without parameters stand here directly; those that need colours or a count are wrapped
 * in a function.
 */
export const rivalRigs: Record<string, () => Figure> = {
  ...named({
    qrks: () => wheel(gold),
    hdbuff: bubble,
    ys: veils,
    ysy: () => smoke('#e3ecf6', '#a9bdd4'),
    // The new rim has to follow the spread to replace that of fire. It colours both the flames and
    // the glow behind them.
    zbdj: () => flames(5, { ...fire, rim: '#f2883c' }),
    // size comes after the spread, so it wins over a size that the figure already has. The same
    // holds for the entries below.
    jx: () => ({ ...rise({ light: '#bfe8a8', rim: '#5b9a4a', spark: '#e6f7d4' }), size: 0.7 }),
    ssbuff: () => badge(bolt, gold),
    bqbuff: () => badge(fist, fire),
    hjbuff: () => badge(spear, violet),
    fhbuff: () => ({ ...flash(jade), size: 0.8 }),
    sjbd: () => ({ ...hit(gold), size: 0.62 }),
    zbbd: () => hit(fire),
    zbfxw: fireball,
  }),
  sp_rival_flag: flag,
  sp_rival_shield: () => ({ ...bubble(), size: 1.9 }),
  // The three levels differ by number, 4, 7 and 10 flames, and the last one also by colour.
  rival_sin_1: () => flames(4, fire),
  rival_sin_2: () => flames(7, fire),
  rival_sin_3: () => flames(10, violet),
};
