/*
 * Draws the pictures of the hero roads as SVG: a map for each road, the abyss behind them, the
 * equipment, the chest and egg, and the number badges. The maps use the same islands and the same
 * `ISLAND` and `BRIDGE` sizes that `gridOf` works with, so what is painted stays close to where
 * the hero can walk. `art` sorts the pictures into named groups, with one group for each road's
 * map.
 */
import { EColorValue, GRID_SIZE } from '../../src/modes/heroRoad/grid';
import { box, circle, fade, oval, type Picture, path, picture, stroke } from '../art/draw';
import { cloud, dice } from '../art/scenes/land';
import { BRIDGE, gridOf, ISLAND, type Road, roads } from './roads';

const INK = '#3a2f2a';
/** Size in px of the largest screen. */
const [WIDTH, HEIGHT] = [960, 1560];
/**
 * Spread after `fill`; a `strokeWidth` written behind the spread overrides the 3.6, as the small
 * trims do with 2.6.
 */
const inked = { stroke: INK, strokeWidth: 3.6, strokeLinejoin: 'round' };

/**
 * Draws one island around its centre. The index only varies the decoration: odd islands get a
 * second tuft of grass, even ones two flowers.
 */
const island = (x: number, y: number, i: number): string => {
  // Half the width and height: 74 + 10 = 84 px and 84 / 1.25 = 67.2 px.
  const [w, h] = [ISLAND + 10, (ISLAND + 10) / 1.25];
  const tuft = (dx: number, dy: number) =>
    stroke(
      `M${x + dx} ${y + dy} q-5 -10 -9 -13 M${x + dx} ${y + dy} q1 -12 2 -17 M${x + dx} ${y + dy} q6 -9 10 -11`,
      '#5f9a3c',
      3,
    );
  // Later shapes cover earlier ones: first the rock with its shaded side, then the dark rim 8 px
  // lower, the grass, the light patch and the plants.
  return (
    path(
      `M${x - w} ${y + 6} C${x - w + 10} ${y + 70} ${x - 30} ${y + 84} ${x - 4} ${y + 132} C${x + 24} ${y + 92} ${x + w - 8} ${y + 66} ${x + w} ${y + 6} Z`,
      { fill: '#8a6a8e' },
    ) +
    path(
      `M${x - 10} ${y + 40} C${x - 6} ${y + 80} ${x - 8} ${y + 100} ${x - 4} ${y + 132} C${x + 24} ${y + 92} ${x + w - 8} ${y + 66} ${x + w} ${y + 6} Z`,
      { fill: '#000', opacity: 0.12 },
    ) +
    oval(x, y + 8, w, h, { fill: '#6f9a3e' }) +
    oval(x, y, w, h, { fill: '#a6d05c' }) +
    oval(x - 14, y - 12, w * 0.66, h * 0.6, { fill: '#bfe074', opacity: 0.8 }) +
    tuft(-w * 0.66, 12) +
    (i % 2
      ? tuft(w * 0.6, -6)
      : circle(x + w * 0.58, y - 20, 5, { fill: '#fff' }) + circle(x + w * 0.66, y - 12, 4, { fill: '#ffd0e0' }))
  );
};

/**
 * Three strokes on one line: an underside 60 px wide and shifted 9 px down, an edge of 58 px and
 * planks of 48 px. Butt caps end them exactly at `a` and `b`, which the shortened bridges of `map`
 * rely on.
 */
const bridge = (a: { x: number; y: number }, b: { x: number; y: number }): string => {
  const line = `M${a.x} ${a.y} L${b.x} ${b.y}`;
  const flat = { strokeLinecap: 'butt' };
  return (
    stroke(`M${a.x} ${a.y + 9} L${b.x} ${b.y + 9}`, '#6a4630', 2 * BRIDGE + 8, flat) +
    stroke(line, '#c8935a', 2 * BRIDGE + 6, flat) +
    stroke(line, '#e3b47a', 2 * BRIDGE - 4, { strokeDasharray: '14 4', strokeLinecap: 'butt' })
  );
};

/** The abyss behind the islands. */
const abyss = (): Picture => {
  const air = fade('#7a6ac0', '#5a4a9e', '#3c3078');
  // Each cloud draws two numbers, first its x and then its size, so one more call in between would
  // move all later clouds.
  const random = dice(5);
  return picture('heropath_abyss', WIDTH, HEIGHT, [
    air.def,
    box(0, 0, WIDTH, HEIGHT, 0, { fill: air.paint }),
    ...Array.from({ length: 16 }, (_, n) =>
      cloud(random() * WIDTH, 60 + n * 95, 0.5 + random() * 0.6, 0.22, '#e6dcff', '#b8a8ec'),
    ),
  ]);
};

/**
 * Paints whole bridges first, then the islands from top to bottom so that a lower one overlaps the
 * one above it, then the bridges again in shortened form.
 */
