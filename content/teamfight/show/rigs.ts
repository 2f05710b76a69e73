/*
 * Builds the animated effects of the team fight. Each race supplies colours, a sign and a small
 * drawn piece, and each movement turns these into a figure, so five races and seven movements give
 * 35 effects. Most figures built here consist of named parts and a function that returns a pose
 * for these names at a given time, so the names in both places must agree. The exported record
 * holds functions, not figures: reading its keys builds nothing, and a figure is made only when
 * its entry is called.
 */
import { quake } from '../../rigs/effects/blows';
import { type Colors, rise } from '../../rigs/effects/flashes';
import { eachOf, effect, many, once, out, pop, round, share, sized } from '../../rigs/effects/kit';
import { smoke } from '../../rigs/effects/lasting';
import { banner } from '../../rigs/effects/scenes';
import { halo, petal, puff, ring, star, words } from '../../rigs/effects/shapes';
import { ball, burst, gather, rain } from '../../rigs/effects/skills';
import type { Figure } from '../../rigs/figure';
import { pulse, wave } from '../../rigs/moments';

const INK = '#3a332a';
/**
 * Outline attributes, inserted into the SVG of some pieces. The colour `rim` of a race is
 * something else, which is why the functions below rename it to `edge` when they unpack it.
 */
const rim = `stroke="${INK}" stroke-width="3" stroke-linejoin="round"`;

/** The colours and shapes in the skills of a race. */
interface Matter extends Colors {
  /**
   * The character that appears above the fighter in `call`.
   */
  sign: string;
  /**
   * SVG markup drawn around the origin, without an outer element, so that it can be scaled and
   * turned in place and inserted into a group.
   */
  piece: string;
  /** Positive: the pieces fall; negative: they rise. */
  weight: number;
}

/**
 * The position is the race: the first entry gets the number 1 in the names of effects and
 * animations. A new order would give every race the look of another.
 */
const matters: Matter[] = [
  {
    light: '#ffd9e4',
    rim: '#e0708f',
    spark: '#fff3f7',
    sign: '花',
    weight: 40,
    piece: `<g transform="scale(2.3)">${petal('#f08fb0')}</g>`,
  },
  {
    light: '#ffc27a',
    rim: '#ef5a2c',
    spark: '#fff0b8',
    sign: '火',
    weight: -60,
    piece:
      '<path d="M0 34 C-28 30 -26 0 -12 -14 C-12 -4 -4 -2 -4 -10 C-8 -28 4 -40 8 -52 C10 -34 28 -20 24 6 C23 24 14 33 0 34 Z" fill="#ef6a2c"/><path d="M0 28 C-14 26 -12 8 -4 0 C-2 8 4 4 6 -10 C14 0 16 24 0 28 Z" fill="#ffe08a"/>',
  },
  {
    light: '#bfe8ff',
    rim: '#3f8fd8',
    spark: '#ffffff',
    sign: '水',
    weight: 90,
    piece: `<path d="M0 -36 C12 -14 24 0 22 14 C20 30 -20 30 -22 14 C-24 0 -12 -14 0 -36 Z" fill="#6fbcec" ${rim}/><path d="M-10 6 C-12 16 -6 21 0 21" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round"/>`,
  },
  {
    light: '#d9ccff',
    rim: '#7f62d0',
    spark: '#fff6c4',
    sign: '月',
    weight: -20,
    piece: `${star('#fff0a8', 34)}${star('#ffffff', 17)}`,
  },
  {
    light: '#f0d8a4',
    rim: '#a2713c',
    spark: '#fff3d4',
    sign: '石',
    weight: 120,
    piece: `<path d="M-24 14 L-18 -18 L6 -28 L26 -8 L20 18 L-4 26 Z" fill="#c4a272" ${rim}/><path d="M-14 -12 L6 -20 L14 -8 L-6 -2 Z" fill="#f0dcb4"/>`,
  },
];

