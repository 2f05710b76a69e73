/*
 * Draws the orbs and the pictures around them from the data of the quarters, kinds and beasts, so
 * a new mansion or color needs no change here. One function produces the markup of an orb, which
 * the icon uses as it is and the large picture scales up over a halo. The star figures are shared
 * in the same way between the orbs and the night sky. The results leave in two lists, one for
 * general use and one for the orb windows.
 */
import { box, brushed, circle, fade, glow, group, type Picture, path, picture, stroke } from '../art/draw';
import { cord, filled, form, glint, INK } from '../art/forms';
import { darker, lighter, shade, shine } from '../rigs/ink';
import { beasts } from './bonds';
import { kinds, type OrbKind, quarters } from './kinds';

/**
 * An orb is drawn with fixed coordinates around 44, 44, the middle of the small size, so SMALL
 * cannot change alone.
 */
const [SMALL, LARGE] = [88, 160];
const GOLD = '#f0c65c';

/**
 * Two stars at 38, 18 and 62, 82 become "M38 18 L62 82". The path is not closed, so a closed
 * figure has to repeat its first star at the end.
 */
const wayOf = (stars: OrbKind['stars']): string => `M${stars.map((at) => at.join(' ')).join(' L')}`;

/** A mansion of the sky: a field of 100 by 100. */
const mansion = ({ stars }: Pick<OrbKind, 'stars'>, color = '#fffdf0', width = 3): string =>
  stroke(wayOf(stars), color, width, { opacity: 0.65 }) +
  stars.map(([x, y], i) => circle(x, y, i % 3 ? 4.2 : 6, { fill: color })).join('');

/** A glass ball with stars. Better orbs have a golden ring, the best ones flames. */
function orb({ quarter, quality, stars }: OrbKind): string {
  const [light, middle, dark] = quarter.color;
  // A slightly lightened middle color and the dark one give the ball its depth.
  const depth = glow(lighter(middle, 0.15), dark, 1);
  // Only quality 7 has flames: twelve, 30 degrees apart, in alternating colors.
  const flames = Array.from({ length: quality === 7 ? 12 : 0 }, (_, i) =>
    group(`rotate(${i * 30} 44 44)`, path('M37 9 Q42 7 43 0 Q50 5 51 9 Z', { fill: i % 2 ? '#ffd977' : '#f08a4a' })),
  );
  // The flames come before the ball, whose edge at 7 hides their feet at 9. The circles then
  // shrink, and what stays visible of the second one is the ring: 4.5 wide and golden above
  // quality 4, otherwise 2.5 wide in a lighter tone of the quarter. The star field of 100 shrinks
  // to 44 and starts at 22, which centers it in the ball.
  return [
    depth.def,
    ...flames,
    circle(44, 44, 37, { fill: INK }),
    circle(44, 44, 34.5, { fill: quality > 4 ? GOLD : lighter(middle, 0.45) }),
    circle(44, 44, quality > 4 ? 30 : 32, { fill: depth.paint }),
    group('translate(22 22) scale(0.44)', mansion({ stars }, light, 5)),
    path('M20 36 A26 26 0 0 1 50 16 Q34 22 27 40 Q22 42 20 36 Z', { fill: '#fff', opacity: 0.45 }),
    circle(61, 62, 3, { fill: '#fff', opacity: 0.5 }),
  ].join('');
}

const icon = (kind: OrbKind): Picture => picture(kind.picture, SMALL, SMALL, [orb(kind)]);

/**
 * The transforms apply from right to left: the center of the orb moves to the origin, is enlarged
 * there and then goes to the middle of the halo. Flame tips end about 64 units from the center,
 * inside the halo of 78.
 */
function large(kind: OrbKind): Picture {
  const halo = glow(kind.quarter.color[0], kind.quarter.color[1]);
  const half = LARGE / 2;
  return picture(`${kind.picture}_L`, LARGE, LARGE, [
    halo.def,
    circle(half, half, half - 2, { fill: halo.paint, opacity: 0.7 }),
    group(`translate(${half} ${half}) scale(1.45) translate(-44 -44)`, orb(kind)),
  ]);
}

/** The symbol of what an orb strengthens. Awakened ones have a wreath. */
const position = (i: number, isAwake: boolean): Picture =>
  picture(`orb_position_${i + 1}${isAwake ? '_awake' : ''}`, 40, 40, [
    circle(20, 20, 18, { fill: isAwake ? GOLD : '#fffaf0' }),
    circle(20, 20, 15, { fill: ['#c5523f', '#3e8e7e', '#4c7fa8'][i] }),
    brushed('攻命御'[i], 20, 28, 22, { fill: '#fffaf0' }),
  ]);