const map = ({ width, height, islands }: Road, i: number): Picture =>
  picture(`heropath_map_${i + 1}`, width, height, [
    ...islands.map(({ from }, n) => (islands[from] ? bridge(islands[n], islands[from]) : '')),
    ...islands
      .map(({ x, y }, n) => [y, island(x, y, n)] as const)
      .sort((a, b) => a[0] - b[0])
      .map(([, svg]) => svg),
    // Draw the bridges above the islands.
    ...islands.map(({ from }, n) => {
      // The first island has `from` -1, so `b` is undefined and no bridge is drawn.
      const [a, b] = [islands[n], islands[from]];
      if (!b) return '';
      const way = Math.hypot(b.x - a.x, b.y - a.y);
      const at = (share: number) => ({ x: a.x + (b.x - a.x) * share, y: a.y + (b.y - a.y) * share });
      // The share of the way left free at each end, so that the deck starts 60 px from an island's
      // centre. For islands 220 px apart it is 60 / 220 = 0.27, and the bridge runs from 27% to
      // 73%. The cap of 0.42 keeps the start before the end when islands are close together.
      const rim = Math.min(0.42, (ISLAND - 14) / way);
      return bridge(at(rim), at(1 - rim));
    }),
  ]);

/**
 * The box is inset by 1.5 px so that the outer half of its 2.5 px outline still fits in the 64 by
 * 34 picture.
 */
const gem = (name: string, fill: string): Picture =>
  picture(name, 64, 34, box(1.5, 1.5, 61, 31, 14, { fill, stroke: '#fff6e0', strokeWidth: 2.5 }), [18, 12, 28, 10]);
const thing = (name: string, ...content: string[]): Picture => picture(name, 80, 80, content);
/**
 * Sword, helmet, robe and boots. The position plus one is the number in `heropath_equip_N`, which
 * the equipment table refers to, so the order must stay.
 */
const equips = [
  path('M40 4 L48 18 L46 52 H34 L32 18 Z', { fill: '#e8f2fa', ...inked }) +
    box(24, 50, 32, 8, 4, { fill: '#f0c04a', ...inked }) +
    box(35, 57, 10, 18, 4, { fill: '#a2472f', ...inked }),
  path('M14 50 C10 14 70 14 66 50 L58 44 H22 Z', { fill: '#f0c04a', ...inked }) +
    path('M40 20 C30 4 50 0 58 8 C50 10 46 14 44 20 Z', { fill: '#d2442f', ...inked }) +
    box(18, 46, 44, 10, 5, { fill: '#c98a2c', ...inked }),
  path('M28 12 L10 24 L18 42 L24 38 V70 H56 V38 L62 42 L70 24 L52 12 C48 22 32 22 28 12 Z', {
    fill: '#4c8fc8',
    ...inked,
  }) + box(24, 46, 32, 8, 2, { fill: '#f0c04a', ...inked, strokeWidth: 2.6 }),
  path('M14 20 H34 V48 C42 52 46 58 46 66 H14 Z', { fill: '#b8733c', ...inked }) +
    path('M46 12 H66 V40 C74 44 78 50 78 58 H46 Z', { fill: '#c98a4a', ...inked }) +
    box(12, 18, 24, 9, 4, { fill: '#f0e0c0', ...inked, strokeWidth: 2.6 }) +
    box(44, 10, 24, 9, 4, { fill: '#f0e0c0', ...inked, strokeWidth: 2.6 }),
];

export const heroPathThings = {
  chest: thing(
    'heropath_icon_chest',
    path('M10 38 C10 16 70 16 70 38 V66 H10 Z', { fill: '#c98a4a', ...inked }),
    box(10, 36, 60, 8, 2, { fill: '#f0c04a', ...inked }),
    box(32, 34, 16, 18, 4, { fill: '#fff0b0', ...inked }),
    circle(40, 42, 3, { fill: INK }),
  ),
  sword: thing('heropath_equip_1', equips[0]),
};

/** The first road as a coloured map for the grid editor: white is walkable, violet is the abyss. */
const painted = (): Picture => {
  const [road] = roads;
  // Only walkable cells get a white box; for the others the violet background shows through. `x`
  // and `y` count cells, hence the factor `GRID_SIZE`.
  const cells = gridOf(road).flatMap((row, y) =>
    row.flatMap((value, x) =>
      value === EColorValue.Walkable
        ? [box(x * GRID_SIZE, y * GRID_SIZE, GRID_SIZE, GRID_SIZE, 0, { fill: '#ffffff' })]
        : [],
    ),
  );
  return picture('heropath_path_001', road.width, road.height, [
    box(0, 0, road.width, road.height, 0, { fill: '#8760c1' }),
    ...cells,
  ]);
};

/**
 * The sword comes from `heroPathThings`, so the other equipment starts at index 1 of `equips` and
 * at number 2 in the names.
 */
export const art: Record<string, Picture[]> = {
  heroRoad: [
    heroPathThings.chest,
    thing(
      'icon_26',
      path('M40 8 C58 8 68 34 66 48 C64 64 52 72 40 72 C28 72 16 64 14 48 C12 34 22 8 40 8 Z', {
        fill: '#fff3dc',
        ...inked,
      }),
      circle(30, 34, 6, { fill: '#7fc0a8' }),
      circle(52, 44, 7, { fill: '#f0a06a' }),
      circle(36, 58, 5, { fill: '#c58ad0' }),
    ),
    heroPathThings.sword,
    ...equips.slice(1).map((drawing, i) => thing(`heropath_equip_${i + 2}`, drawing)),
    gem('heropath_bm_numBg_red', '#c5403a'),
    gem('heropath_bm_numBg_green', '#3f8f4a'),
    gem('heropath_bm_numBg_gold', '#c98a1f'),
  ],
  heroRoadAbyss: [abyss()],
  heroRoadPath: [painted()],
  ...Object.fromEntries(roads.map((road, i) => [`heroRoad${i + 1}`, [map(road, i)]])),
};
