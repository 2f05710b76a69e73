/*
 * Builds the New Year pictures as SVG markup: a tall street scene, a tall stage, a card
 * background, a title and a rope. The scenes are functions that draw when called, while the title
 * and the rope are drawn once on load. Within a picture the gradient definitions come first and
 * the shapes follow from back to front, so the order of a list decides what covers what. The
 * street and the card share the helpers for rockets and houses, which return markup and not whole
 * pictures. Positions come from index arithmetic instead of random numbers.
 */
import { box, brushed, circle, fade, glow, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { lamp, roof } from '../art/scenes/houses';
import { darker } from '../rigs/ink';

/** Tall screens show more of the sky. */
const [WIDE, HIGH] = [704, 1500];
/**
 * The same gold serves the paper scraps, the clouds and board edge of the stage, the border of the
 * title and the dashes on the rope.
 */
const GOLD = '#f2c765';

/** Fixed positions, so that the picture is the same in every build. */
const scatter = (count: number, place: (i: number, a: number, b: number) => string): string =>
  Array.from({ length: count }, (_, i) => place(i, (i * 61.8) % 100, (i * i * 7.31 + 11) % 100)).join('');

/** An exploded rocket: bent rays with sparks at their ends. */
export const burst = (x: number, y: number, r: number, color: string, rays = 18): string => {
  // The definition travels inside the returned markup, so a caller can drop a burst into a list
  // without adding anything to its own definitions.
  const light = glow(color, color);
  return [
    light.def,
    circle(x, y, r * 1.1, { fill: light.paint, opacity: 0.3 }),
    ...Array.from({ length: rays }, (_, i) => {
      // The rays share the full circle evenly: 18 rays stand 20 degrees apart, and the first
      // points to the right.
      const angle = (i / rays) * 2 * Math.PI;
      // Odd rays reach 72% of the radius. An even number of rays keeps long and short ones
      // alternating all the way round; with an odd number the last and the first would both be
      // long.
      const far = i % 2 ? 0.72 : 1;
      // Gives the point at a share of the ray's length. The droop of 14 grows with the square of
      // the share and does not depend on r, so small bursts sag more for their size. For x 96, y
      // 480, r 90 and the first ray, the shares 0.3, 0.7 and 1 give (123, 481), (159, 487) and
      // (186, 494).
      const at = (share: number): [number, number] => [
        Math.round(x + Math.cos(angle) * r * far * share),
        Math.round(y + Math.sin(angle) * r * far * share + 14 * share * share),
      ];
      // The ray starts at 0.3, which leaves the middle open to the glow. The point at 0.7 is the
      // control point of the curve: the ray bends towards it without passing through it.
      const [[x1, y1], [x2, y2], [x3, y3]] = [at(0.3), at(0.7), at(1)];
      return (
        stroke(`M${x1} ${y1} Q${x2} ${y2} ${x3} ${y3}`, color, 3, { opacity: 0.75 }) +
        circle(x3, y3, 3.4, { fill: '#fff8e0' })
      );
    }),
  ].join('');
};

/** A house in the snow, with light in its windows and red paper at its door. Its foot is at 0. */
const house = (x: number, y: number, size: number, wall: string, wide = 120): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    box(-wide, -130, 2 * wide, 132, 0, { fill: wall }),
    box(-wide, -130, 2 * wide, 22, 0, { fill: '#1c1430', opacity: 0.25 }),
    ...[-0.64, 0.64].map(
      (at) =>
        box(at * wide - 26, -92, 52, 50, 4, { fill: '#ffcf78' }) +
        stroke(`M${at * wide} -92 V-42 M${at * wide - 26} -67 H${at * wide + 26}`, darker(wall, 0.35), 5),
    ),
    box(-24, -96, 48, 98, 3, { fill: darker(wall, 0.4) }),
    ...[-34, 34].map((at) => box(at - 7, -92, 14, 74, 2, { fill: '#d8432f' })),
    roof(-128, wide * 1.34, 62, '#eef3fa'),
    lamp(-wide * 0.36, -88, 0.5, 1),
    lamp(wide * 0.36, -88, 0.5, 1),
  );