/** The night sky. Without the four quarters if other objects need the space. */
function sky(name: string, part?: { from: number; height: number }): Picture {
  // The near sky is a cutout of the same drawing, from 150 to 550 of its 640 units.
  const { from, height } = part ?? { from: 0, height: 640 };
  const night = fade('#14263f', '#24456a', '#3c6a80');
  // The fixed seed yields the same stars on every run, and both skies begin with it, so they share
  // one pattern. Each call moves the seed on, so adding or reordering calls rearranges all stars
  // that follow.
  let seed = 7;
  // Returns a whole number from 0 to most - 1. The first call gives 7 * 16807 = 117649, and modulo
  // 688 this puts the first star at x = 1.
  const any = (most: number): number => {
    seed = (seed * 16807) % 2147483647;
    return seed % most;
  };
  // Shows the fifth mansion of each quarter in a corner of the sky. The offsets follow the order
  // of the quarters: lower left, upper right, lower right, upper left.
  const signs = quarters.map(({ mansions }, i) =>
    group(
      `translate(${[24, 560, 566, 20][i]} ${[520, 16, 516, 14][i]}) scale(1.05)`,
      mansion(mansions[4], '#cfe6f5', 2),
    ),
  );
  // The centers of the stars keep out of the band between 300 and 340. The strip in the last
  // argument, 312 to 328, lies within it and has to move up by the same amount as the cutout, to
  // 162 in the near sky.
  return picture(
    name,
    688,
    height,
    [
      night.def,
      group(
        `translate(0 ${-from})`,
        box(0, 0, 688, 640, 0, { fill: night.paint }),
        ...Array.from({ length: 110 }, () =>
          // On tall screens, the middle part without stars stretches.
          circle(any(688), any(2) ? any(300) : 340 + any(300), 0.8 + any(18) / 10, {
            fill: '#fff',
            opacity: 0.2 + any(60) / 100,
          }),
        ),
        ...(part ? [] : signs),
      ),
    ],
    [8, 312 - from, 672, 16],
  );
}

/** The disc with the orb slots. It rotates with the sky. */
function disc(): Picture {
  const light = glow('#ffe9ae', '#ffe9ae');
  // half is the center and must stay half of size.
  const [size, half] = [440, 220];
  const ring = (r: number, width: number, opacity: number) =>
    circle(half, half, r, { fill: 'none', stroke: GOLD, strokeWidth: width, opacity });
  return picture('orb_disc', size, size, [
    light.def,
    circle(half, half, 190, { fill: light.paint, opacity: 0.7 }),
    ring(214, 3, 0.55),
    ring(204, 1.5, 0.5),
    ring(122, 2, 0.45),
    ...Array.from({ length: 28 }, (_, i) => {
      // Every seventh of the 28 marks is a diamond, which puts one at each quarter turn.
      const isQuarter = i % 7 === 0;
      const mark = isQuarter
        ? path(`M${half} 20 L${half + 7} 34 L${half} 48 L${half - 7} 34 Z`, { fill: GOLD, opacity: 0.8 })
        : stroke(`M${half} 16 V30`, GOLD, 3, { opacity: 0.5 });
      // All marks are drawn at the top of the disc and then turned into place.
      return group(`rotate(${(i * 360) / 28} ${half} ${half})`, mark);
    }),
  ]);
}

/** An empty slot. */
const place = picture('orb_place', 96, 96, [
  circle(48, 48, 44, { fill: '#14263f', opacity: 0.6 }),
  circle(48, 48, 44, { fill: 'none', stroke: GOLD, strokeWidth: 3, strokeDasharray: '10 7' }),
]);

/** The levels of summoning, with increasing light. */
const step = (i: number): Picture => {
  // One color for each of the five steps, so i runs from 0 to 4.
  const colors = ['#8fd3c2', '#8db7ee', '#b394e6', '#f0b95c', '#ee7458'];
  const face = fade(lighter(colors[i], 0.45), colors[i], darker(colors[i], 0.3));
  // The number of rays grows with the step: 4, 6, 8, 10 and 12. Their feet at 14 vanish behind the
  // rim of the disc drawn after them.
  const rays = Array.from({ length: 4 + i * 2 }, (_, at) =>
    group(
      `rotate(${(at * 360) / (4 + i * 2)} 44 44)`,
      path('M39 14 L44 2 L49 14 Z', { fill: lighter(colors[i], 0.3) }),
    ),
  );
  // The number in the name is two ahead of the index, so the first step is 2 and the last one 6.
  return picture(`sw_zh_bm_dian${i + 2}`, SMALL, SMALL, [
    face.def,
    ...rays,
    circle(44, 44, 30, { fill: face.paint, stroke: '#fffaf0', strokeWidth: 4 }),
    brushed('一二三四五'[i], 44, 57, 36, { fill: '#fffaf0' }),
  ]);
};

