import { circle, fade, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { blossom, dice, pine } from '../art/scenes/land';
import { mix } from '../rigs/ink';

/** A map as a picture, with its ground in cells. */
export interface SampleMap<Data = MapData> {
  file: string;
  readonly picture: Picture;
  data: Data;
}

/** Creates a map whose picture is drawn on first access, because the local server needs only the ground. */
export function sampleMap<Data>(file: string, data: Data, draw: () => Picture): SampleMap<Data> {
  let drawn: Picture | undefined;
  return {
    file,
    data,
    get picture() {
      drawn ??= draw();
      return drawn;
    },
  };
}

interface MapData {
  width: number;
  height: number;
  datas: number[];
  animBorns: { id: number; x: number; y: number }[];
  [more: string]: unknown;
}

export type Tree = 'round' | 'pine';

/** An area on the map, in px. */
type Spot = readonly [x: number, y: number, width: number, height: number];

/** The appearance of a map. */
export interface Land {
  file: string;
  seed: number;
  /** The ground from back to front, its lighter areas and the plants. */
  ground: readonly [string, string, string];
  patch: string;
  blades: string;
  flowers: readonly string[];
  leaves: readonly string[];
  tree: Tree;
  /** The maximum number of trees. */
  trees?: number;
  /** Colours of the edge and centre of the paths, and their courses. */
  road: readonly [string, string];
  roads: readonly string[];
  water: readonly [string, string];
  shore: string;
  pond: Spot;
  births: readonly (readonly [id: number, x: number, y: number])[];
}

export interface Thing {
  x: number;
  y: number;
  size: number;
}

/** A tree with its shadow. */
export const grown = (kind: Tree, { x, y, size }: Thing, leaf: string, side: 1 | -1): string =>
  oval(x, y + 3, 92 * size, 24 * size, { fill: SHADE, opacity: 0.26 }) +
  (kind === 'pine' ? pine(x, y, size, leaf, undefined, side) : blossom(x, y, size, leaf, side));

/** A tuft of grass, three blades wide. */
export const tuft = (x: number, y: number, color: string, width = 3.5): string =>
  stroke(`M${x - 8} ${y} q2 -12 4 -14 M${x} ${y} q0 -14 2 -18 M${x + 8} ${y} q-1 -10 -4 -13`, color, width);

const WIDTH = 1536;
const HEIGHT = 1536;
const CELL = 64;
const TREE = 0.72;
const SHADE = '#2b4a35';

const BLOCKED = 1;
/** Cells behind a tree, where figures are half transparent. */
const HIDDEN = 2;

/** Positions with a minimum distance from each other, the most distant first. The centre of the map and the pond are left free. */
function spread(seed: number, count: number, apart: number, [px, py, pw, ph]: Spot): Thing[] {
  const random = dice(seed);
  const found: Thing[] = [];
  for (let tries = 0; found.length < count && tries < 4000; tries++) {
    const x = 60 + random() * (WIDTH - 120);
    const y = 120 + random() * (HEIGHT - 180);
    const size = 0.8 + random() * 0.5;
    const isCentre = Math.hypot(x - WIDTH / 2, y - HEIGHT / 2) < 330;
    const isPond = Math.hypot((x - px) / pw, (y - py) / ph) < 1.06;
    if (!isCentre && !isPond && found.every((t) => Math.hypot(t.x - x, t.y - y) > apart)) found.push({ x, y, size });
  }
  return found.sort((a, b) => a.y - b.y);
}

const rock = ({ x, y, size }: Thing): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    oval(0, 8, 46, 14, { fill: SHADE, opacity: 0.25 }),
    path('M-42 8 C-44 -22 -18 -40 4 -36 C30 -38 44 -12 42 8 Z', { fill: '#a7a494' }),
    path('M-28 -2 C-26 -22 -10 -30 4 -28', { fill: 'none', stroke: '#cfcbb8', strokeWidth: 6, strokeLinecap: 'round' }),
  );

