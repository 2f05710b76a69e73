import { circle, fade, group, oval, path, picture, stroke } from '../art/draw';
import { boulder, dice } from '../art/scenes/land';
import type { SampleMap } from '../main/land';
import { CORES, DOORS, FLAG, HEIGHT, WIDTH } from './places';

const CELL = 64;
const GRASS = ['#b9c98a', '#a7bd80', '#b4c489'] as const;
const STONE = ['#d8cfb4', '#c3b899', '#9c9278'] as const;
const GOLD = '#e2bd63';

/** A round platform of stone slabs, with runes for what stands on it. */
function platform(x: number, y: number, size: number, glow: string): string {
  const ring = (r: number, more: Record<string, string | number>) => oval(0, 0, r, r * 0.94, more);
  const slabs = Array.from({ length: 16 }, (_, i) => {
    const turn = (i / 16) * 2 * Math.PI;
    const at = (r: number) => `${(Math.cos(turn) * r).toFixed(0)} ${(Math.sin(turn) * r * 0.94).toFixed(0)}`;
    return `M${at(150)} L${at(232)}`;
  }).join(' ');
  const runes = Array.from({ length: 8 }, (_, i) => {
    const turn = ((i + 0.5) / 8) * 2 * Math.PI;
    return group(
      `translate(${(Math.cos(turn) * 118).toFixed(0)} ${(Math.sin(turn) * 111).toFixed(0)}) rotate(${i * 45 + 22})`,
      stroke(i % 2 ? 'M-12 -8 H12 M0 -8 V12 M-9 4 H9' : 'M-10 -10 L0 10 L10 -10 M-6 2 H6', glow, 5),
    );
  }).join('');
  return group(
    `translate(${x} ${y}) scale(${size})`,
    oval(0, 16, 250, 236, { fill: '#5d5a3f', opacity: 0.25 }),
    ring(244, { fill: STONE[2] }),
    ring(236, { fill: STONE[1] }),
    stroke(slabs, STONE[2], 4),
    ring(152, { fill: STONE[0], stroke: STONE[2], strokeWidth: 5 }),
    ring(136, { fill: 'none', stroke: glow, strokeWidth: 4, opacity: 0.8 }),
    runes,
    ring(84, { fill: STONE[1], stroke: glow, strokeWidth: 5 }),
  );
}

/** A trodden way with a soft bend. */
const road = (from: { x: number; y: number }, bend: number): string => {
  const [mx, my] = [(from.x + FLAG.x) / 2, (from.y + FLAG.y) / 2];
  const [dx, dy] = [FLAG.y - from.y, from.x - FLAG.x];
  const length = Math.hypot(dx, dy) || 1;
  return `M${from.x} ${from.y} Q${mx + (dx / length) * bend} ${my + (dy / length) * bend} ${FLAG.x} ${FLAG.y}`;
};

function draw() {
  const random = dice(1207);
  const spot = () => ({ x: random() * WIDTH, y: random() * HEIGHT, size: 0.7 + random() * 0.7 });
  const many = <T>(count: number, make: (at: ReturnType<typeof spot>, i: number) => T): T[] =>
    Array.from({ length: count }, (_, i) => make(spot(), i));
  const ground = fade(...GRASS);
  const roads = [...CORES.map((core, i) => road(core, i % 2 ? 260 : -260)), ...DOORS.map((door) => road(door, 120))];
  const patches = many(46, ({ x, y, size }, i) =>
    oval(x, y, 330 * size, 190 * size, { fill: i % 3 ? '#c6d497' : '#9db679', opacity: 0.5 }),
  );
  const blades = many(620, ({ x, y }, i) =>
    i % 6
      ? stroke(`M${x - 9} ${y} q2 -14 5 -17 M${x} ${y} q0 -17 2 -22 M${x + 9} ${y} q-1 -12 -5 -15`, '#86a163', 4)
      : circle(x, y, 6, { fill: ['#fff3cf', '#f3c27c', '#d9a6b8'][i % 3] }),
  );
  // Broken slabs of a former paved court.
  const slabs = many(90, ({ x, y, size }, i) =>
    group(
      `translate(${x} ${y}) scale(${size}) rotate(${(i * 47) % 360})`,
      path('M-52 -30 L38 -38 L56 14 L-8 40 L-50 22 Z', { fill: STONE[1], stroke: STONE[2], strokeWidth: 3 }),
      stroke('M-30 -8 L12 -2 L20 18', STONE[2], 3),
    ),
  );
  const stones = many(60, ({ x, y, size }) => boulder(x, y, 70 * size, 46 * size, '#a9a78f'));
  const edge = (inset: number, color: string, wide: number) =>
    path(`M${inset} ${inset} H${WIDTH - inset} V${HEIGHT - inset} H${inset} Z`, {
      fill: 'none',
      stroke: color,
      strokeWidth: wide,
    });
  return picture('map_rivals', WIDTH, HEIGHT, [
    ground.def,
    path(`M0 0H${WIDTH}V${HEIGHT}H0Z`, { fill: ground.paint }),
    ...patches,
    ...roads.map((way) => stroke(way, '#b3a577', 178)),
    ...roads.map((way) => stroke(way, '#d5c798', 150)),
    ...slabs,
    ...blades,
    ...stones,
    edge(20, '#7c8a5c', 90),
    edge(70, STONE[2], 26),
    edge(70, STONE[0], 14),
    platform(FLAG.x, FLAG.y, 1.5, GOLD),
    ...CORES.map(({ x, y }) => platform(x, y, 1.1, '#7fd0d6')),
  ]);
}

/** The land that the camps fight for. Only its circles cannot be entered, so all cells are free. */
export const rivalLand: SampleMap = {
  file: 'map_rivals',
  picture: draw(),
  data: {
    width: WIDTH,
    height: HEIGHT,
    realWidth: WIDTH / CELL,
    realHeight: HEIGHT / CELL,
    blockw: CELL,
    blockh: CELL,
    datas: [],
    animBorns: [],
  },
};
