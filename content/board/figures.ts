/*
 * Animates the dice and the tile effects of the board. Each figure starts from effect, which takes
 * named pictures and clips; a clip turns its time into a pose keyed by those names, so the counts
 * given to many and eachOf must agree. dieFigure goes further and adds joints and parts of its own
 * to what effect returns.
 */
import { path } from '../art/draw';
import { eachOf, effect, many, once, out, round, share, sized } from '../rigs/effects/kit';
import { halo, petal, ring, star } from '../rigs/effects/shapes';
import type { Figure, Pose } from '../rigs/figure';
import { round as disc, line, shade, solid } from '../rigs/ink';
import { pulse, wave } from '../rigs/moments';
import { type DieLook, die, jadeDie, wishDie } from './cube';

const HALF = 29;
/**
 * Also sets the tilt between two tumbling pictures: 360 / 8 = 45°, so they are drawn at pitch 52,
 * 97, 142 and so on.
 */
const ROLLS = 8;
const FACES = [1, 2, 3, 4, 5, 6];
/**
 * The lengths of a_2, a_3 and a_4. Their curves depend on t = time / length alone, so a length can
 * change without reshaping the motion.
 */
const [HOP, LAND, REST] = [0.34, 0.34, 0.28];

/** Shows one picture after another and hides the others. */
const rolling = (turn: number): Pose =>
  eachOf('roll', ROLLS, (i) => ({ alpha: Math.floor(turn * ROLLS) % ROLLS === i ? 1 : 0 }));
const still = eachOf('roll', ROLLS, () => ({ alpha: 0 }));

/** The height of a die, with its shadow on the leaf. */
const high = (y: number, more: Pose[string] = {}): Pose => ({
  die: { y: -y, ...more },
  shadow: sized(1 - y / 260, { alpha: 1 - y / 200 }),
});

/** A die. "a_2" throws it and repeats until the result is known, "a_3" lets it fall on the result, "a_4" lets it rest. */
function dieFigure(look: DieLook): Figure {
  // Holds the pictures that stay on the ground. The clips already pose die, face and roll0 to
  // roll7, whose joints are added further down.
  const base = effect(
    [
      {
        name: 'shadow',
        steady: true,
        svg: path(disc(0, 26, 38, 13), { fill: '#16382f', opacity: 0.3 }),
      },
      { name: 'splash', svg: `<g transform="translate(0 24) scale(1 .4)">${ring('#f3fff6', 46, 7)}</g>` },
    ],
    {
      a_1: round(2, () => ({ ...still, ...high(0) })),
      a_2: once(HOP, (time) => {
        // The sine is 0 at both ends, so the repeated throw joins up without a jump. At t = 0.5
        // the die is 104 up and its shadow shrinks to 1 - 104 / 260 = 0.6 with alpha 0.48. The
        // eight pictures pass once per throw.
        const t = time / HOP;
        return { ...rolling(t), ...high(104 * Math.sin(Math.PI * t)), face: { alpha: 0 } };
      }),
      a_3: once(LAND, (time) => {
        const t = time / LAND;
        // The result replaces the tumbling while the die is still in the air, at a height of 50 ×
        // sin(0.62π) ≈ 46. Dividing t by 0.62 fits one full tumble in before the swap.
        const isSeen = t > 0.62;
        return {
          ...(isSeen ? still : rolling(t / 0.62)),
          ...high(50 * Math.sin(Math.PI * t), { turn: isSeen ? -26 * (1 - share(t, 0.62, 1)) : 0 }),
          face: { alpha: isSeen ? 1 : 0 },
        };
      }),
      a_4: once(REST, (time) => {
        const t = time / REST;
        // A damped wobble: 0.16 at t = 0 makes the die 1.16 wide and 0.84 high, near t = 0.35 it
        // stretches to about 1.10 high, and the factor 1 - t ends it at 0. The y passed to high
        // replaces the one computed there and shifts the squashed die down.
        const squash = 0.16 * (1 - t) * Math.cos(t * 9);
        return {
          ...still,
          ...high(0, { wide: 1 + squash, high: 1 - squash, y: 18 * squash }),
          splash: sized(0.5 + 0.9 * out(t), { alpha: 0.9 * (1 - t) }),
        };
      }),
    },
    { paper: [-70, -70, 140, 140], fine: 1.5 },
  );
  // These pictures hang on the joint die and follow its height, tilt and squash, while their own
  // joints switch visibility. The six results share the joint face and are told apart by skin, 01
  // to 06.
  const inside = ['face', ...Array.from({ length: ROLLS }, (_, i) => `roll${i}`)];
  return {
    ...base,
    joints: [
      ...base.joints,
      { name: 'die', parent: 'all', x: 0, y: 0 },
      ...inside.map((name) => ({ name, parent: 'die', x: 0, y: 0 })),
    ],
    parts: [
      ...base.parts,
      ...Array.from({ length: ROLLS }, (_, i) => ({
        name: `roll${i}`,
        on: `roll${i}`,
        hidden: true,
        svg: die(1, look, HALF, 32, 52 + (i * 360) / ROLLS, 14),
      })),
      ...FACES.map((face) => ({ name: `face${face}`, on: 'face', skin: `0${face}`, svg: die(face, look, HALF) })),
    ],
  };
}