/** The main street on New Year's Eve. */
export function town(): Picture {
  // Each gradient has a definition and a paint that refers to it. The definition has to be in the
  // list of the picture too, or the paint points at nothing.
  const sky = fade('#161a3d', '#2b2558', '#573468', '#a4506a', '#eb9a6c');
  const snow = fade('#f6e6e4', '#cfc6de', '#8f8dbb');
  const warm = glow('#ffd58a', '#ff9a5a');
  // Stars stay above y 740 and paper scraps between 1110 and 1490, because scatter gives shares
  // below 100. Star 1 has the shares 61.8 and 18.31 and so lands near (433, 135). The snow follows
  // the houses to hide the feet of the two front ones: it begins near 1091 at x 52, where the foot
  // is at 1100. The paths contain 704 and 1500 as plain numbers, so a change of WIDE or HIGH must
  // be repeated there.
  return picture('new_year_town', WIDE, HIGH, [
    sky.def,
    snow.def,
    warm.def,
    box(0, 0, WIDE, HIGH, 0, { fill: sky.paint }),
    scatter(70, (i, a, b) =>
      circle(a * 7, b * 7.4, i % 5 ? 1.7 : 3, { fill: '#fff0d8', opacity: 0.35 + (i % 4) * 0.15 }),
    ),
    burst(96, 480, 90, '#ffd071'),
    burst(610, 470, 104, '#ff8c86'),
    burst(352, 210, 100, '#9fe0e6', 16),
    burst(160, 250, 66, '#f6b0e0', 14),
    burst(560, 200, 56, '#ffe08a', 12),
    burst(352, 640, 60, '#9fe0e6', 14),
    // From back to front: hills, distant roofs and the roofs at the street.
    path('M0 960 Q120 820 260 900 T520 860 T704 930 V1100 H0 Z', { fill: '#4a3668' }),
    circle(352, 1040, 360, { fill: warm.paint, opacity: 0.5 }),
    house(210, 1050, 0.7, '#7d4456'),
    house(508, 1046, 0.74, '#74405a'),
    house(352, 1052, 0.6, '#8a4a52', 100),
    house(52, 1100, 1.12, '#9a4a4a'),
    house(664, 1100, 1.16, '#934650'),
    path('M0 1096 Q352 1058 704 1096 V1500 H0 Z', { fill: snow.paint }),
    path('M300 1074 Q352 1068 404 1074 L560 1500 H144 Z', { fill: '#fff4ea', opacity: 0.5 }),
    ...[
      [90, 1190, 120],
      [560, 1230, 170],
      [250, 1340, 200],
    ].map(([x, y, w]) => stroke(`M${x} ${y} q${w / 2} -14 ${w} 0`, '#ffffff', 6, { opacity: 0.45 })),
    // Red paper scraps of firecrackers.
    scatter(60, (i, a, b) =>
      box(a * 7, 1110 + b * 3.8, 9, 5, 1, {
        fill: i % 3 ? '#d8432f' : GOLD,
        opacity: 0.85,
        transform: `rotate(${i * 47} ${Math.round(a * 7)} ${Math.round(1110 + b * 3.8)})`,
      }),
    ),
  ]);
}

