/*
 * Paints the whole island map as one picture, from the sea at the bottom to the clouds on top.
 * Gardens and ponds come from the island module in tiles; `diamond` turns them into outlines in
 * px, and the other helpers fill, widen or decorate those outlines. `draw` joins the layers in
 * painting order and is handed to `sampleMap` as a function. The scattered details share one
 * random generator, so the order of the calls in `draw` shapes the result.
 */
import { fade, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { blossom, boulder, cloud, dice, pine } from '../art/scenes/land';
import { sampleMap } from '../main/land';
import { cornerOf, type Garden, gardens, HEIGHT, island, ponds, toPixels, WIDTH } from './island';

export const MAP = 'homeland_island';

/** The outline of a part of a garden in px, enlarged by `more`. */
function diamond(garden: Garden, a1 = 0, b1 = 0, a2 = 10, b2 = 10, more = 0): string {
  const [a, b] = cornerOf(garden);
  // The half tile on each side makes the default range of 0 to 10 cover 11 tiles, from a - 0.5 to
  // a + 10.5. A negative `more` shrinks the shape.
  const [left, right] = [a + a1 - 0.5 - more, a + a2 + 0.5 + more];
  const [near, far] = [b + b1 - 0.5 - more, b + b2 + 0.5 + more];
  const corners = [
    [left, near],
    [right, near],
    [right, far],
    [left, far],
  ];
  return `M${corners.map(([x, y]) => toPixels(x, y).join(' ')).join(' L')} Z`;
}

/** All gardens as one shape with round corners. */
const ground = (more: number, wide: number, color: string, down = 0): string =>
  group(
    `translate(0 ${down})`,
    path(gardens.map((garden) => diamond(garden, 0, 0, 10, 10, more)).join(' '), {
      fill: color,
      stroke: color,
      strokeWidth: wide,
      strokeLinejoin: 'round',
    }),
  );

/**
 * Trees take their numbers from here first, then waves, lawns and ponds. An extra call in one of
 * them shifts the places of whatever is drawn from it later.
 */
const random = dice(77);
const GRASS = ['#a5cf82', '#9fca7f', '#acd389', '#a0cd88'];
const FLOWERS = ['#fff', '#ffe08a', '#f7b3c2'];

const lawn = (garden: Garden, i: number): string => {
  // Every fourth tuft is a flower: n = 0, 4, ... 24 gives 7 flowers and 19 blades of grass.
  const tufts = Array.from({ length: 26 }, (_, n) => {
    const [a, b] = cornerOf(garden);
    const [x, y] = toPixels(a + random() * 10, b + random() * 10);
    return n % 4
      ? stroke(`M${x - 6} ${y} q1 -8 3 -10 M${x} ${y} q0 -10 1 -13 M${x + 6} ${y} q-1 -7 -3 -9`, '#7fb262', 2.6)
      : oval(x, y, 3.4, 2.8, { fill: FLOWERS[n % 3] });
  });
  return [
    path(diamond(garden, 0, 0, 10, 10, -0.02), {
      fill: '#86a866',
      stroke: '#86a866',
      strokeWidth: 20,
      strokeLinejoin: 'round',
    }),
    group(
      'translate(0 -5)',
      path(diamond(garden, 0, 0, 10, 10, -0.02), {
        fill: GRASS[i % 4],
        stroke: GRASS[i % 4],
        strokeWidth: 16,
        strokeLinejoin: 'round',
      }),
    ),
    // Lighter stripes of mown grass.
    ...[1, 5, 9].map((a) => path(diamond(garden, a - 1, 0, a, 10), { fill: '#fff', opacity: 0.09 })),
    ...tufts,
  ].join('');
};

const water = fade('#7ed0cf', '#5fb6c4', '#4aa0b8');
const pool = ([garden, a1, b1, a2, b2]: (typeof ponds)[number]): string => {
  // The stroke is centred on the outline, so a width of 26 adds 13 px around the shape on top of
  // `more`.
  const shape = (more: number, color: string, wide: number) =>
    path(diamond(garden, a1, b1, a2, b2, more), {
      fill: color,
      stroke: color,
      strokeWidth: wide,
      strokeLinejoin: 'round',
    });
  const [a, b] = cornerOf(garden);
  const glints = Array.from({ length: 7 }, () => {
    const [x, y] = toPixels(a + a1 + random() * (a2 - a1), b + b1 + random() * (b2 - b1));
    return `M${x - 16} ${y} q8 -5 16 0 t16 0`;
  });
  return (
    shape(0.1, '#e9d7ac', 26) +
    shape(0, '#6fbccb', 12) +
    shape(-0.35, '#84cdd6', 12) +
    stroke(glints.join(' '), '#d8f4f2', 3, { opacity: 0.8 })
  );
};

/** Whether a place lies on the shore, outside all gardens. */
const onShore = (x: number, y: number): boolean => {
  let nearest = 99;
  for (const garden of gardens) {
    const [a, b] = cornerOf(garden);
    const [ox, oy] = toPixels(0, 0);
    // Turns px back into tiles by undoing x = ox + (a - b) * 32 and y = oy + (a + b) * 16, so both
    // numbers must agree with `toPixels`. With u = 2 and v = 4 the place is a = 3, b = 1.
    const [u, v] = [(x - ox) / 32, (y - oy) / 16];
    const [ta, tb] = [(u + v) / 2, (v - u) / 2];
    // Negative inside the garden, otherwise the distance to it along the worse axis. For a garden
    // at 0, 0 the place 13, 5 gives 3, which is within the shore band.
    const far = Math.max(a - ta, ta - a - 10, b - tb, tb - b - 10);
    nearest = Math.min(nearest, far);
  }
  return nearest > 2.9 && nearest < 4;
};
function trees(): (readonly [x: number, y: number])[] {
  const shore: (readonly [x: number, y: number])[] = [];
  // Each try takes exactly two random numbers, whether or not the place is kept, so a new spacing
  // does not move the waves or lawns. Vertical distance counts 1.6 times: trees right above each
  // other need only 57.5 px between them, not 92.
  for (let tries = 0; tries < 9000; tries++) {
    const [x, y] = [random() * WIDTH, random() * HEIGHT];
    if (onShore(x, y) && shore.every(([ox, oy]) => Math.hypot(ox - x, (oy - y) * 1.6) >= 92)) shore.push([x, y]);
  }
  // Places lower on the map come later and so cover those behind them.
  return shore.sort((a, b) => a[1] - b[1]);
}

const growth = ([x, y]: readonly [number, number], i: number): string => {
  const shade = oval(x, y + 2, 34, 11, { fill: '#24402f', opacity: 0.22 });
  if (i % 5 === 0) return shade + boulder(x, y + 6, 50, 40, '#aab0a2');
  return (
    shade +
    (i % 3
      ? pine(x, y, 0.46, i % 2 ? '#5c9a72' : '#4f8f7a', undefined, i % 2 ? 1 : -1)
      : blossom(x, y, 0.44, '#f5bccb', i % 2 ? 1 : -1))
  );
};

const wave = (): string => {
  const [x, y] = [random() * WIDTH, random() * HEIGHT];
  return `M${x - 24} ${y} q12 -7 24 0 t24 0`;
};

function draw(): Picture {
  const shore = trees();
  const waves = Array.from({ length: 150 }, wave);
  return picture(MAP, WIDTH, HEIGHT, [
    water.def,
    path(`M0 0H${WIDTH}V${HEIGHT}H0Z`, { fill: water.paint }),
    stroke(waves.join(' '), '#bfe9e6', 4, { opacity: 0.55 }),
    // From outside to inside: shallow water, foam, the rock below the island and the beach.
    ground(4.6, 130, '#8fdcd6'),
    ground(3.9, 100, '#e6faf4', 26),
    ground(3.8, 90, '#a98f72', 22),
    ground(3.8, 90, '#c9ac84', 8),
    ground(3.8, 90, '#f0dfb4'),
    ground(3, 60, '#b7d793'),
    ground(2.02, 8, '#ecdab0'),
    ...gardens.map(lawn),
    ...ponds.map(pool),
    ...shore.map(growth),
    cloud(240, 210, 1.9, 0.9),
    cloud(2900, 300, 2.2, 0.9),
    cloud(330, 2580, 2.1, 0.9),
    cloud(2860, 2560, 1.8, 0.9),
    cloud(1560, 130, 1.5, 0.8),
  ]);
}

/**
 * `island` is spread last, so a width or height in it would win over these two.
 */
export const maps = [sampleMap(MAP, { width: WIDTH, height: HEIGHT, ...island }, draw)];
