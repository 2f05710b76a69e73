/*
 * Draws the pictures of the four pack shops from shapes and the shared drawing helpers. Small
 * functions make the pieces that occur in several colours or sizes, such as roofs, bags, clouds
 * and slips, and the export at the end groups the finished pictures by shop. Within a picture,
 * later shapes cover earlier ones, so the order of the lists matters. A gradient has two parts:
 * its def goes into the picture that uses its paint.
 */
import { box, brushed, circle, fade, glow, group, type Picture, path, picture } from '../art/draw';
import { cord, form, GOLD, INK, oval, pen } from '../art/forms';
import { itemDrawing } from '../art/items';

// ---- the market with striped roofs and lanterns

/** A roof of striped cloth with a wavy edge. */
function roof(name: string, width: number, height: number, stripe: number): Picture {
  // The wanted stripe width is only a guide, because whole stripes have to fill the roof. For 584
  // and 36 this gives 16 stripes of 36.5. A width below half a stripe would give a count of 0 and
  // no usable step.
  const count = Math.round(width / stripe);
  const step = width / count;
  const cloth = Array.from({ length: count }, (_, i) => {
    // The edge is where the straight part ends. The half circle below it has a radius of step / 2,
    // which leaves 4 units free at the bottom: for a height of 52 the edge is at 29.75 and the
    // lowest point at 48.
    const [x, edge] = [i * step, height - step / 2 - 4];
    return path(`M${x} 8 H${x + step} V${edge} A${step / 2} ${step / 2} 0 0 1 ${x} ${edge} Z`, {
      fill: i % 2 ? '#fdf3dc' : '#d9604b',
      stroke: '#8c3427',
      strokeWidth: 1.5,
    });
  });
  // Only the part from 12 to 18 remains visible, as a shadow cast by the beam that is drawn over
  // it.
  const shadow = box(0, 8, width, 10, 0, { fill: '#2a1c3a', opacity: 0.15 });
  // The beam comes last because it hides the straight upper ends of the stripes, which start at 8.
  return picture(name, width, height, [
    ...cloth,
    shadow,
    box(0, 0, width, 12, 5, { fill: '#a9713f', stroke: INK, strokeWidth: 2 }),
  ]);
}
const lantern = picture('market_lantern', 88, 88, itemDrawing('lantern'));
const dusk = fade('#3d2f5c', '#8a4a4f', '#e0935a');
/**
 * A town at dusk. The windows are 40 apart and cycle through three heights, 108, 113 and 118, so
 * they don't look like a row; the last one starts at 542 and the lowest end at 127, inside the
 * picture. They follow the dark outline of the town, which would otherwise cover them.
 */
const market = picture('market_dusk', 584, 132, [
  dusk.def,
  box(0, 0, 584, 132, 16, { fill: dusk.paint }),
  circle(470, 46, 24, { fill: '#fff1c9', opacity: 0.9 }),
  path(
    'M0 132 V98 L40 84 L84 98 V90 L132 70 L182 92 V102 L240 88 L300 104 L352 84 L410 100 V92 L470 76 L530 94 L584 88 V132 Z',
    {
      fill: '#2b2340',
      opacity: 0.75,
    },
  ),
  ...Array.from({ length: 14 }, (_, i) =>
    box(22 + i * 40, 108 + (i % 3) * 5, 8, 9, 1, { fill: '#ffd98a', opacity: 0.9 }),
  ),
]);

// ---- bags of luck

const bag = (name: string, cloth: string, word: string): Picture =>
  picture(name, 104, 112, [
    oval(52, 104, 34, 6, { fill: '#2a1c3a', opacity: 0.2 }),
    form('M34 34 C8 52 4 100 28 104 H76 C100 100 96 52 70 34 Z', cloth, 'M62 30 H104 V108 H58 C76 88 78 56 62 30 Z'),
    form('M28 12 C36 20 42 10 52 16 C62 10 68 20 76 12 L70 34 H34 Z', cloth, 'M56 8 H80 V36 H56 Z'),
    cord('M30 35 H74', GOLD, 5),
    circle(52, 70, 21, { fill: GOLD, stroke: '#8a5a1a', strokeWidth: 2.5 }),
    brushed(word, 52, 80, 29, { fill: '#8c2f22' }),
  ]);

// ---- the lightning that doubles a pack