/** A wave that moves forwards and carries pieces with it. */
const surge = ({ light, rim: edge, piece }: Matter): Figure =>
  effect(
    [
      {
        name: 'crest',
        steady: true,
        svg: `<path d="M-40 -96 C74 -70 74 70 -40 96 C12 50 12 -50 -40 -96 Z" fill="${edge}"/><path d="M-26 -78 C56 -54 56 54 -26 78 C20 40 20 -40 -26 -78 Z" fill="${light}"/>`,
      },
      ...many(7, (i) => ({ name: `bit${i}`, svg: piece })),
    ],
    {
      a_1: round(0.4, (turn) => ({
        crest: { high: 1 + 0.08 * wave(turn) },
        ...eachOf('bit', 7, (i) => {
          // Spreads the seven pieces evenly over the cycle and wraps them around, so the stream
          // has no gap. At turn 0.5, piece 5 is at 0.5 + 0.714 = 1.214, which becomes 0.214.
          const t = (turn + i / 7) % 1;
          // Each piece falls back behind the crest, from x = 10 to -200, while it shrinks from 1.1
          // to 0.5 and drifts towards the middle line. Halfway it is at -95 with size 0.8.
          return sized(1.1 - 0.6 * t, {
            x: 10 - 210 * t,
            y: 70 * Math.sin(i * 2.3) * (1 - 0.3 * t),
            turn: 200 * t,
            alpha: pulse(t, -0.2, 1),
          });
        }),
      })),
    },
    { paper: [-120, -110, 220, 220] },
  );

/** A circle on the ground from which pieces rise. */
const field = ({ light, rim: edge, piece }: Matter): Figure =>
  effect(
    [
      {
        name: 'ground',
        svg: `<g transform="scale(1 .5)">${ring(edge, 150, 12)}${ring(light, 130, 6)}${halo(light, 140)}</g>`,
      },
      ...many(9, (i) => ({ name: `bit${i}`, svg: piece })),
    ],
    {
      a_1: once(0.8, (time) => ({
        ground: sized(0.3 + 0.75 * out(time * 3), { alpha: 0.9 * Math.min(1, (0.8 - time) * 4) }),
        ...eachOf('bit', 9, (i) => {
          // Every piece has its own time window. Piece 0 moves from 0.08 to 0.6 s and piece 8 from
          // 0.28 to 0.776 s, so the last one is done just before the effect ends at 0.8 s.
          const t = share(time, 0.08 + i * 0.025, 0.6 + i * 0.022);
          // Steps of 2.4 radians, about 137 degrees, with a growing distance from 34 to 130 px
          // scatter the pieces in a spiral, so that they don't stand in rows.
          const [angle, far] = [i * 2.4, 34 + 12 * i];
          // The factor 0.5 flattens the spiral just like the ring on the ground. The term 300 * t
          // * (1 - t) is a leap that peaks at 75 px halfway and returns to the ground. At t = 0
          // the piece is invisible, and it fades out in the last quarter.
          return sized(1.3 * pop(t * 3) * (1 - 0.4 * t), {
            x: far * Math.cos(angle),
            y: 0.5 * far * Math.sin(angle) - 300 * t * (1 - t),
            turn: 120 * t,
            alpha: t && Math.min(1, (1 - t) * 4),
          });
        }),
      })),
    },
    { paper: [-180, -110, 360, 220] },
  );

/**
 * Adds the sign of the race to the shared gathering effect. Its opacity is a product: the first
 * factor lets it appear between 0.02 and 0.1, the second lets it vanish between 0.6 and 0.8.
 */
const call = (matter: Matter): Figure =>
  gather(matter, [{ name: 'sign', svg: words(matter.sign, matter.rim, 84, 28) }], (time) => ({
    sign: sized(pop(share(time, 0.04, 0.3)), {
      y: -150,
      alpha: share(time, 0.02, 0.1) * (1 - share(time, 0.6, 0.8)),
    }),
  }));

/** The movements of skills, by the end of their names. */
const movements: Record<string, (matter: Matter) => Figure> = {
  // The scale multiplies with one inside the piece: a petal that is already scaled by 2.3 ends up
  // at 3.91.
  fly: (matter) => ball(`<g transform="scale(1.7)">${matter.piece}</g>`, matter.piece, matter),
  // The only movement that passes on the weight by itself, so stone (120) drops fast while fire
  // (-60) rises.
  hit: (matter) => burst(matter.piece, matter, matter.weight),
  call,
  field,
  fall: (matter) => rain(`<g transform="scale(1.25)">${matter.piece}</g>`, matter.light, 11),
  surge,
  gift: (matter) => rise(matter),
};