/** The stage of the drum: red curtains, boards, and lanterns along the top. */
export function stage(): Picture {
  const wall = fade('#5a1722', '#8e2a2c', '#b9483a');
  const boards = fade('#b87445', '#7d4630');
  const light = glow('#ffe2a0', '#ffb35a');
  // One dark fold of the curtain, 24 wide at the top and 26 at the bottom. It ends at 1180,
  // exactly where the boards begin.
  const fold = (x: number): string =>
    path(`M${x} 0 q14 700 -6 1180 h26 q16 -480 4 -1180 Z`, { fill: '#3a0d18', opacity: 0.28 });
  // The scale applies to the line as well as to the shape: at size 1.2 the stroke of 5 becomes 6
  // wide.
  const cloud = (x: number, y: number, size: number): string =>
    group(
      `translate(${x} ${y}) scale(${size})`,
      stroke(
        'M0 30 H110 M10 30 C-14 30 -14 4 10 4 C14 -22 52 -22 56 2 C82 -6 92 30 64 30 M24 18 C24 6 42 6 42 18',
        GOLD,
        5,
        {
          opacity: 0.3,
        },
      ),
    );
  // The boards start at 1180 and are 320 high, which adds up to HIGH. Moving the floor means
  // changing the folds, both boxes and the four board lines together.
  return picture('new_year_stage', WIDE, HIGH, [
    wall.def,
    boards.def,
    light.def,
    box(0, 0, WIDE, HIGH, 0, { fill: wall.paint }),
    ...Array.from({ length: 12 }, (_, i) => fold(24 + i * 60)),
    circle(352, 800, 430, { fill: light.paint, opacity: 0.55 }),
    cloud(40, 330, 1.2),
    cloud(520, 300, 1.2),
    cloud(60, 1010, 1.1),
    cloud(520, 1030, 1.1),
    box(0, 1180, WIDE, 320, 0, { fill: boards.paint }),
    box(0, 1180, WIDE, 12, 0, { fill: GOLD, opacity: 0.8 }),
    ...[1236, 1300, 1376, 1460].map((y) => stroke(`M0 ${y} H704`, '#4a2418', 4, { opacity: 0.3 })),
  ]);
}

/** The title of the fair. */
export const title = picture('new_year_title', 440, 120, [
  path('M20 38 H420 L398 66 L420 94 H20 L42 66 Z', { fill: '#b5322b' }),
  path('M30 44 H406 L389 66 L406 88 H30 L51 66 Z', { fill: 'none', stroke: GOLD, strokeWidth: 2.5 }),
  brushed('新春庙会', 220, 94, 84, { fill: '#5c141a', stroke: '#5c141a', strokeWidth: 14, strokeLinejoin: 'round' }),
  brushed('新春庙会', 220, 92, 84, { fill: '#ffeec0' }),
]);

/** A rope with three lanterns. */
export const rope = picture('new_year_rope', 688, 60, [
  stroke('M-10 4 Q344 74 698 4', '#8c3427', 7),
  stroke('M-10 4 Q344 74 698 4', GOLD, 3, { strokeDasharray: '10 12' }),
]);

/** The background of a card: the family's table on New Year's Eve. */
export function card(): Picture {
  const night = fade('#241c48', '#6a3562', '#d96f52');
  const light = glow('#ffe6ac', '#ffab5e');
  // As in the street, the snow comes after the houses and covers their feet: at x 120 it begins
  // near 317, while the house there stands at 330. The lamps and the lettering come later, so the
  // snow cannot hide them.
  return picture('new_year_card', 560, 400, [
    night.def,
    light.def,
    box(0, 0, 560, 400, 0, { fill: night.paint }),
    burst(110, 100, 64, '#ffd071', 14),
    burst(450, 84, 76, '#ff9a8c', 16),
    burst(300, 60, 40, '#9fe0e6', 12),
    circle(280, 300, 240, { fill: light.paint, opacity: 0.5 }),
    house(120, 330, 0.86, '#8e4450'),
    house(446, 334, 0.92, '#96474c'),
    path('M0 326 Q280 298 560 326 V400 H0 Z', { fill: '#f6e9ea' }),
    lamp(34, 74, 0.9, 1),
    lamp(526, 78, 0.9, 1),
    oval(280, 366, 150, 18, { fill: '#b9a6c8', opacity: 0.5 }),
    brushed('守岁', 280, 384, 60, { fill: '#b5322b', opacity: 0.9 }),
  ]);
}
