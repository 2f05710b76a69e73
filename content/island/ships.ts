/*
 * Draws the camp's ship at three stages, the sea around it and a few small badges. A ship is a
 * list of SVG strings painted from back to front, with sails first and the hull over the lower
 * ends of the masts. The foam is added to every stage at the end, so it is not part of the lists.
 * The helpers share fixed coordinates, above all the deck at about y 214, so moving the hull means
 * moving cabins and lamps as well.
 */
import { box, circle, fade, glow, group, type Picture, path, picture, stroke } from '../art/draw';
import { cloud } from '../art/scenes/land';
import { INK, round, shade, shine, solid } from '../rigs/ink';

// ---- the ship of a camp. It gains masts, cabins and gold as it grows.

const sail = (x: number, foot: number, wide: number, high: number, color: string): string => {
  // SVG counts y downwards, so the top is the smaller number. With foot 178 and height 118 it lies
  // at 60.
  const top = foot - high;
  const left = x - wide / 2;
  const right = x + wide / 2;
  // Both side edges bend to the right, the right one by a control point 16 outside and the left
  // one by 10 inside, which makes the sail look filled by wind.
  const d = `M${left} ${top} Q${x} ${top - 10} ${right} ${top} Q${right + 16} ${top + high / 2} ${right - 4} ${foot} Q${x} ${foot + 8} ${left - 4} ${foot} Q${left + 10} ${top + high / 2} ${left} ${top} Z`;
  // Three battens at a quarter, half and three quarters of the height. They are handed to `solid`
  // together with the shine, not painted on their own.
  const battens = [0.25, 0.5, 0.75].map((part) => {
    const y = top + high * part;
    return stroke(`M${left + 6} ${y} Q${x} ${y - 4} ${right + 10} ${y}`, '#8a5a34', 4);
  });
  // The mast goes first so that the sail covers its middle. It runs from 22 above the sail to 40
  // below it; with foot 178 it ends at 218, under the deck line, where the hull painted later
  // hides the end. Ink 12 wide below brown 6 wide leaves an outline of 3 on each side.
  return (
    stroke(`M${x} ${foot + 40} V${top - 22}`, INK, 12) +
    stroke(`M${x} ${foot + 40} V${top - 22}`, '#9a6a3e', 6) +
    solid(
      d,
      color,
      shine(`M${left - 8} ${top - 12} H${x - wide * 0.1} V${foot + 10} H${left - 8} Z`, 0.3) + battens.join(''),
      4,
    )
  );
};
/**
 * The callers put a pennant 2 below the top of its mast, which is `foot - high - 20` of the sail.
 * For foot 174 and height 138 that gives 16, so a resized sail needs its pennant moved too.
 */
const pennant = (x: number, y: number, color: string): string =>
  solid(`M${x} ${y} L${x + 44} ${y + 9} L${x} ${y + 20} Z`, color, '', 3);

/**
 * The rail follows the upper edge of the hull and is stroked twice, 15 wide in ink and 8 in the
 * trim colour. It comes after the body so that it covers the seam.
 */
const hull = (wood: string, trim: string): string =>
  solid(
    'M24 206 Q40 214 64 214 H262 Q300 210 326 176 Q330 236 276 274 H92 Q40 262 24 206 Z',
    wood,
    shade('M20 240 H340 V290 H20 Z', 0.22) + stroke('M44 240 H306', 'rgba(40,25,20,0.35)', 4),
    4.6,
  ) +
  stroke('M26 208 Q44 216 64 216 H262 Q300 212 324 180', INK, 15) +
  stroke('M26 208 Q44 216 64 216 H262 Q300 212 324 180', trim, 8);
/**
 * Grows upwards from the deck. The two windows start 10 below the wall's top and end at y 204 for
 * any height, which is why `high` has to be more than 18. The roof reaches 16 beyond the wall on
 * both sides, so leave that room between a cabin and the next part.
 */
const cabin = (x: number, wide: number, high: number, roof: string): string =>
  solid(`M${x} ${212 - high} H${x + wide} V214 H${x} Z`, '#f3dfb4', '', 3.6) +
  [0.22, 0.62]
    .map((part) => box(x + wide * part, 222 - high, wide * 0.18, high - 18, 3, { fill: '#7a4a34' }))
    .join('') +
  solid(
    `M${x - 16} ${212 - high} Q${x + 8} ${206 - high} ${x + 12} ${188 - high} H${x + wide - 12} Q${x + wide - 8} ${206 - high} ${x + wide + 16} ${212 - high} Z`,
    roof,
    shine(`M${x - 16} ${188 - high} H${x + wide + 16} V${195 - high} H${x - 16} Z`, 0.4),
    3.6,
  );
/**
 * Built once, at a fixed place on the bow, and used by the last stage alone. It must follow the
 * hull in the list, because its lower end overlaps the bow.
 */