function cellsOf(trees: readonly Thing[], rocks: readonly Thing[], [px, py, pw, ph]: Spot): number[] {
  return Array.from({ length: (WIDTH / CELL) * (HEIGHT / CELL) }, (_, i) => {
    const x = ((i % (WIDTH / CELL)) + 0.5) * CELL;
    const y = (Math.floor(i / (WIDTH / CELL)) + 0.5) * CELL;
    const isHit = [...trees, ...rocks].some((thing) => Math.abs(thing.x - x) < 34 && Math.abs(thing.y - y) < 30);
    if (isHit || Math.hypot((x - px) / pw, (y - py) / ph) < 0.95) return BLOCKED;
    const isBehind = (tree: Thing) =>
      Math.abs(tree.x - x) < 96 * tree.size * TREE && y < tree.y - 24 && y > tree.y - 215 * tree.size * TREE;
    return trees.some(isBehind) ? HIDDEN : 0;
  });
}

/** The measures of a map. Without cells, people can walk everywhere. */
export const mapData = (width: number, height: number, more: Partial<MapData> = {}): MapData => ({
  width,
  height,
  realWidth: width / CELL,
  realHeight: height / CELL,
  blockw: CELL,
  blockh: CELL,
  datas: [],
  animBorns: [],
  ...more,
});

/** Places trees and rocks on a map and determines which cells are walkable. */
export function land(look: Land): SampleMap {
  const { seed, pond } = look;
  const trees = spread(seed, look.trees ?? 46, 118, pond);
  const rocks = spread(seed * 3, 14, 200, pond).filter((rock) =>
    trees.every((tree) => Math.hypot(tree.x - rock.x, tree.y - rock.y) > 80),
  );
  const data = mapData(WIDTH, HEIGHT, {
    datas: cellsOf(trees, rocks, pond),
    animBorns: look.births.map(([id, x, y]) => ({ id, x, y })),
  });
  return sampleMap(look.file, data, () => drawLand(look, trees, rocks));
}

function drawLand(look: Land, trees: readonly Thing[], rocks: readonly Thing[]): Picture {
  const { seed, pond } = look;
  const tree = ({ x, y, size }: Thing, i: number): string => {
    const leaf = look.leaves[i % look.leaves.length];
    const side = i % 2 ? 1 : -1;
    return grown(look.tree, { x, y, size: size * TREE }, leaf, side);
  };
  const blade = ({ x, y }: Thing, i: number): string =>
    i % 5 ? tuft(x, y, look.blades) : circle(x, y, 5, { fill: look.flowers[i % look.flowers.length] });
  const standing = [
    ...trees.map((thing, i) => ({ y: thing.y, svg: tree(thing, i) })),
    ...rocks.map((thing) => ({ y: thing.y, svg: rock(thing) })),
  ].sort((a, b) => a.y - b.y);

  const ground = fade(...look.ground);
  const water = fade(...look.water);
  const [px, py, pw, ph] = pond;
  return picture(look.file, WIDTH, HEIGHT, [
    ground.def,
    water.def,
    path(`M0 0H${WIDTH}V${HEIGHT}H0Z`, { fill: ground.paint }),
    ...spread(seed + 5, 5, 420, pond).map(({ x, y, size }) =>
      oval(x, y, 280 * size, 170 * size, { fill: look.patch, opacity: 0.6 }),
    ),
    ...look.roads.map((way) => stroke(way, look.road[0], 112)),
    ...look.roads.map((way) => stroke(way, look.road[1], 92)),
    oval(px, py - 4, pw, ph, { fill: look.shore }),
    oval(px, py, pw - 20, ph - 16, { fill: water.paint }),
    stroke(
      `M${px - pw / 2} ${py - 24} q40 -14 80 0 M${px + 20} ${py + 36} q46 -14 92 0`,
      mix(look.water[0], '#ffffff', 0.6),
      6,
    ),
    ...spread(seed + 9, 150, 46, pond).map(blade),
    ...standing.map(({ svg }) => svg),
  ]);
}
