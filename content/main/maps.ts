import { circle, fade, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { blossom } from '../art/scenes/land';

/** A map as a picture, with its ground in cells. */
export interface SampleMap {
  file: string;
  picture: Picture;
  data: object;
}

const WIDTH = 1536;
const HEIGHT = 1536;
const CELL = 64;

interface Thing {
  x: number;
  y: number;
  size: number;
}

function spread(seed: number, count: number, apart: number): Thing[] {
  let state = seed;
  const random = () => {
    state = (Math.imul(state, 1103515245) + 12345) & 0x7fffffff;
    return state / 0x7fffffff;
  };
  const found: Thing[] = [];
  for (let tries = 0; found.length < count && tries < 4000; tries++) {
    const x = 60 + random() * (WIDTH - 120);
    const y = 120 + random() * (HEIGHT - 180);
    const size = 0.8 + random() * 0.5;
    const centre = Math.hypot(x - WIDTH / 2, y - HEIGHT / 2) < 330;
    const pond = Math.hypot((x - 1160) / 1.6, y - 420) < 170;
    if (!centre && !pond && found.every((t) => Math.hypot(t.x - x, t.y - y) > apart)) found.push({ x, y, size });
  }
  return found.sort((a, b) => a.y - b.y);
}

const trees = spread(7, 46, 118);
const rocks = spread(21, 14, 200).filter((rock) => trees.every((t) => Math.hypot(t.x - rock.x, t.y - rock.y) > 80));

const GREENS = ['#7fbb78', '#6cab72', '#f3b6b6', '#8fc47c'];

const tree = ({ x, y, size }: Thing, i: number): string =>
  oval(x, y + 3, 66 * size, 17 * size, { fill: '#2b4a35', opacity: 0.26 }) +
  blossom(x, y, size * 0.72, GREENS[i % GREENS.length], i % 2 ? 1 : -1);

const rock = ({ x, y, size }: Thing): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    oval(0, 8, 46, 14, { fill: '#2b4a35', opacity: 0.25 }),
    path('M-42 8 C-44 -22 -18 -40 4 -36 C30 -38 44 -12 42 8 Z', { fill: '#a7a494' }),
    path('M-28 -2 C-26 -22 -10 -30 4 -28', { fill: 'none', stroke: '#cfcbb8', strokeWidth: 6, strokeLinecap: 'round' }),
  );

const grass = (): string =>
  spread(99, 150, 46)
    .map(({ x, y }, i) =>
      i % 5
        ? stroke(`M${x - 8} ${y} q2 -12 4 -14 M${x} ${y} q0 -14 2 -18 M${x + 8} ${y} q-1 -10 -4 -13`, '#6fa56a', 3.5)
        : circle(x, y, 5, { fill: i % 2 ? '#fff2c4' : '#f3c0b4' }),
    )
    .join('');

/** The whole map as one small picture. */
const small = ({ svg, name }: Picture, size = 600): Picture => ({
  name: `${name}_small`,
  width: size,
  height: size,
  svg: svg.replace(/width="\d+" height="\d+"/, `width="${size}" height="${size}"`),
});

function draw(): Picture {
  const ground = fade('#a8cf94', '#93c084', '#a4ca8c');
  const water = fade('#8fcbd0', '#6aaeb9');
  return picture('map_meadow', WIDTH, HEIGHT, [
    ground.def,
    water.def,
    path(`M0 0H${WIDTH}V${HEIGHT}H0Z`, { fill: ground.paint }),
    ...[
      [300, 340, 300],
      [1200, 1200, 340],
      [420, 1240, 260],
    ].map(([x, y, r]) => oval(x, y, r, r * 0.6, { fill: '#b8d9a0', opacity: 0.6 })),
    stroke(`M-40 1120 C300 1020 520 900 768 860 S1240 760 1580 880`, '#c9b98d', 112),
    stroke(`M-40 1120 C300 1020 520 900 768 860 S1240 760 1580 880`, '#e3d6ac', 92),
    stroke(`M768 860 C720 620 760 360 700 -40`, '#e3d6ac', 76),
    oval(1160, 420, 258, 158, { fill: '#d8cfa4' }),
    oval(1160, 424, 238, 142, { fill: water.paint }),
    stroke('M1040 400 q40 -14 80 0 M1180 460 q46 -14 92 0', '#d5eff0', 6),
    ...[
      [1080, 470],
      [1256, 380],
      [1206, 350],
    ].map(([x, y]) => oval(x, y, 26, 15, { fill: '#5f9f68' }) + circle(x + 6, y - 8, 8, { fill: '#f3c0b4' })),
    grass(),
    ...[...trees.map((t, i) => ({ y: t.y, svg: tree(t, i) })), ...rocks.map((r) => ({ y: r.y, svg: rock(r) }))]
      .sort((a, b) => a.y - b.y)
      .map(({ svg }) => svg),
  ]);
}

const columns = WIDTH / CELL;
const rows = HEIGHT / CELL;

/** Trees, rocks and water are in the way. */
const cells = Array.from({ length: columns * rows }, (_, i) => {
  const x = ((i % columns) + 0.5) * CELL;
  const y = (Math.floor(i / columns) + 0.5) * CELL;
  const hit = [...trees, ...rocks].some((thing) => Math.abs(thing.x - x) < 34 && Math.abs(thing.y - y) < 30);
  const wet = Math.hypot((x - 1160) / 1.65, y - 424) < 150;
  return hit || wet ? 1 : 0;
});

/** Where the creatures of the meadow are born. */
export const births: [id: number, x: number, y: number][] = [
  [1001, 560, 760],
  [1002, 920, 740],
  [1003, 680, 1060],
  [1001, 980, 1020],
  [1002, 460, 980],
  [1003, 1120, 900],
  [1001, 300, 1060],
  [1002, 700, 520],
];

export const meadow: SampleMap = {
  file: 'map_meadow',
  picture: draw(),
  data: {
    width: WIDTH,
    height: HEIGHT,
    realWidth: columns,
    realHeight: rows,
    blockw: CELL,
    blockh: CELL,
    datas: cells,
    animBorns: births.map(([id, x, y]) => ({ id, x, y })),
  },
};

export const smallMaps = [small(meadow.picture)];
export const maps = [meadow];