/** The line between two steps. */
const stepLine = picture('orb_step_line', 34, 6, [
  stroke('M3 3 H31', GOLD, 3, { strokeDasharray: '1 9', strokeLinecap: 'round', opacity: 0.9 }),
]);

/**
 * Takes its colors from the quarter at index type - 1, so the quarters must stay sorted by type
 * without gaps. The word is painted twice, and the dark copy, moved by 2, serves as its shadow.
 */
const skill = ({ type, word }: (typeof beasts)[number]): Picture => {
  const [light, middle, dark] = quarters[type - 1].color;
  const air = fade(light, middle, dark);
  return picture(`skill_orb_${type}`, SMALL, SMALL, [
    air.def,
    box(3, 3, 82, 82, 20, { fill: air.paint, stroke: INK, strokeWidth: 3 }),
    brushed(word, 46, 65, 54, { fill: INK, opacity: 0.5 }),
    brushed(word, 44, 63, 54, { fill: '#fffaf0' }),
  ]);
};

/**
 * Item pictures with shapes of their own, not derived from the orb data. Of the seven grains in
 * the first one, four lie on the heap and three float above it.
 */
const things: Picture[] = [
  picture('item_orb_dust', SMALL, SMALL, [
    form('M8 66 Q24 40 44 38 Q64 40 80 66 Q62 80 44 80 Q26 80 8 66 Z', '#e3d3f2', 'M44 38 Q66 40 82 66 L60 82 H44 Z'),
    ...(
      [
        [26, 60, 6, '#4fae86'],
        [44, 50, 7, '#e2653c'],
        [60, 62, 6, '#4c82bd'],
        [42, 68, 5, '#dcb65c'],
        [34, 26, 4, '#fff2b0'],
        [58, 20, 5, '#fff2b0'],
        [48, 10, 3, '#fff2b0'],
      ] as const
    ).map(([x, y, r, fill]) => circle(x, y, r, { fill, stroke: INK, strokeWidth: 2 })),
  ]),
  picture('item_orb_lamp', SMALL, SMALL, [
    cord('M44 2 V14', '#c5523f', 4),
    form('M28 14 H60 L66 24 H22 Z', GOLD, 'M44 14 H62 L68 26 H44 Z'),
    filled('M22 24 H66 C74 38 74 54 64 68 H24 C14 54 14 38 22 24 Z', '#2d5482', shade('M54 22 H80 V70 H54 Z', 0.2)),
    circle(44, 46, 18, { fill: '#ffe9a0', opacity: 0.9 }),
    path('M44 30 Q47 43 60 46 Q47 49 44 62 Q41 49 28 46 Q41 43 44 30 Z', {
      fill: '#fff',
      stroke: '#d99a2b',
      strokeWidth: 2,
    }),
    form('M24 68 H64 L58 77 H30 Z', GOLD, 'M44 68 H66 L60 79 H44 Z'),
    cord('M44 78 V86', '#c5523f', 4),
  ]),
  picture('item_orb_dew', SMALL, SMALL, [
    filled(
      'M44 6 C58 28 70 42 70 56 A26 26 0 0 1 18 56 C18 42 30 28 44 6 Z',
      '#9fd4ee',
      shade('M50 10 H80 V84 H52 Z', 0.14),
    ),
    path('M52 40 A17 17 0 1 0 58 66 A14 14 0 1 1 52 40 Z', { fill: '#fff8d6' }),
    glint('M27 56 C27 48 30 43 34 37', 5),
  ]),
  picture('item_orb_core', SMALL, SMALL, [
    form('M44 4 L68 26 L62 70 L44 84 L26 70 L20 26 Z', '#f08a6a', 'M44 4 L70 26 L62 72 L44 86 Z'),
    path('M44 4 L52 30 L44 84 L36 30 Z', { fill: '#ffd9a8', opacity: 0.8 }),
    shine('M20 26 L36 30 L44 4 Z', 0.45),
    circle(44, 42, 7, { fill: '#fffbe6' }),
  ]),
];

/** Pictures of orbs, and those of the related windows. */
export const orbArt: Picture[] = [
  ...kinds.map(icon),
  ...[0, 1, 2].flatMap((i) => [position(i, false), position(i, true)]),
  ...beasts.map(skill),
  ...things,
];

/** Large pictures that only the orb windows use. */
export const orbPages: Picture[] = [
  ...kinds.map(large),
  sky('orb_sky'),
  sky('orb_sky_near', { from: 150, height: 400 }),
  place,
  disc(),
  ...[0, 1, 2, 3, 4].map(step),
  stepLine,
];
