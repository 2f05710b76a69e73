/*
 * Draws one large map for each camp and pairs it with its map data. Platforms and roads come from
 * the shared places and lie at the same points on each map, while the scattered decoration follows
 * the seed of the look. The function draw paints in layers from the ground up, so that platforms
 * cover whatever was scattered beneath them. All random numbers of a map come from one generator,
 * which makes the order of the calls part of the result.
 */
import type { XY } from '../../src/core/random/MathUtils';
import { circle, fade, group, oval, path, picture, stroke } from '../art/draw';
import { boulder, dice } from '../art/scenes/land';
import { grown, mapData, type SampleMap, type Thing, type Tree, tuft } from '../main/land';
import { darker, lighter } from '../rigs/ink';
import { CORES, DOORS, FLAG, HEIGHT, WIDTH } from './places';

/** Look of a camp's map. The positions of all objects are the same on each map. */
interface Look {
  /**
   * Names both the picture and the map entry in rivalLands.
   */
  file: string;
  /**
   * Another seed scatters the decoration and border trees differently, but moves no platform or
   * road.
   */
  seed: number;
  /**
   * The three tones of the ground's gradient. The middle one, darkened, also colours the outer
   * border.
   */
  grass: readonly [string, string, string];
  /** Lighter and darker areas of the ground. */
  areas: readonly [string, string];
  blades: string;
  flowers: readonly string[];
  /** Light, middle and dark tone of the paving. */
  stone: readonly [string, string, string];
  /**
   * Both are painted along the same line, the edge 178 wide and the middle 150, so 14 of the edge
   * remain visible on each side.
   */
  road: readonly [edge: string, middle: string];
  /**
   * Used as it is for the runes and rings around the flag, and slightly lightened for the cores.
   */
  glow: string;
  leaves: readonly string[];
  tree: Tree;
  /** Additional decoration of this map, which is not an obstacle. */
  extra(at: Thing, i: number): string;
  /**
   * The number of attempts, not of visible objects: positions too close to a platform are left
   * out.
   */
  extras: number;
}

const GOLD = '#e2bd63';

/** A heap of red and golden leaves. */
const fallenLeaves = ({ x, y, size }: Thing, i: number): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    ...Array.from({ length: 7 }, (_, k) =>
      group(
        `translate(${Math.round(Math.cos(k * 2.4) * 18 * Math.sqrt(k))} ${Math.round(Math.sin(k * 2.4) * 11 * Math.sqrt(k))}) rotate(${(i * 53 + k * 71) % 360})`,
        path('M0 -13 C10 -8 10 6 0 13 C-10 6 -10 -8 0 -13 Z', { fill: ['#d9694a', '#efb04f', '#c9543f'][(i + k) % 3] }),
      ),
    ),
  );

/** A shallow pool with lilies. */
const pool = ({ x, y, size }: Thing, i: number): string =>
  group(
    `translate(${x} ${y}) scale(${size * (i % 2 ? 1 : -1)} ${size})`,
    path('M-190 6 C-176 -70 -60 -98 40 -80 C140 -92 206 -40 188 20 C172 84 40 96 -50 82 C-140 88 -204 62 -190 6 Z', {
      fill: '#e4dfc6',
    }),
    path('M-172 6 C-160 -58 -54 -84 38 -66 C130 -78 186 -34 170 18 C154 70 38 82 -48 68 C-130 74 -184 54 -172 6 Z', {
      fill: '#8fd3dc',
    }),
    path('M-132 10 C-116 -34 -44 -54 34 -40 C104 -48 140 -18 128 14 C112 46 30 54 -38 44 C-96 48 -140 40 -132 10 Z', {
      fill: '#6dbccb',
    }),
    stroke('M-90 -16 q28 -12 56 0 M30 24 q32 -12 62 0', '#d8f4f6', 5),
    oval(74, -22, 22, 13, { fill: '#6fae7c' }),
    oval(104, -8, 16, 10, { fill: '#84c08c' }),
    circle(78, -28, 7, { fill: '#fbd7e2' }),
  );

/** Crystals that grow out of the ground. */
const crystals = ({ x, y, size }: Thing): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    oval(0, 6, 62, 18, { fill: '#3f2d5c', opacity: 0.25 }),
    ...(
      [
        [-34, 46, 15, '#a98be0'],
        [30, 60, 17, '#9a78d8'],
        [-4, 92, 21, '#c2a4f2'],
        [52, 32, 11, '#c2a4f2'],
      ] as const
    ).map(
      ([left, high, wide, color]) =>
        path(
          `M${left - wide} 4 L${left - wide * 0.8} ${-high * 0.7} L${left} ${-high} L${left + wide} ${-high * 0.6} V4 Z`,
          {
            fill: color,
          },
        ) +
        path(`M${left} ${-high} L${left + wide} ${-high * 0.6} V4 H${left + wide * 0.2} Z`, {
          fill: darker(color, 0.25),
        }),
    ),
  );

/**
 * The order is kept in rivalLands and in the small maps made from it.
 */