const BOLT = 'M30 2 L8 46 H24 L14 84 L50 34 H32 L46 2 Z';
/**
 * The transform scales first, then turns, then moves, so x and y are not affected by the size. The
 * turn is around the corner of the shape's own coordinates, not around its middle. At size 0.82
 * and (18, 8), the bolt spans about 25 to 59 across and 10 to 77 down, which centres it on the
 * badge of 88.
 */
const bolt = (size: number, x: number, y: number, turn = 0): string =>
  group(`translate(${x} ${y}) rotate(${turn}) scale(${size})`, form(BOLT, '#ffd95e', 'M34 2 H52 V40 L20 80 Z'));
const storm = fade('#2c2350', '#5b3f92', '#8f6cc4');
/**
 * The outline reaches left of its own origin, so x is not the left edge of the cloud. Its flat
 * bottom is at 40 * size below y.
 */
const cloud = (x: number, y: number, size: number, color: string): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    path('M0 40 C-20 40 -22 14 2 14 C6 -8 40 -10 48 8 C62 -4 90 4 88 20 C108 20 108 40 90 40 Z', { fill: color }),
  );
/**
 * The darker middle cloud is drawn after the two outer ones to stand in front of them. The
 * lightning begins at 66 and 74, close to the bottoms of the outer clouds at 68 and 72; move them
 * together.
 */
const thunder = picture('lucky_storm', 584, 212, [
  storm.def,
  box(0, 0, 584, 212, 16, { fill: storm.paint }),
  cloud(30, 8, 1.5, '#443374'),
  cloud(400, 4, 1.7, '#443374'),
  cloud(210, -12, 1.8, '#372a62'),
  pen('M96 66 L84 98 L98 98 L82 140 M506 74 L520 106 L506 106 L524 148', '#ffe9a0', 3, 0.5),
]);

// ---- slips for drawing lots

const slip = (name: string, color: string): Picture =>
  picture(
    name,
    64,
    200,
    [
      box(4, 5, 56, 192, 12, { fill: '#2a1c3a', opacity: 0.16 }),
      box(4, 2, 56, 192, 12, { fill: '#f3dfae', stroke: '#a9803f', strokeWidth: 3 }),
      path('M4 34 V14 Q4 2 16 2 H48 Q60 2 60 14 V34 Z', { fill: color, stroke: '#a9803f', strokeWidth: 3 }),
      circle(32, 17, 5, { fill: '#fdf3dc' }),
    ],
    [14, 40, 36, 140],
  );
const glass = fade('#dcecf4', '#8fb9cf');
const lights = glow('#fff6d2', '#ffe9a8');
/**
 * The slips fan out around the point (75, 150) inside the jar, and the jar is drawn afterwards to
 * hide their lower ends. Every second slip sits 12 lower, and the three tip colours repeat after
 * the third slip.
 */
const jar = picture('selection_jar', 150, 168, [
  lights.def,
  glass.def,
  circle(75, 80, 74, { fill: lights.paint }),
  ...[-22, -10, 3, 14, 25].map((turn, i) =>
    group(
      `translate(75 150) rotate(${turn})`,
      box(-8, -142 + (i % 2) * 12, 16, 100, 5, { fill: '#f3dfae', stroke: INK, strokeWidth: 2.5 }),
      box(-8, -142 + (i % 2) * 12, 16, 22, 5, {
        fill: ['#c5523f', '#4c7fa8', '#dba544'][i % 3],
        stroke: INK,
        strokeWidth: 2.5,
      }),
    ),
  ),
  form('M36 72 H114 L106 156 H44 Z', '#4c7fa8', 'M84 70 H118 V160 H80 Z'),
  form('M32 64 H118 V80 H32 Z', '#6d9cc0', 'M84 62 H120 V82 H84 Z'),
  brushed('签', 75, 132, 42, { fill: '#fff4d6' }),
]);

/** The pictures of the four pack shops, which are loaded separately. */
export const packShopArt = {
  market: [market, lantern, roof('market_roof', 584, 52, 36), roof('market_stall', 284, 36, 24)],
  welfareBags: [bag('welfare_bag', '#d9604b', '福'), bag('welfare_bag_free', '#3e8e7e', '福')],
  luckyStorm: [
    thunder,
    picture('lucky_bolt', 60, 88, bolt(1, 2, 1)),
    picture('item_luck', 88, 88, [
      circle(44, 44, 38, { fill: '#6b4ea6', stroke: '#35255f', strokeWidth: 3 }),
      bolt(0.82, 18, 8),
    ]),
  ],
  selection: [jar, slip('selection_slip', '#4c7fa8'), slip('selection_slip_free', '#3e8e7e')],
};