// ---- effects on the board

const [PINK, ROSE, WATER] = ['#f9c3d0', '#ee8fa8', '#bfeaf0'];
/**
 * Squashes a round shape to 42% of its height, so that it lies on the board as an ellipse.
 */
const flat = (svg: string): string => `<g transform="scale(1 .42)">${svg}</g>`;
const petals = many(8, (i) => ({ name: `petal${i}`, svg: petal(i % 2 ? PINK : ROSE) }));
const sparks = many(6, (i) => ({ name: `spark${i}`, svg: star(i % 2 ? '#fff3c4' : '#ffffff', 13) }));

/** A tile is upgraded: petals open around it, and light rises. */
const blossom = (): Figure =>
  effect(
    [
      { name: 'light', svg: flat(halo('#ffe9a6', 90)) },
      { name: 'ring', svg: flat(ring('#fff3c4', 62, 8)) },
      ...petals,
      ...sparks,
    ],
    {
      a_1: once(0.62, (time) => {
        // Spark i starts 0.04 × i late, so spark 5 runs from 0.2 to exactly 1. The term (i * 37) %
        // 52 scatters the heights without randomness: 62, 99, 84, 69, 106, 91.
        const t = time / 0.62;
        return {
          light: sized(0.4 + 0.9 * out(t), { alpha: pulse(t, -0.1, 1) }),
          ring: sized(0.4 + 0.9 * out(t), { alpha: 1 - t }),
          ...eachOf('petal', 8, (i) => {
            // The petals leave at 45° steps along an ellipse of 62 by 26, close to the ratio used
            // by flat, and -12 * t lifts them as they go.
            const angle = (i * Math.PI) / 4;
            return sized(0.5 + 0.8 * out(t), {
              x: 62 * out(t) * Math.cos(angle),
              y: 26 * out(t) * Math.sin(angle) - 12 * t,
              turn: i * 45 + 90,
              alpha: pulse(t, -0.15, 1),
            });
          }),
          ...eachOf('spark', 6, (i) => ({
            x: 15 * (i - 2.5),
            y: -(62 + ((i * 37) % 52)) * out(share(t, 0.04 * i, 0.8 + 0.04 * i)),
            alpha: pulse(t, 0.04 * i, 0.8 + 0.04 * i),
          })),
        };
      }),
    },
    { paper: [-130, -130, 260, 200] },
  );