const looks: Look[] = [
  {
    file: 'map_rivals_gold',
    seed: 1207,
    grass: ['#d8cf8c', '#c8bd78', '#d3c884'],
    areas: ['#e4dc9f', '#bcb069'],
    blades: '#a3964f',
    flowers: ['#fff3cf', '#f0a24a', '#e27a5a'],
    stone: ['#eadfbc', '#d3c397', '#a8946a'],
    road: ['#b99f66', '#e2cd98'],
    glow: GOLD,
    leaves: ['#e58b4b', '#efb04f', '#d9694a', '#e8c25a'],
    tree: 'round',
    extra: fallenLeaves,
    extras: 150,
  },
  {
    file: 'map_rivals_blue',
    seed: 2311,
    grass: ['#a9d0ba', '#94c2ae', '#a2cbb5'],
    areas: ['#bcdec8', '#82b3a2'],
    blades: '#5f9a8c',
    flowers: ['#ffffff', '#8fd6ee', '#f6e6a4'],
    stone: ['#dfe7e6', '#c0cfd0', '#8fa5a9'],
    road: ['#9fb0a0', '#d9dcc0'],
    glow: '#6fd3e4',
    leaves: ['#4f9c9a', '#63ada4', '#3f8a92'],
    tree: 'pine',
    extra: pool,
    extras: 34,
  },
  {
    file: 'map_rivals_violet',
    seed: 3469,
    grass: ['#b9add0', '#a799c4', '#b3a6cc'],
    areas: ['#cabfe0', '#9585b4'],
    blades: '#7f6ca6',
    flowers: ['#ffffff', '#f0b3e2', '#e6d0ff'],
    stone: ['#ddd6e8', '#bfb4d2', '#8d80a8'],
    road: ['#9488ac', '#cfc5da'],
    glow: '#c79cff',
    leaves: ['#c58fd8', '#a783d6', '#e0a6d4'],
    tree: 'round',
    extra: crystals,
    extras: 70,
  },
];

/** A round platform of stone slabs, with runes for what stands on it. */
function platform({ x, y }: XY, size: number, glow: string, [light, middle, dark]: Look['stone']): string {
  // Each ring is a little flatter than a circle. Joints and runes use the same factor of 0.94, or
  // they would slip off the rings at the top and bottom.
  const ring = (r: number, more: Record<string, string | number>) => oval(0, 0, r, r * 0.94, more);
  const slabs = Array.from({ length: 16 }, (_, i) => {
    const turn = (i / 16) * 2 * Math.PI;
    const at = (r: number) => `${(Math.cos(turn) * r).toFixed(0)} ${(Math.sin(turn) * r * 0.94).toFixed(0)}`;
    // A joint between two slabs. It begins just under the inner ring of radius 152, which is
    // painted later and hides its end, and stops just before the edge of the ring of 236.
    return `M${at(150)} L${at(232)}`;
  }).join(' ');
  const runes = Array.from({ length: 8 }, (_, i) => {
    // Shifted by half a step, so the first rune is at 22.5 degrees and not at 0.
    const turn = ((i + 0.5) / 8) * 2 * Math.PI;
    // 111 is 118 * 0.94, rounded. The first rune lands at 109, 42 and is turned by 22 degrees, so
    // that it follows the circle between the rings of 84 and 136.
    return group(
      `translate(${(Math.cos(turn) * 118).toFixed(0)} ${(Math.sin(turn) * 111).toFixed(0)}) rotate(${i * 45 + 22})`,
      stroke(i % 2 ? 'M-12 -8 H12 M0 -8 V12 M-9 4 H9' : 'M-10 -10 L0 10 L10 -10 M-6 2 H6', glow, 5),
    );
  }).join('');
  // Painted from the outside in: each filled ring covers the middle of the one before, which
  // leaves only bands visible.
  return group(
    `translate(${x} ${y}) scale(${size})`,
    oval(0, 16, 250, 236, { fill: '#4a4638', opacity: 0.25 }),
    ring(244, { fill: dark }),
    ring(236, { fill: middle }),
    stroke(slabs, dark, 4),
    ring(152, { fill: light, stroke: dark, strokeWidth: 5 }),
    ring(136, { fill: 'none', stroke: glow, strokeWidth: 4, opacity: 0.8 }),
    runes,
    ring(84, { fill: middle, stroke: glow, strokeWidth: 5 }),
  );
}

/** A slightly curved path. */
const road = (from: XY, bend: number): string => {
  const [mx, my] = [(from.x + FLAG.x) / 2, (from.y + FLAG.y) / 2];
  // The line from the start to the flag, turned by a right angle. Its length is still the distance
  // between the two points.
  const [dx, dy] = [FLAG.y - from.y, from.x - FLAG.x];
  // Prevents a division by zero if a road starts at the flag itself.
  const length = Math.hypot(dx, dy) || 1;
  // The bend moves the control point, and the curve follows by half of it. A road that runs 1000
  // to the right with a bend of 260 has its control point 260 above the middle and rises by 130
  // itself.
  return `M${from.x} ${from.y} Q${mx + (dx / length) * bend} ${my + (dy / length) * bend} ${FLAG.x} ${FLAG.y}`;
};