const head =
  solid(
    'M316 186 C322 150 318 132 336 118 C356 112 372 126 368 142 L348 146 C344 164 346 178 326 196 Z',
    '#f0bc48',
    shine('M318 180 C324 150 322 132 338 120 L344 124 C332 140 334 160 324 186 Z', 0.5),
    3.6,
  ) + circle(350, 130, 4, { fill: INK });
/**
 * The cord ends at 226, exactly where the lantern begins: its centre is at 236 and its half height
 * is 10.
 */
const lamp = (x: number): string =>
  stroke(`M${x} 214 V226`, INK, 3) + solid(round(x, 236, 8, 10), '#ff9d4a', shine(round(x - 2, 232, 4, 4), 0.7), 2.6);
/** Foam in front of the hull. */
const waves = path(
  'M8 282 Q36 256 72 268 Q102 250 134 266 Q168 252 200 266 Q234 250 264 266 Q298 252 326 266 Q356 262 376 282 Q330 296 192 296 Q54 296 8 282 Z',
  { fill: '#dff6f5' },
);

/**
 * One list per stage, in painting order. The position gives the number in the picture name, so the
 * first list becomes `fanchuan_1`; a stage inserted before others would rename the later ones.
 */
const parts = [
  [sail(170, 178, 118, 118, '#f6e7c4'), hull('#a8764a', '#d9b07a')],
  [
    sail(118, 168, 96, 104, '#f6e7c4'),
    sail(222, 174, 124, 138, '#f2c9a0'),
    pennant(222, 16, '#d8503c'),
    cabin(46, 64, 34, '#4f8f86'),
    hull('#9a5f3c', '#e0b060'),
    lamp(140) + lamp(220),
  ],
  [
    sail(104, 158, 92, 96, '#f9ebc8'),
    sail(258, 170, 86, 100, '#f9ebc8'),
    sail(182, 172, 132, 148, '#e5654e'),
    pennant(182, 4, '#f2c148') + pennant(104, 42, '#f2c148') + pennant(258, 50, '#f2c148'),
    cabin(40, 86, 46, '#3f8f9a'),
    hull('#84402f', '#f2c148'),
    head,
    [110, 160, 210, 260].map(lamp).join(''),
  ],
];

/**
 * The three gradients belong to the camp's sea. A picture that uses one of the `paint` values must
 * also contain the matching `def`, as that one does at its start.
 */
const sky = fade('#8fd0dc', '#d9f0e4', '#fbe9c6');
const water = fade('#5fb6c4', '#3b8fa6');
const sun = glow('#fff6d0', '#ffe9a8', 0);

/** The ship and the sea it lies in. */
export const ships: Picture[] = [
  ...parts.map((content, i) => picture(`fanchuan_${i + 1}`, 384, 300, [group('translate(0 0)', ...content), waves])),
  picture('wdbh_camp_sea', 632, 372, [
    sky.def,
    water.def,
    sun.def,
    '<clipPath id="camp">',
    box(0, 0, 632, 372, 18),
    '</clipPath><g clip-path="url(#camp)">',
    box(0, 0, 632, 372, 0, { fill: sky.paint }),
    circle(470, 130, 130, { fill: sun.paint }),
    path('M0 226 Q60 170 120 214 Q160 186 214 226 Z', { fill: '#7fb8a8', opacity: 0.7 }),
    path('M430 226 Q500 176 552 212 Q590 190 632 214 V226 Z', { fill: '#7fb8a8', opacity: 0.55 }),
    cloud(110, 96, 0.8, 0.8),
    cloud(560, 70, 0.6, 0.7),
    box(0, 224, 632, 150, 0, { fill: water.paint }),
    stroke(
      'M40 252 q16 -10 32 0 q16 10 32 0 M500 246 q16 -10 32 0 q16 10 32 0 M60 316 q16 -10 32 0 q16 10 32 0 M470 310 q16 -10 32 0 q16 10 32 0 M180 344 q16 -10 32 0 q16 10 32 0',
      '#ffffff',
      4,
      { opacity: 0.35 },
    ),
    '</g>',
    box(1.5, 1.5, 629, 369, 17, { fill: 'none', stroke: '#3d5a5e', strokeWidth: 3 }),
  ]),
  picture('wdbh_reward', 88, 88, [
    circle(44, 46, 42, { fill: '#14323a', opacity: 0.25 }),
    circle(44, 43, 41, { fill: '#fff3cf', stroke: '#c98a2c', strokeWidth: 4 }),
  ]),
  picture('wdbh_lost', 92, 64, [
    group(
      'rotate(-10 46 32)',
      box(6, 13, 80, 38, 8, { fill: 'none', stroke: '#c5523f', strokeWidth: 4 }),
      `<text x="46" y="42" font-size="28" font-family="Brush" text-anchor="middle" fill="#c5523f">已失守</text>`,
    ),
  ]),
];