/** A tile sinks: it rains on it. */
const rain = (): Figure =>
  effect(
    [
      { name: 'ring', svg: flat(ring('#e6fbff', 58, 8)) },
      { name: 'wide', svg: flat(ring('#9fd6e2', 74, 5)) },
      ...many(9, (i) => ({ name: `drop${i}`, svg: line('M0 -13 V13', i % 2 ? WATER : '#ffffff', 5) })),
    ],
    {
      a_1: once(0.62, (time) => {
        const t = time / 0.62;
        return {
          ...eachOf('drop', 9, (i) => {
            // The remainder staggers the drops: drop 4 falls from t = 0.2 to 0.6, while drops 0
            // and 5 fall together from 0 to 0.4. Outside its own span a drop is hidden.
            const fall = share(t, 0.05 * (i % 5), 0.4 + 0.05 * (i % 5));
            return { x: 13 * (i - 4), y: -130 * (1 - fall) - 4, alpha: fall > 0 && fall < 1 ? 1 : 0 };
          }),
          ring: sized(0.3 + 0.9 * out(share(t, 0.35, 0.8)), { alpha: pulse(t, 0.33, 0.9) }),
          wide: sized(0.3 + 0.9 * out(share(t, 0.5, 1)), { alpha: pulse(t, 0.48, 1) }),
        };
      }),
    },
    { paper: [-130, -180, 260, 250] },
  );

/**
 * Drawn for the right side with its root at x = 0; a side of -1 mirrors it about that root.
 */
const wing = (side: number): string =>
  `<g transform="scale(${side} 1)">${solid(
    'M0 -6 C24 -50 74 -66 118 -54 C106 -46 104 -40 108 -32 C94 -32 90 -26 90 -18 C76 -20 70 -14 68 -6 C44 2 20 8 0 8 Z',
    '#ffffff',
    shade('M118 -54 C106 -46 104 -40 108 -32 C94 -32 90 -26 90 -18 C76 -20 70 -14 68 -6 L96 -30 Z', 0.55),
    3.4,
  )}</g>`;
const crane =
  solid('M-6 30 L-3 66 M6 30 L5 66', 'none', '', 4) +
  solid(
    'M-17 4 C-18 34 -8 44 0 46 C8 44 18 34 17 4 C10 -8 -10 -8 -17 4 Z',
    '#ffffff',
    shade('M4 -8 H20 V48 H2 Z'),
    3.4,
  ) +
  solid('M-5 -2 C-9 -30 4 -36 -2 -56 C0 -66 14 -66 15 -56 C14 -40 6 -30 8 -2 Z', '#fffdf6', '', 3.4) +
  path('M1 -60 C4 -67 13 -66 14 -59 Z', { fill: '#d6402f' }) +
  solid('M14 -57 L36 -52 L14 -50 Z', '#3d4a52', '', 2.4);

/** A crane appears and carries the player's figure away. */
const craneFlight = (): Figure =>
  effect(
    [
      { name: 'puff', svg: flat(ring('#ffffff', 60, 9)) },
      { name: 'wing0', svg: wing(-1) },
      { name: 'wing1', svg: wing(1) },
      { name: 'bird', svg: crane },
      ...many(6, (i) => ({ name: `petal${i}`, svg: petal(i % 2 ? '#ffffff' : '#e6eef2') })),
    ],
    {
      a_1: once(0.7, (time) => {
        const t = time / 0.7;
        // Three stages: down from -132 to -62 by t = 0.4, a hover until 0.55, then a squared climb
        // that starts gently and ends at -152. Bird and wings share this y, which keeps them
        // joined.
        const y = -62 - 70 * (1 - out(share(t, 0, 0.4))) - 90 * share(t, 0.55, 1) ** 2;
        // Fades in until t = 1/6 and out from t = 0.8, where 5 * (1 - t) drops below 1.
        const seen = Math.min(1, 6 * t, 5 * (1 - t));
        // Swings between 0.3 and 1.2, about three beats in the clip, since 19 / 2π ≈ 3.
        const flap = 0.75 + 0.45 * Math.cos(t * 19);
        return {
          bird: { y, alpha: seen },
          wing0: { y, high: flap, alpha: seen },
          wing1: { y, high: flap, alpha: seen },
          puff: sized(0.3 + 1.1 * out(share(t, 0.35, 0.9)), { alpha: pulse(t, 0.33, 0.95) }),
          ...eachOf('petal', 6, (i) => ({
            x: 24 * (i - 2.5) * out(share(t, 0.3, 1)),
            y: -50 - 30 * Math.sin(i * 2) + 40 * share(t, 0.4, 1),
            turn: i * 60 + 200 * t,
            alpha: pulse(t, 0.3, 1),
          })),
        };
      }),
    },
    { paper: [-150, -190, 300, 270] },
  );