/**
 * Neighbouring cores in the list bend to opposite sides, all doors to the same one. Each road ends
 * at the flag.
 */
const roads = [...CORES.map((core, i) => road(core, i % 2 ? 260 : -260)), ...DOORS.map((door) => road(door, 120))];

/** Trees on the edge of the land, outside the walkable area. */
function wood({ leaves, tree }: Look, random: () => number): string[] {
  const places: XY[] = [];
  // Goes along the upper and lower edge at once, with 130 to 220 between the trees. The lower row
  // is shifted by 50, so that the two do not mirror each other.
  for (let x = 40; x < WIDTH; x += 130 + random() * 90)
    places.push({ x, y: 84 + random() * 16 }, { x: x + 50, y: HEIGHT - 6 - random() * 26 });
  // The same for the left and right edge. Ending 60 before the bottom keeps the right tree, which
  // stands 60 lower, inside the map.
  for (let y = 220; y < HEIGHT - 60; y += 150 + random() * 110)
    places.push({ x: 26 + random() * 20, y }, { x: WIDTH - 26 - random() * 20, y: y + 60 });
  // Sorted from top to bottom, so that nearer trees cover those behind them. Sizes are drawn after
  // sorting, so the order also decides which tree gets which size.
  return places
    .sort((a, b) => a.y - b.y)
    .map(({ x, y }, i) => {
      const size = 0.5 + random() * 0.16;
      return grown(tree, { x, y, size }, leaves[i % leaves.length], i % 2 ? 1 : -1);
    });
}

function draw(look: Look) {
  const { seed, grass, areas, blades, flowers, stone, glow } = look;
  // One sequence for the whole map. Each scattered object takes three numbers and the wood comes
  // last, so changing a count moves all objects after it, including the trees.
  const random = dice(seed);
  // Takes x, y and size even where the size is not used. Sizes range from 0.7 to just under 1.4.
  const spot = (): Thing => ({ x: random() * WIDTH, y: random() * HEIGHT, size: 0.7 + random() * 0.7 });
  // The position is drawn before make decides whether to paint anything. An omitted extra
  // therefore does not shift the objects after it.
  const many = (count: number, make: (at: Thing, i: number) => string): string[] =>
    Array.from({ length: count }, (_, i) => make(spot(), i));
  const ground = fade(...grass);
  /** Whether a position is free of platforms. */
  const isFree = ({ x, y }: XY): boolean =>
    Math.hypot(x - FLAG.x, y - FLAG.y) > 560 && CORES.every((core) => Math.hypot(x - core.x, y - core.y) > 470);
  // The stroke lies half on each side of its path. An inset of 20 with a width of 90 reaches from
  // beyond the map's edge to 65, and the stone border at 70 with a width of 26 begins at 57, so no
  // ground shows between them.
  const edge = (inset: number, color: string, wide: number) =>
    path(`M${inset} ${inset} H${WIDTH - inset} V${HEIGHT - inset} H${inset} Z`, {
      fill: 'none',
      stroke: color,
      strokeWidth: wide,
    });
  // All road edges are painted before all road middles, so that no edge cuts across another road
  // where they meet. Platforms come last, because they have to cover the ends of the roads.
  return picture(look.file, WIDTH, HEIGHT, [
    ground.def,
    path(`M0 0H${WIDTH}V${HEIGHT}H0Z`, { fill: ground.paint }),
    ...many(46, ({ x, y, size }, i) =>
      oval(x, y, 330 * size, 190 * size, { fill: areas[i % 3 ? 0 : 1], opacity: 0.5 }),
    ),
    ...roads.map((way) => stroke(way, look.road[0], 178)),
    ...roads.map((way) => stroke(way, look.road[1], 150)),
    // Broken slabs of a former paved court.
    ...many(60, ({ x, y, size }, i) =>
      group(
        `translate(${x} ${y}) scale(${size}) rotate(${(i * 47) % 360})`,
        path('M-52 -30 L38 -38 L56 14 L-8 40 L-50 22 Z', { fill: stone[1], stroke: stone[2], strokeWidth: 3 }),
        stroke('M-30 -8 L12 -2 L20 18', stone[2], 3),
      ),
    ),
    ...many(700, ({ x, y }, i) =>
      i % 6 ? tuft(x, y, blades, 4) : circle(x, y, 6, { fill: flowers[i % flowers.length] }),
    ),
    ...many(60, ({ x, y, size }) => boulder(x, y, 70 * size, 46 * size, stone[2])),
    ...many(look.extras, (at, i) => (isFree(at) ? look.extra(at, i) : '')),
    edge(20, darker(grass[1], 0.25), 90),
    edge(70, stone[2], 26),
    edge(70, stone[0], 14),
    ...wood(look, random),
    platform(FLAG, 1.5, glow, stone),
    ...CORES.map((core) => platform(core, 1.1, lighter(glow, 0.2), stone)),
  ]);
}

/** Maps of the camps. Only the circles around cores and flag are obstacles. */
export const rivalLands: SampleMap[] = looks.map((look) => ({
  file: look.file,
  picture: draw(look),
  data: mapData(WIDTH, HEIGHT),
}));
