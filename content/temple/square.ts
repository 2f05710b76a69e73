/*
 * Paints the square as one SVG picture and computes its grid of cell codes. Both use the positions
 * in places.ts, so moving a tree or resizing the floor there changes them together. Layers are
 * stacked from back to front: sky, clouds, marble block, floor, rear railing, temple, stage, trees
 * and lamps, front railing, near clouds. Angles follow the SVG axes, where y grows downwards: 0
 * points right, 0 to pi is the near half, and pi to 2 pi, or a small negative angle, the far half.
 */
import { box, circle, fade, glow, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { lamp, pavilion } from '../art/scenes/houses';
import { blossom, cloud, dice } from '../art/scenes/land';
import { mapData, sampleMap } from '../main/land';
import { mix } from '../rigs/ink';
import { arena, floor, hall, SIDE, type Spot, trees } from './places';

const CELL = 64;
/**
 * Serves as the row length of the grid and must come out whole: 1792 / 64 = 28, which makes 784
 * cells.
 */
const CELLS = SIDE / CELL;
/** Height of the marble block below the floor. */
const THICK = 84;

const MARBLE = ['#fbeee6', '#f0dcd9', '#dcc2cf'] as const;
const GOLD = '#e3b25c';
const VEIN = '#cdb0bd';
const SHADE = '#5a3f6e';

const { x: cx, y: cy, rx, ry } = floor;
/**
 * The share scales the distance from the centre: 1 is the edge of the floor, 0.9 a tenth further
 * in. Angle 0 with share 1 gives x 1616, y 960.
 */
const onRim = (turn: number, share = 1): Spot => ({
  x: cx + Math.cos(turn) * rx * share,
  y: cy + Math.sin(turn) * ry * share,
});

/** Clouds in the last light, denser towards the viewer. */
function cloudSea(): string {
  const random = dice(29);
  // The height is drawn first because the size depends on it: 0.8 at the top and about 2.35 at the
  // lowest y, 1852, plus up to 0.5 by chance. Sorting by y then paints lower clouds over higher
  // ones.
  const rows = Array.from({ length: 92 }, () => {
    const y = random() * (SIDE + 60);
    return { x: random() * SIDE, y, size: 0.8 + (1.5 * y) / SIDE + random() * 0.5, tone: random() };
  }).sort((a, b) => a.y - b.y);
  return rows
    .map(({ x, y, size, tone }) =>
      cloud(x, y, size, 0.5, mix('#ffd9c4', '#c79bc6', tone), mix('#f3b9a8', '#a97bb4', tone)),
    )
    .join('');
}

function tiles(): string {
  const rings = [0.24, 0.42, 0.62, 0.82].map((share) =>
    oval(cx, cy, rx * share, ry * share, { fill: 'none', stroke: VEIN, strokeWidth: 3, opacity: 0.75 }),
  );
  // Odd joints start at the second ring, so 14 lines leave the innermost ring and 28 run on from
  // the next. This keeps the slabs near the centre from becoming too narrow.
  const joints = Array.from({ length: 28 }, (_, i) => {
    const turn = (i / 28) * 2 * Math.PI;
    const [from, to] = [onRim(turn, i % 2 ? 0.42 : 0.24), onRim(turn, 0.95)];
    return `M${from.x} ${from.y} L${to.x} ${to.y}`;
  });
  const random = dice(5);
  const gleams = Array.from({ length: 36 }, () => {
    const { x, y } = onRim(random() * 2 * Math.PI, 0.3 + random() * 0.6);
    return stroke(`M${x} ${y} q24 -10 46 4 t38 2`, '#ffffff', 3, { opacity: 0.35 });
  });
  return rings.join('') + stroke(joints.join(' '), VEIN, 2.5, { opacity: 0.6 }) + gleams.join('');
}

/** A golden sun in the middle of the floor. */
function sun(): string {
  const rays = Array.from({ length: 16 }, (_, i) =>
    group(
      `translate(${cx} ${cy + 60}) scale(1 .94) rotate(${(i * 360) / 16})`,
      path(`M-13 -78 L0 ${i % 2 ? -118 : -142} L13 -78 Z`, { fill: i % 2 ? '#efc97e' : GOLD }),
    ),
  );
  // The factor 0.94 repeats the scale of the rays, so that discs and rays are flattened alike
  // round the same centre.
  const ring = (r: number, more: Record<string, string | number>) => oval(cx, cy + 60, r, r * 0.94, more);
  return [
    ...rays,
    ring(72, { fill: GOLD }),
    ring(62, { fill: '#fbe9c4' }),
    ring(44, { fill: 'none', stroke: GOLD, strokeWidth: 5 }),
    path(`M${cx - 26} ${cy + 60} q13 -30 26 0 t26 0 q-13 30 -26 0 t-26 0 Z`, { fill: '#d8924a' }),
  ].join('');
}

/** A round stage with steps and a red carpet towards the square. */
function stage(): string {
  const { x, y } = arena;
  const light = glow('#fff2c8', '#ffc98a');
  // A positive lift moves the disc up, a negative one down. The height grows by 0.6 of the width's
  // growth, close to the stage's own ratio of 122 / 210, so wider steps keep the same perspective.
  const disc = (grow: number, lift: number, fill: string) =>
    oval(x, y - lift, arena.rx + grow, arena.ry + grow * 0.6, { fill });
  // The upper end, at y 680, disappears under the top discs painted after it. From there the
  // carpet widens from 104 to 148 at y 890, as if coming closer.
  const carpet = `M${x - 52} ${y + 40} L${x - 74} ${cy - 70} H${x + 74} L${x + 52} ${y + 40} Z`;
  return [
    light.def,
    oval(x, y, arena.rx * 1.7, arena.ry * 1.8, { fill: light.paint, opacity: 0.6 }),
    disc(34, -22, '#b793ab'),
    disc(34, -10, '#ead2d2'),
    disc(16, -4, '#b793ab'),
    disc(16, 6, '#f4e3dd'),
    path(carpet, { fill: '#b8434a' }),
    stroke(`M${x - 44} ${y + 40} L${x - 62} ${cy - 74} M${x + 44} ${y + 40} L${x + 62} ${cy - 74}`, GOLD, 5),
    disc(0, 8, '#b8434a'),
    disc(-14, 8, '#cf5a55'),
    oval(x, y - 8, arena.rx - 34, arena.ry - 21, { fill: 'none', stroke: '#f2cf8a', strokeWidth: 6 }),
    oval(x, y - 8, 62, 36, { fill: 'none', stroke: '#f2cf8a', strokeWidth: 5 }),
    path(`M${x} ${y - 44} A31 18 0 0 1 ${x} ${y - 8} A31 18 0 0 0 ${x} ${y + 28} A62 36 0 0 1 ${x} ${y - 44} Z`, {
      fill: '#f2cf8a',
      opacity: 0.85,
    }),
  ].join('');
}

/** Posts and rail from one angle to another. */
function balustrade(from: number, to: number): string {
  // Rounds to whole gaps, which the next line stretches so that the last post lands exactly on the
  // end angle. The rear railing spans about 3.02 radians: 35.5 steps become 35 gaps and 36 posts.
  // A span below half a step would give 0 gaps and NaN positions.
  const count = Math.round((to - from) / 0.085);
  const at = (i: number) => onRim(from + ((to - from) * i) / count);
  const places = Array.from({ length: count + 1 }, (_, i) => at(i));
  const line = (lift: number) => `M${places.map(({ x, y }) => `${x} ${y - lift}`).join(' L')}`;
  // Every fourth post, counted from the first, is tall and carries a golden ball. The boxes reach
  // 4 below the rim point, so the posts do not seem to float.
  const posts = places.map(({ x, y }, i) => {
    const isTall = i % 4 === 0;
    const high = isTall ? 58 : 38;
    return (
      box(x - (isTall ? 9 : 6), y - high, isTall ? 18 : 12, high + 4, 3, {
        fill: '#f7e9e4',
        stroke: VEIN,
        strokeWidth: 2,
      }) + (isTall ? circle(x, y - high - 7, 9, { fill: GOLD }) : '')
    );
  });
  // The dark rail lies behind the posts and the bright one, 4 higher, in front of them; the order
  // of the three parts creates that depth.
  return stroke(line(34), '#c7a5b7', 13) + posts.join('') + stroke(line(38), '#fff6ee', 9);
}

/** A lantern on a post. */
const light = ({ x, y }: Spot): string =>
  oval(x, y + 2, 46, 15, { fill: SHADE, opacity: 0.2 }) +
  stroke(`M${x} ${y} V${y - 128} q0 -18 20 -18 h8`, '#8a4a4a', 8) +
  lamp(x + 30, y - 104, 0.72, 1);

const tub = ({ x, y }: Spot, i: number): string =>
  oval(x, y + 6, 74, 22, { fill: SHADE, opacity: 0.22 }) +
  blossom(x, y - 26, 0.82, i % 2 ? '#f6b6c6' : '#f3cfa0', i % 2 ? 1 : -1) +
  path(`M${x - 52} ${y - 34} H${x + 52} L${x + 40} ${y + 8} Q${x} ${y + 18} ${x - 40} ${y + 8} Z`, {
    fill: '#f4e3dd',
  }) +
  box(x - 58, y - 42, 116, 14, 6, { fill: GOLD });

const temple = (): string =>
  group(
    `translate(${hall.x} ${hall.y})`,
    oval(0, 18, 330, 40, { fill: SHADE, opacity: 0.25 }),
    pavilion(-226, -6, 1.1, { roof: '#6a4f92', wall: '#f6d9c4', post: '#a8434a', light: '#ffe08a' }, 1),
    pavilion(226, -6, 1.1, { roof: '#6a4f92', wall: '#f6d9c4', post: '#a8434a', light: '#ffe08a' }, 1),
    pavilion(0, 0, 1.66, { roof: '#57427f', wall: '#fbe6cf', post: '#b3474b', light: '#ffe08a' }, 2),
    ...[-116, 116, -300, 300].map((x) => lamp(x, -66, 0.6, 1)),
  );

/**
 * Share 0.9 sets the lamps just inside the railing. The same spots are drawn by square() and
 * tested in cells().
 */
const lights: Spot[] = [-2.62, -0.52, 2.9, 0.24, 2.28, 0.86, 1.92, 1.22].map((turn) => onRim(turn, 0.9));
const blocked = [...trees, ...lights];

/**
 * Cells run row by row from the top left and are judged by their centre alone: index 29 is column
 * 1, row 1, with its centre at 96, 96.
 */
function cells(): number[] {
  return Array.from({ length: CELLS * CELLS }, (_, i) => {
    const x = ((i % CELLS) + 0.5) * CELL;
    const y = (Math.floor(i / CELLS) + 0.5) * CELL;
    // The ellipse is 46 and 40 smaller than the floor's radii, so cells along the railing already
    // count as outside.
    const isOutside = ((x - cx) / (rx - 46)) ** 2 + ((y - cy) / (ry - 40)) ** 2 > 1;
    const isHall = y < hall.y + 40 && Math.abs(x - hall.x) < 350;
    // The limits are about half a cell, so a thing takes roughly the one cell it stands in: the
    // tree at 440, 540 hits the cell centred on 416, 544.
    const isHit = blocked.some((thing) => Math.abs(thing.x - x) < 34 && Math.abs(thing.y - y) < 32);
    if (isOutside || isHall || isHit) return 1;
    // Reached only by cells that did not get 1, so 1 wins over 2. Code 2 marks the area above a
    // tree's foot in the picture: for the tree at 300, 1290, the cell centred on 352, 1248 is 52
    // aside and 42 higher and gets 2.
    return trees.some((tree) => Math.abs(tree.x - x) < 74 && y < tree.y - 24 && y > tree.y - 190) ? 2 : 0;
  });
}

/** A marble square above the clouds at dusk. */
function square(): Picture {
  const air = fade('#43366f', '#7a4f90', '#c9788f', '#eda381', '#f6c692');
  const marble = fade(...MARBLE);
  const block = fade('#c6a1b4', '#8d6a92');
  const evening = glow('#ffe7b0', '#ffb37a');
  const random = dice(11);
  const stars = Array.from({ length: 60 }, () =>
    circle(random() * SIDE, random() * 420, 1.5 + random() * 2.5, { fill: '#fff6da', opacity: 0.4 + random() * 0.5 }),
  );
  // Trees and lamps are sorted as one list by the y of their foot, so that whatever stands nearer
  // covers what is behind it.
  const standing = [
    ...trees.map((spot, i) => ({ y: spot.y, svg: tub(spot, i) })),
    ...lights.map((spot) => ({ y: spot.y, svg: light(spot) })),
  ].sort((a, b) => a.y - b.y);
  return picture('map_square', SIDE, SIDE, [
    air.def,
    marble.def,
    block.def,
    evening.def,
    path(`M0 0H${SIDE}V${SIDE}H0Z`, { fill: air.paint }),
    ...stars,
    circle(250, 250, 210, { fill: evening.paint, opacity: 0.7 }),
    circle(250, 250, 62, { fill: '#fff3d2' }),
    cloudSea(),
    oval(cx, cy + THICK + 40, rx + 30, ry + 10, { fill: SHADE, opacity: 0.28 }),
    oval(cx, cy + THICK, rx + 14, ry + 10, { fill: block.paint }),
    oval(cx, cy + THICK * 0.42, rx + 18, ry + 12, { fill: 'none', stroke: GOLD, strokeWidth: 7, opacity: 0.8 }),
    oval(cx, cy, rx + 20, ry + 14, { fill: '#fff4ea' }),
    oval(cx, cy, rx, ry, { fill: marble.paint }),
    tiles(),
    oval(cx, cy, rx * 0.93, ry * 0.93, { fill: 'none', stroke: GOLD, strokeWidth: 8, opacity: 0.85 }),
    sun(),
    balustrade(Math.PI * 1.02, Math.PI * 1.98),
    temple(),
    stage(),
    ...standing.map(({ svg }) => svg),
    balustrade(-0.06, Math.PI + 0.06),
    ...[
      [180, 1640, 2.1],
      [700, 1760, 2.4],
      [1240, 1750, 2.2],
      [1650, 1620, 2],
    ].map(([x, y, size]) => cloud(x, y, size, 0.82, '#ffdcc8', '#f0b4a6')),
  ]);
}

/**
 * The name has to agree with the one in picture() and with mapfilename in tables.ts. The grid is
 * computed on import, while square is passed on uncalled.
 */
export const squareMap = sampleMap('map_square', mapData(SIDE, SIDE, { datas: cells() }), square);
