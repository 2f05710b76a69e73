/*
 * Draws the pictures of the gem system: stones, board cells, pouches, star sand and marks. One
 * function paints a square gem at a given size from three shades, and the stones, the cells and
 * the pouches all reuse it, so a change there shows in each of them. Pouches and sand are lists of
 * SVG parts that become pictures only in the final list.
 */
import { box, circle, fade, group, type Picture, path, picture } from '../art/draw';
import { kinds } from './kinds';

const CELL = 92;
const INK = '#2a2f3a';

/**
 * Taken from kinds, so the three shades, light, middle and dark, keep the same order as in the
 * data.
 */
type Color = (typeof kinds)[number]['color'];

/** A square gem with four bevelled edges and a flat top. */
function cut([light, middle, dark]: Color, size: number): string {
  const [rim, inner] = [0, size * 0.2];
  // The flat top lies between inner and far. For a cell of 92 that is 18.4 to 73.6, which leaves
  // equal bevels on all four sides.
  const far = size - inner;
  const face = fade(light, middle);
  const slope = (d: string, fill: string, opacity = 1) => path(d, { fill, opacity });
  // The full square in the middle shade comes first, because the bevels are translucent and tint
  // it. Light lies on the top and left, dark on the right and bottom, as if lit from the upper
  // left. The gem reaches the edges of its square without an outline, so cells side by side leave
  // no gap.
  return [
    face.def,
    box(rim, rim, size, size, 0, { fill: middle }),
    slope(`M0 0 H${size} L${far} ${inner} H${inner} Z`, light, 0.85),
    slope(`M0 0 L${inner} ${inner} V${far} L0 ${size} Z`, light, 0.4),
    slope(`M${size} 0 V${size} L${far} ${far} V${inner} Z`, dark, 0.35),
    slope(`M0 ${size} H${size} L${far} ${far} H${inner} Z`, dark, 0.6),
    box(inner, inner, far - inner, far - inner, size * 0.05, { fill: face.paint }),
    slope(`M${inner} ${far} L${far} ${inner} V${size * 0.42} L${size * 0.42} ${far} Z`, '#ffffff', 0.28),
    circle(size * 0.34, size * 0.34, size * 0.05, { fill: '#fff', opacity: 0.9 }),
  ].join('');
}

/** A gem without a shape, for places where its shape is not known yet. */
const stone = (type: number, color: Color): Picture =>
  picture(`gem_${type}`, 88, 88, [
    `<clipPath id="gem0">${path('M24 10 H64 L80 32 V56 L64 78 H24 L8 56 V32 Z')}</clipPath>`,
    `<g clip-path="url(#gem0)">${group('translate(4 4)', cut(color, 80))}</g>`,
    path('M24 10 H64 L80 32 V56 L64 78 H24 L8 56 V32 Z', {
      fill: 'none',
      stroke: INK,
      strokeWidth: 3.5,
      strokeLinejoin: 'round',
    }),
  ]);

/** A pouch with a cord, and a stone on it. */
function pouch(cloth: [string, string], color: Color): string[] {
  // The gradient's def must stay in the returned list, since the bag and its neck are filled with
  // its paint.
  const silk = fade(...cloth);
  const line = { stroke: INK, strokeWidth: 3.2, strokeLinejoin: 'round' };
  return [
    silk.def,
    path('M26 26 C6 44 4 82 44 82 C84 82 82 44 62 26 Z', { fill: silk.paint, ...line }),
    path('M24 8 C32 14 38 6 44 12 C50 6 56 14 64 8 L60 26 H28 Z', { fill: silk.paint, ...line }),
    path('M24 26 Q44 34 64 26', { fill: 'none', stroke: '#ecb94e', strokeWidth: 6, strokeLinecap: 'round' }),
    group('translate(30 42) scale(0.32)', cut(color, 88)),
    box(30, 42, 28.2, 28.2, 0, { fill: 'none', ...line }),
  ];
}
/**
 * The index counts from 0, so this is the stone of type 3.
 */
export const richPouch = pouch(['#d9b8ee', '#7a56a3'], kinds[2].color);

/** A heap of sand with small shining stars. */
function sand(): string[] {
  const grains = fade('#fff3b8', '#e0a83a');
  const bowl = fade('#8fc7b6', '#2f7466');
  const line = { stroke: INK, strokeWidth: 3.2, strokeLinejoin: 'round' };
  // Drawn around 0, 0, so the size shrinks the star and its outline but leaves its place alone.
  const star = (x: number, y: number, size: number) =>
    group(
      `translate(${x} ${y}) scale(${size})`,
      path('M0 -10 Q2 -2 10 0 Q2 2 0 10 Q-2 2 -10 0 Q-2 -2 0 -10 Z', {
        fill: '#fffdf0',
        stroke: '#a9741f',
        strokeWidth: 1.4,
      }),
    );
  // The bowl follows the heap and covers its flat base. The stars come last: three lie on the sand
  // and two float above it.
  return [
    grains.def,
    bowl.def,
    path('M12 48 Q26 18 44 16 Q62 18 76 48 Z', { fill: grains.paint, ...line }),
    path('M6 46 H82 Q80 78 56 80 H32 Q8 78 6 46 Z', { fill: bowl.paint, ...line }),
    path('M14 54 H74', { stroke: '#fff', strokeWidth: 4, strokeLinecap: 'round', opacity: 0.4 }),
    star(44, 32, 1),
    star(28, 42, 0.6),
    star(62, 40, 0.7),
    star(70, 14, 0.9),
    star(18, 18, 0.7),
  ];
}
export const starSand = sand();

/** An empty cell of the board. */
const hole = picture('gem_hole', CELL, CELL, [
  box(2, 2, 88, 88, 10, { fill: '#d8c9a4' }),
  path('M6 14 Q6 6 14 6 H78 Q86 6 86 14 V18 Q86 12 78 12 H14 Q8 12 6 22 Z', { fill: '#8f7c55', opacity: 0.35 }),
  path('M46 34 L58 46 L46 58 L34 46 Z', { fill: '#c4b186' }),
]);

/** A mark above a cell, tinted by the game. */
const mark = picture('gem_mark', CELL, CELL, [
  box(3, 3, 86, 86, 9, { fill: '#fff', opacity: 0.6 }),
  box(5, 5, 82, 82, 8, { fill: 'none', stroke: '#fff', strokeWidth: 5 }),
]);

/** The mark on gems in the bag that are placed on the board. */
const placed = picture('gem_mark_placed', 34, 34, [
  circle(17, 17, 15, { fill: '#3e8e7e', stroke: '#fff', strokeWidth: 2.5 }),
  path('M10 17 L15 23 L25 11', {
    fill: 'none',
    stroke: '#fff',
    strokeWidth: 4,
    strokeLinecap: 'round',
    strokeLinejoin: 'round',
  }),
]);

/**
 * Each kind gives two pictures, a stone and a board cell, named by type. Levels do not appear in
 * the names, so gems of a kind share their pictures at all levels.
 */
export const gemArt: Picture[] = [
  ...kinds.flatMap(({ type, color }) => [
    stone(type, color),
    picture(`gem_cell_${type}`, CELL, CELL, cut(color, CELL)),
  ]),
  picture('item_bag_gems', 88, 88, pouch(['#8fc7b6', '#3e8e7e'], kinds[0].color)),
  picture('item_bag_gems_rich', 88, 88, richPouch),
  picture('item_star_sand', 88, 88, starSand),
  hole,
  mark,
  placed,
];
