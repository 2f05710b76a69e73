/*
 * Draws the art for the funds: a potted tree at four stages of growth, one banner for each kind of
 * fund, and the stars of the weekly fund. Small helpers for coins, leaves, crowns and trunks
 * return SVG strings that the trees combine. Banners are made differently, by adding layers to a
 * cropped landscape. The results are exported in two groups.
 */
import { box, circle, glow, group, type Picture, path, picture, veil } from '../art/draw';
import { form, GOLD, oval, pen, WOOD } from '../art/forms';
import { itemDrawing } from '../art/items';
import { view } from '../art/posters';

/** A coin on the tree. */
const coin = (x: number, y: number, r = 15): string =>
  group(
    `translate(${x} ${y})`,
    circle(0, 0, r, { fill: GOLD, stroke: '#8a5a1a', strokeWidth: 2.6 }),
    box(-r * 0.33, -r * 0.33, r * 0.66, r * 0.66, 1, { fill: '#fdf3dc', stroke: '#8a5a1a', strokeWidth: 2 }),
  );
/**
 * The leaf starts at its own origin, so x and y are the point where it is attached and the turn
 * swings it around that point. Angles near 0 point right, those near 190 point left.
 */
const leaf = (x: number, y: number, turn: number, size = 1): string =>
  group(
    `translate(${x} ${y}) rotate(${turn}) scale(${size})`,
    form('M0 0 C10 -22 38 -26 50 -8 C38 10 14 12 0 0 Z', '#68ab6d'),
  );
/**
 * All control points are multiples of r around the centre, so one number scales the whole crown.
 */
const crown = (x: number, y: number, r: number): string =>
  form(
    `M${x - r} ${y} C${x - r * 1.1} ${y - r} ${x - r * 0.3} ${y - r * 1.3} ${x} ${y - r} C${x + r * 0.5} ${y - r * 1.3} ${x + r * 1.2} ${y - r * 0.7} ${x + r} ${y} C${x + r * 0.8} ${y + r * 0.8} ${x - r * 0.8} ${y + r * 0.8} ${x - r} ${y} Z`,
    '#68ab6d',
    `M${x} ${y + r} H${x + r * 1.3} V${y - r} H${x + r * 0.4} Z`,
  );
/**
 * Added after each tree, so that the rim, which begins at y 142, covers the foot of the trunk at y
 * 144.
 */
const pot = [
  oval(100, 190, 58, 8, { fill: '#2a1c3a', opacity: 0.2 }),
  form('M60 152 H140 L130 190 H70 Z', '#c9694c', 'M112 150 H142 V192 H104 Z'),
  form('M54 142 H146 V156 H54 Z', '#de8262', 'M110 140 H148 V158 H110 Z'),
];
/**
 * The width is half the width at the foot, and the top narrows to 0.4 of it. With a width of 13,
 * the foot runs from x 87 to 113 and the top from 94.8 to 105.2.
 */
const trunk = (top: number, width: number): string =>
  form(
    `M${100 - width} 144 C${98 - width} 120 ${100 - width * 0.6} ${top + 20} ${100 - width * 0.4} ${top} H${100 + width * 0.4} C${100 + width * 0.6} ${top + 20} ${102 + width} 120 ${100 + width} 144 Z`,
    WOOD,
  );

/** The tree of a fund at its growth stages. */
const trees = [
  [pen('M100 144 C98 128 102 118 100 106', '#4f8a55', 6), leaf(100, 110, -12, 0.8), leaf(100, 114, 192, 0.7)],
  [trunk(92, 6), leaf(100, 118, -20), leaf(100, 112, 200, 0.9), crown(100, 78, 32), coin(92, 74, 12)],
  [
    trunk(86, 10),
    crown(68, 82, 30),
    crown(134, 84, 28),
    crown(100, 58, 38),
    coin(70, 82, 13),
    coin(106, 56, 14),
    coin(134, 86, 12),
  ],
  [
    trunk(88, 13),
    crown(54, 88, 34),
    crown(148, 90, 33),
    crown(100, 66, 44),
    ...[
      [48, 82],
      [72, 104],
      [82, 58],
      [112, 42],
      [122, 74],
      [152, 80],
      [138, 106],
    ].map(([x, y]) => coin(x, y, 14)),
  ],
].map((tree, i) => picture(`fund_tree_${i}`, 200, 200, [...tree, ...pot]));

/** Kind of fund → landscape, its position, colour overlay and main item. */
const grounds: [scene: string, y: number, color: string, thing: string][] = [
  ['scene_palace', 720, '#7a4a1e', 'exp'],
  ['scene_desert', 760, '#8c3427', 'flag'],
  ['scene_hall', 700, '#2f5677', 'chest_gold'],
  ['scene_forest', 760, '#286257', 'herb'],
  ['scene_forest', 640, '#5b7a2a', 'scroll'],
  ['scene_snow', 760, '#5a3f86', 'drum'],
];
/**
 * The picture number i + 1 must equal the kind of fund, because tables.ts forms the banner name
 * from the kind. The order of grounds is therefore fixed.
 */
const banners = grounds.map(([scene, y, color, thing], i): Picture => {
  // Cuts a 656 by 168 window out of the landscape, starting at x 120 and the given y.
  const land = view(`fund_banner_${i + 1}`, scene, 120, y, 656, [656, 168]);
  const tint = veil(color, 0.35, 0.8);
  const light = glow('#fff6d2', '#ffe9a8');
  // These layers use the coordinates of the landscape, not of the cut. For y 720, the glow is
  // centred at y 804 and the item's group starts at y 760.
  const inside = [
    tint.def,
    light.def,
    box(120, y, 656, 168, 0, { fill: tint.paint }),
    circle(508, y + 84, 74, { fill: light.paint, opacity: 0.7 }),
    group(`translate(464 ${y + 40})`, itemDrawing(thing)),
  ].join('');
  // The layers go in just before the closing tag so that they lie above the landscape. A string
  // pattern replaces only the first match, so the landscape must not contain a nested svg element.
  return { ...land, svg: land.svg.replace('</svg>', `${inside}</svg>`) };
});

/** A star for one of the seven days of the weekly fund. */
const star = (name: string, fill: string, edge: string, light: string): Picture => {
  const shine = glow(light, light);
  const point = (i: number): string => {
    // Even points lie on the outer radius of 26, odd ones on the inner 11, in steps of 36 degrees
    // from the top. Point 0 is at (36, 10), point 1 at about (42.5, 27.1).
    const [r, angle] = [i % 2 ? 11 : 26, (i * Math.PI) / 5 - Math.PI / 2];
    return `${(36 + r * Math.cos(angle)).toFixed(1)} ${(36 + r * Math.sin(angle)).toFixed(1)}`;
  };
  return picture(name, 72, 72, [
    shine.def,
    circle(36, 36, 35, { fill: shine.paint }),
    path(`M${Array.from({ length: 10 }, (_, i) => point(i)).join(' L')} Z`, {
      fill,
      stroke: edge,
      strokeWidth: 4,
      strokeLinejoin: 'round',
    }),
  ]);
};

/** The trees are loaded together with their banners, the stars with the weekly fund. */
export const fundArt = {
  funds: [...trees, ...banners],
  weekFund: [
    star('szth_bm_jdt04', '#ffd768', '#a26f1d', '#fff2b8'),
    star('szth_bm_jdt03', '#d9cfba', '#a79a80', '#efe7d4'),
    star('szth_gm_bm_jdt03', '#4a5f9c', '#2b3a70', '#9fb4ee'),
  ],
};