/** A whirlwind that drops the figure. */
const whirl = (): Figure =>
  effect(
    [
      ...many(5, (i) => ({
        name: `gust${i}`,
        svg: line(
          `M${-26 - 8 * i} 0 C${-26 - 8 * i} ${9 + 2 * i} ${26 + 8 * i} ${9 + 2 * i} ${26 + 8 * i} 0 C${26 + 8 * i} -${6 + i} ${-6 - i} -${7 + i} ${-12 - 3 * i} -${3 + i}`,
          i % 2 ? '#ffffff' : '#c4ecdf',
          7,
        ),
      })),
      ...petals,
    ],
    {
      a_1: once(0.72, (time) => {
        // Each gust jumps between wide 1 and -1 by the sign of a cosine. The sudden mirroring
        // passes for rotation, and adding i keeps the gusts out of step.
        const t = time / 0.72;
        return {
          ...eachOf('gust', 5, (i) => ({
            x: 8 * wave(t * 2.4, i / 5),
            y: -20 * i,
            wide: Math.cos(t * 24 + i) > 0 ? 1 : -1,
            alpha: pulse(t, -0.08, 0.95),
          })),
          ...eachOf('petal', 8, (i) => {
            const angle = t * 11 + (i * Math.PI) / 4;
            // Higher petals circle wider, from 30 at petal 0 to 86 at petal 7, which gives the
            // whirl its funnel shape.
            const wide = 30 + 8 * i;
            return {
              x: wide * Math.cos(angle),
              y: -13 * i + 9 * Math.sin(angle),
              turn: 500 * t,
              alpha: pulse(t, 0, 1),
            };
          }),
        };
      }),
    },
    { paper: [-130, -140, 260, 200] },
  );

/** A step on water. */
const ripple = (): Figure =>
  effect(
    [
      { name: 'wide', steady: true, svg: flat(ring('#e9fbff', 44, 4)) },
      { name: 'ring', steady: true, svg: flat(ring('#a6dfe6', 30, 5)) },
      {
        name: 'flower',
        steady: true,
        svg: flat(
          [0, 1, 2, 3, 4, 5, 6, 7]
            .map((i) => `<g transform="rotate(${i * 45}) translate(0 -17) scale(.9)">${petal(i % 2 ? PINK : ROSE)}</g>`)
            .join('') + halo('#ffe08a', 12),
        ),
      },
    ],
    {
      a_1: round(1, (turn) => ({
        flower: sized(1 + 0.04 * wave(turn)),
        ring: sized(1 + 0.06 * wave(turn, 0.25)),
        wide: sized(1 + 0.08 * wave(turn, 0.5)),
      })),
    },
    { paper: [-70, -40, 140, 80] },
  );

/** By the names used in the game. */
export const boardFigures = {
  sp_ui_xinggongtanbao_baishaizi: () => dieFigure(jadeDie),
  sp_ui_xinggongtanbao_huangsaizi: () => dieFigure(wishDie),
  sp_ui_xinggongtanbao_sj: blossom,
  sp_ui_xinggongtanbao_jj: rain,
  sp_ui_xinggongtanbao_hc: craneFlight,
  sp_ui_xinggongtanbao_hxf: whirl,
  sp_footprint_ripple: ripple,
};

/** Used only in tables. */
export const figures = ['sp_footprint_ripple'];