/** The bonus of a race is active: its colour glows around each member. */
const echo = (isFront: boolean): Figure => {
  // Poses the parts of a single race. `race` counts from 0 here, as in the part names, while the
  // animations count from 1: `a_1` moves `bit0_0` to `bit0_5`, or `ring0`.
  const glow = (race: number, time: number) => {
    // Turns seconds into a share of the whole effect. The 0.9 must equal the duration given to
    // `once` below.
    const t = time / 0.9;
    return isFront
      ? eachOf(`bit${race}_`, 6, (i) => {
          // The pieces start one after another: piece 0 runs from 0 to 0.55 of the effect, piece 5
          // from 0.35 to 0.9.
          const way = share(t, i * 0.07, 0.55 + i * 0.07);
          // Each piece climbs in a fixed column, up to 190 px from its start at y = 20. The
          // opacity is 0 before it starts and then falls from 1 as it climbs.
          return sized(0.9 * pop(way * 4) * (1 - 0.4 * way), {
            x: 62 * Math.cos(i * 2.3),
            y: 20 - 190 * out(way),
            turn: 100 * way,
            alpha: way && 1 - way,
          });
        })
      : { [`ring${race}`]: sized(0.3 + 0.9 * out(t * 2), { alpha: Math.min(1, (1 - t) * 3) }) };
  };
  // Front and back are separate figures, 30 pieces in one and five rings in the other. Both have
  // the same five animation names and the same duration, so they can run side by side.
  return effect(
    matters.flatMap(({ piece, light, rim: edge }, i) =>
      isFront
        ? many(6, (k) => ({ name: `bit${i}_${k}`, svg: piece }))
        : [
            {
              name: `ring${i}`,
              svg: `<g transform="scale(1 .4)">${ring(edge, 104, 12)}${ring(light, 88, 5)}${halo(light, 90)}</g>`,
            },
          ],
    ),
    Object.fromEntries(matters.map((_, i) => [`a_${i + 1}`, once(0.9, (time) => glow(i, time))])),
    { paper: [-120, -120, 240, 240] },
  );
};

/** Half of the protective bubble. It is shown at a fifth of its size. */
const bubble = (isFront: boolean): Figure =>
  effect(
    [
      {
        name: 'half',
        steady: true,
        svg: isFront
          ? '<radialGradient id="film"><stop offset=".6" stop-color="#dff4ff" stop-opacity=".06"/><stop offset="1" stop-color="#8fd4ff" stop-opacity=".55"/></radialGradient><circle r="118" fill="url(#film)" stroke="#bfe8ff" stroke-width="5"/><path d="M-84 -56 C-72 -84 -48 -100 -22 -106 L-24 -92 C-46 -86 -62 -72 -74 -50 Z" fill="#fff" opacity=".9"/>'
          : `<g transform="translate(0 100) scale(1 .34)">${ring('#8fd4ff', 108, 12)}${halo('#bfe8ff', 110)}</g>`,
      },
    ],
    { a_1: round(1.6, (turn) => ({ half: sized(1 + 0.025 * wave(turn), { alpha: 0.85 + 0.15 * wave(turn, 0.3) }) })) },
    { paper: [-130, -130, 260, 280], size: 2.2, fine: 0.4 },
  );

/** The trail of a dash. It extends to the right. */
const gust = (): Figure =>
  effect(
    many(6, (i) => ({ name: `puff${i}`, svg: puff('#f6f0e2', '#cfc4ae') })),
    {
      a_1: once(0.45, (time) =>
        eachOf('puff', 6, (i) => {
          // The puffs start 0.02 s apart but all end together at 0.45 s, so later ones move
          // faster.
          const t = share(time, i * 0.02, 0.45);
          // The distance grows with the index: puff 0 keeps its x, while puff 5 travels 130 px.
          // This draws the cloud out into a trail.
          return sized(0.25 + 0.5 * out(t), { x: -10 - 26 * i * out(t), y: -16 * t, alpha: t ? 0.85 * (1 - t) : 0 });
        }),
      ),
    },
    { paper: [-90, -60, 180, 120] },
  );

/** All effects on the board of the team fight. */
export const teamFightRigs: Record<string, () => Figure> = {
  ...Object.fromEntries(
    matters.flatMap((matter, i) =>
      Object.entries(movements).map(([name, make]) => [`sp_skill_chess_${name}_${i + 1}`, () => make(matter)]),
    ),
  ),
  // The entries from here on belong to no single race, so they are written out by hand.
  sp_skill_chess_quake: () => quake('#f0d8a4', '#a2713c'),
  // Copies the figure and replaces its size. The size has to follow the spread, or the original
  // value would win.
  sp_skill_chess_xialuoyan: () => ({ ...smoke('#fffaf0', '#d9d2c0'), size: 0.6 }),
  sp_skill_chess_tushanyan: gust,
  // In this pair and the next, 1 is the front half and 2 the back half.
  sp_ui_doufafengshen_jbsx_1: () => echo(true),
  sp_ui_doufafengshen_jbsx_2: () => echo(false),
  sp_skill_buff_hd_normal_1: () => bubble(true),
  sp_skill_buff_hd_normal_2: () => bubble(false),
  sp_ui_doufafengshen_start: () => banner({ text: '开战', color: '#c5523f', cloth: '#e9a63c', glad: true }),
};
