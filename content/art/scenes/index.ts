/*
 * Composes the large landscapes from the building blocks for houses and land, painting each from
 * the sky at the back to the objects in front. Two functions serve more than one picture:
 * `mountainGate` draws one composition in the colours of an `Hour`, and `palaceWith` one courtyard
 * with different side buildings. The other scenes are written out directly. Everything is computed
 * when the module loads, and the results are collected in `scenes` at the end.
 */
import { box, circle, glow, group, oval, type Picture, path, picture, stroke } from '../draw';
import { gate, island, jadeHouse, lamp, nightHouse, type Paint, pavilion, redHouse, snowHouse, steps } from './houses';
import { blossom, boulder, cloud, crane, disc, drift, HEIGHT, hill, mist, peak, pine, range, sky, WIDTH } from './land';

/**
 * The colours of `mountainGate` for one time of day. The layout lies in the function, so a new
 * mood needs just another set of these values.
 */
interface Hour {
  sky: string[];
  disc: string;
  /**
   * The haze, handed to the mountain ranges and peaks and used for the mist between them.
   */
  air: string;
  /**
   * The first two colour one range each, the last one the two peaks beside the hall.
   */
  mountains: [far: string, middle: string, near: string];
  /**
   * `back` serves the hill under the hall and also the grass of the floating islands, `middle` the
   * slopes beside the lower stairs, `front` the nearest corners.
   */
  ground: [back: string, middle: string, front: string];
  stone: string;
  needles: string;
  flower: string;
  cloud: string;
  /**
   * Used for the hall, the gate and the small houses on the islands, so they match.
   */
  house: Paint;
}

const morning: Hour = {
  sky: ['#9fd0cf', '#cfe8de', '#f8f1da', '#f6e6c4'],
  disc: '#fff6da',
  air: '#eef3e2',
  mountains: ['#bcd9d1', '#93c0b5', '#6aa394'],
  ground: ['#6fa98f', '#4f8f7a', '#2f6659'],
  stone: '#e6dabc',
  needles: '#2f7566',
  flower: '#f5bcb8',
  cloud: '#ffffff',
  house: jadeHouse,
};

/**
 * A dark sky with a pale disc, and houses whose windows are lit. The fireworks and lamps that go
 * with it are not part of the colours; they are passed to `mountainGate` separately.
 */
const festival: Hour = {
  sky: ['#232f58', '#4c4a80', '#a8688a', '#f0a988'],
  disc: '#ffeec4',
  air: '#b98aa6',
  mountains: ['#80709f', '#62608f', '#474f7e'],
  ground: ['#48527f', '#363f6c', '#222a50'],
  stone: '#9c8fae',
  needles: '#2b3a66',
  flower: '#e08fa6',
  cloud: '#e6c6d6',
  house: nightHouse,
};

/** A floating cloud, which is round at the bottom too. */
const afloat = (x: number, y: number, size: number, color: string): string =>
  oval(x, y + 19 * size, 138 * size, 17 * size, { fill: color }) + cloud(x, y, size, 1, color);

/** The path to the mountain gate. */
const mountainGate = (name: string, hour: Hour, ...more: string[]): Picture => {
  const [far, middle, near] = hour.mountains;
  // `field` is the middle ground colour, since `middle` already names a mountain colour. The
  // slopes in this colour are drawn to fit the lower stairs: these start at 480 - 90 = 390, where
  // the left slope ends, and reach 480 - 236 = 244 at the bottom, just over the slope's edge at
  // 250. Changing the width of the stairs means changing that path too. `more` is painted last, in
  // front of everything else.
  const [back, field, front] = hour.ground;
  return picture(name, WIDTH, HEIGHT, [
    sky(...hour.sky),
    disc(480, 470, 150, hour.disc),
    range(5, 1000, 430, 5, far, hour.air),
    island(770, 690, 0.82, back, '#8f8a7c', pavilion(10, -8, 0.62, hour.house, 2), pine(-76, -2, 0.42, hour.needles)),
    island(170, 800, 0.5, back, '#8f8a7c', pavilion(0, -8, 0.7, hour.house, 1), blossom(84, 0, 0.4, hour.flower)),
    afloat(800, 812, 0.9, hour.cloud),
    afloat(200, 880, 0.8, hour.cloud),
    range(23, 1150, 430, 4, middle, hour.air),
    mist(900, 300, hour.air, 0.75),
    peak(70, 1320, 420, 560, near, hour.air),
    peak(920, 1320, 460, 480, near, hour.air),
    pavilion(480, 1120, 1.15, hour.house, 3),
    cloud(330, 1150, 1.5, 0.95, hour.cloud),
    cloud(660, 1160, 1.7, 0.95, hour.cloud),
    hill(1230, back, 40),
    steps(480, 1150, 1320, 40, 78, hour.stone),
    pine(130, 1330, 1.25, hour.needles),
    blossom(850, 1320, 1.15, hour.flower),
    gate(480, 1330, 1.12, hour.house, '问道'),
    path(
      'M-10 1330 C120 1290 260 1310 390 1326 L250 1710 H-10 Z M970 1330 C850 1290 690 1310 570 1326 L710 1710 H970 Z',
      {
        fill: field,
      },
    ),
    steps(480, 1320, 1710, 90, 236, hour.stone),
    boulder(-60, 1570, 270, 160, '#7d8a86'),
    boulder(780, 1600, 260, 150, '#7d8a86'),
    path('M-10 1500 C100 1470 190 1540 250 1710 H-10 Z M970 1530 C860 1490 760 1570 712 1710 H970 Z', { fill: front }),
    ...more,
  ]);
};

/** A round terrace above the clouds, as a background for figures. */
const terrace = picture('scene_hall', WIDTH, HEIGHT, [
  sky('#8fc4c8', '#c4e2dc', '#f6efd8', '#fbe6c2'),
  disc(480, 690, 250, '#fff4d2', 0.5),
  range(11, 1060, 420, 5, '#b5d5ce', '#eef3e2'),
  range(31, 1120, 330, 4, '#8dbcb2', '#eef3e2'),
  crane(220, 470, 0.9),
  crane(330, 410, 0.6),
  crane(740, 540, 0.7),
  pavilion(140, 930, 0.8, jadeHouse, 2),
  pavilion(830, 940, 0.9, jadeHouse, 3),
  mist(860, 260, '#f4f3e2', 0.9),
  cloud(120, 1000, 1.5),
  cloud(850, 1010, 1.7),
  oval(480, 1040, 392, 96, { fill: '#a8966c' }),
  oval(480, 1016, 392, 96, { fill: '#d9c79c' }),
  oval(480, 1000, 376, 88, { fill: '#f1e4c3' }),
  oval(480, 1000, 330, 74, { fill: 'none', stroke: '#d3b87a', strokeWidth: 5 }),
  oval(480, 1000, 220, 48, { fill: '#e8d6a8' }),
  oval(480, 1000, 200, 43, { fill: 'none', stroke: '#c9a65c', strokeWidth: 3 }),
  group(
    'translate(480 1000) scale(1 0.215)',
    path('M0 -190 A190 190 0 0 1 0 190 A95 95 0 0 1 0 0 A95 95 0 0 0 0 -190 Z', { fill: '#cfb377', opacity: 0.7 }),
    circle(0, -95, 26, { fill: '#cfb377', opacity: 0.7 }),
    circle(0, 95, 26, { fill: '#f1e4c3' }),
  ),
  cloud(60, 1120, 2),
  cloud(520, 1130, 2.3),
  cloud(900, 1140, 1.9),
  hill(1210, '#f7f6ea', 40),
  cloud(260, 1260, 2.4, 1, '#ffffff'),
  cloud(760, 1300, 2.6, 1, '#ffffff'),
  hill(1390, '#dcebe2', 60),
  cloud(420, 1470, 2.8, 0.95),
  hill(1560, '#b9d8ce', 50),
  drift(5, 26, '#f5bcb8', 300),
]);

/**
 * The joints are 132 apart, and their start depends on x, so stems differ without random numbers:
 * x = 60 gives 2220 % 130 = 10, x = 300 gives 50. Stems whose x differs by 130 get joints at the
 * same heights.
 */
const bamboo = (x: number, width: number, color: string, light: string): string =>
  box(x, -10, width, HEIGHT, 0, { fill: color }) +
  box(x + width * 0.18, -10, width * 0.2, HEIGHT, 0, { fill: light, opacity: 0.5 }) +
  Array.from({ length: 13 }, (_, i) =>
    stroke(`M${x - 1} ${((x * 37) % 130) + i * 132} h${width + 2}`, light, width * 0.14),
  ).join('');

/**
 * Five leaves hang from one point, x, y. Each is drawn straight down, 96 long, and then turned
 * around that point, from -70 to 62 degrees.
 */
const leaves = (x: number, y: number, size: number, color: string): string =>
  `<g transform="translate(${x} ${y}) scale(${size})">${[-70, -35, 0, 30, 62]
    .map((turn) => path('M0 0 C10 20 12 60 0 96 C-12 60 -10 20 0 0 Z', { fill: color, transform: `rotate(${turn})` }))
    .join('')}</g>`;

/**
 * Depth comes from three rows of bamboo, 20, 34 and 54 wide and darker towards the front, with
 * mist between the first two. The pavilion and the path stand behind the last row, so these stems
 * may cross them.
 */
const forest = picture('scene_forest', WIDTH, HEIGHT, [
  sky('#bfe0b4', '#e3f0cf', '#f6f4d6', '#cfe3b0'),
  disc(560, 520, 120, '#fffbe0', 0.8),
  ...[60, 190, 300, 430, 610, 700, 820, 930].map((x) => bamboo(x, 20, '#b5d6a0', '#d3e8bd')),
  mist(500, 700, '#f3f6dc', 0.8),
  ...[20, 240, 760, 880].map((x) => bamboo(x, 34, '#7fb37a', '#b5d99a')),
  pavilion(560, 1080, 0.9, jadeHouse, 1),
  hill(1070, '#9cc886', 40),
  path(
    'M520 1092 C560 1180 380 1240 420 1360 S560 1560 300 1710 H760 C800 1560 640 1440 600 1340 S640 1180 596 1092 Z',
    { fill: '#efe3bd' },
  ),
  ...[-20, 130, 850].map((x) => bamboo(x, 54, '#4f9166', '#8cc588')),
  ...[
    [60, 150, 1.6],
    [230, 60, 1.5],
    [170, 330, 1.3],
    [760, 90, 1.5],
    [900, 240, 1.7],
    [830, 420, 1.2],
  ].map(([x, y, size]) => leaves(x, y, size, '#4a9560')),
  boulder(-30, 1440, 260, 130, '#8da394'),
  boulder(740, 1500, 280, 150, '#8da394'),
  path('M-10 1430 C120 1400 230 1500 300 1710 H-10 Z M970 1490 C880 1450 780 1560 760 1710 H970 Z', {
    fill: '#5a9a63',
  }),
]);

/**
 * The dark openings are painted after the two large boulders, as they would vanish behind them
 * otherwise. The caravan follows the hill it walks on, and its animals stand at 1052, 1060 and
 * 1068, so the line descends to the right.
 */
const desert = picture('scene_desert', WIDTH, HEIGHT, [
  sky('#86c2cf', '#cfe2d2', '#fbeac4', '#fbd69a'),
  disc(690, 430, 92, '#fff6d0'),
  range(44, 1020, 300, 4, '#e6c9a0', '#f8e2b8'),
  hill(930, '#eecb8c', 70, 60),
  boulder(20, 1060, 400, 430, '#cf9560'),
  boulder(-90, 1090, 300, 300, '#bf834f'),
  ...[
    [150, 900],
    [240, 840],
    [250, 950],
    [330, 930],
    [90, 980],
  ].map(([x, y]) =>
    path(`M${x - 20} ${y + 30} V${y} Q${x} ${y - 24} ${x + 20} ${y} V${y + 30} Z`, { fill: '#7a4630' }),
  ),
  pavilion(690, 1010, 0.95, redHouse, 4),
  hill(1040, '#e6b872', 80),
  // A caravan on the ridge.
  ...[430, 500, 570].map(
    (x, i) =>
      `<g transform="translate(${x} ${1052 + i * 8})">${path('M-22 0 V-22 C-20 -36 -10 -36 -6 -28 C0 -40 10 -40 12 -28 C20 -30 22 -44 24 -50 L36 -46 C32 -36 32 -20 18 -14 V0 H13 V-12 H-16 V0 Z', { fill: '#8a5533' })}${box(-9, -33, 13, 13, 3, { fill: '#c5523f' })}</g>`,
  ),
  hill(1180, '#dca55e', 90, -80),
  stroke('M120 1262 C300 1210 420 1270 560 1296 M600 1240 C720 1262 820 1250 930 1210', '#f3d39c', 5, { opacity: 0.6 }),
  hill(1400, '#c98c4a', 80, 50),
  stroke('M60 1480 C220 1420 360 1480 520 1500', '#eabf80', 5, { opacity: 0.5 }),
  boulder(760, 1560, 260, 150, '#a8703f'),
  hill(1590, '#b3763c', 40),
]);

/**
 * The fourth number of the pines is passed on as the last argument of `pine`, 1 for one tree and
 * -1 for the other. The white shape after the boulder lies on its top and must stay behind it in
 * the list. The drift comes last, so its flakes fall in front of the whole scene.
 */
const snow = picture('scene_snow', WIDTH, HEIGHT, [
  sky('#7fa9cc', '#bcd6e6', '#eef3f2', '#f6ece0'),
  disc(300, 420, 90, '#fffaf0'),
  range(3, 960, 440, 4, '#b3cde0', '#f1f5f6'),
  range(17, 1040, 420, 4, '#86abc8', '#eef4f7'),
  mist(820, 240, '#f6f9fa', 0.8),
  pavilion(650, 1020, 1.15, snowHouse, 2),
  pavilion(440, 1040, 0.7, snowHouse, 1),
  hill(1030, '#eef4f7', 50),
  ...[
    [110, 1150, 1.35, 1],
    [860, 1130, 1.1, -1],
  ].map(([x, y, size, flip]) => pine(x, y, size, '#7ba3ac', '#5b4a4a', flip)),
  hill(1180, '#dfeaf1', 70, 60),
  blossom(800, 1450, 1.2, '#e58496', -1),
  boulder(40, 1440, 260, 130, '#9fb6c6'),
  path('M60 1372 C80 1310 200 1290 270 1376 C230 1366 210 1386 170 1372 C130 1388 100 1362 60 1372 Z', {
    fill: '#fff',
  }),
  hill(1430, '#cbdde8', 60),
  hill(1580, '#b5ccdb', 40, -60),
  drift(9, 90, '#ffffff', 0, 8),
]);

/** A palace with additional buildings beside the great hall. */
const palaceWith = (name: string, houses: string[]) =>
  picture(name, WIDTH, HEIGHT, [
    sky('#5f4a70', '#b5606a', '#f2a878', '#fbdca8'),
    disc(480, 600, 170, '#fff0c6'),
    range(12, 1040, 380, 5, '#c07a78', '#f6c79c'),
    mist(800, 240, '#fbd9ac', 0.8),
    ...houses,
    pavilion(480, 1060, 2, redHouse, 3),
    cloud(150, 1080, 1.4, 0.9, '#fdeed8', '#e0b98f'),
    cloud(820, 1085, 1.5, 0.9, '#fdeed8', '#e0b98f'),
    box(0, 1096, WIDTH, 700, 0, { fill: '#c98e68' }),
    path('M0 1096 H960 V1130 H0 Z', { fill: '#a86c50' }),
    ...[1180, 1270, 1400, 1580].map((y, i) => stroke(`M0 ${y} H960`, '#b57a58', 3 + i)),
    ...[-520, -300, 300, 520].map((x) => stroke(`M${480 + x * 0.5} 1130 L${480 + x * 1.9} 1700`, '#b57a58', 4)),
    steps(480, 1096, 1300, 120, 170, '#f3e0ba'),
    path('M310 1300 H650 L760 1710 H200 Z', { fill: '#b9483a' }),
    path('M330 1300 L226 1710 M630 1300 L734 1710', { stroke: '#e9b84c', strokeWidth: 9, fill: 'none' }),
    ...[
      [90, 1300, 1],
      [870, 1300, 1],
      [40, 1520, 1.5],
      [920, 1520, 1.5],
    ].map(([x, y, size]) => lamp(x, y, size, 1)),
  ]);
const palace = palaceWith(
  'scene_palace',
  [130, 830].map((x) => pavilion(x, 1060, 1.2, redHouse, 2)),
);
/** The area of a guild, with its own buildings. */
const guildGround = palaceWith('scene_guild', []);

/**
 * A firework: sixteen rays around x, y over a soft glow, fitting into the radius r.
 */
const burst = (x: number, y: number, r: number, color: string): string => {
  const light = glow(color, color);
  const rays = Array.from({ length: 16 }, (_, i) => {
    const angle = (i * Math.PI) / 8;
    // A point on the current ray at a given distance from the centre, rounded to whole units to
    // keep the path text short.
    const at = (far: number) => `${(x + Math.cos(angle) * far).toFixed(0)} ${(y + Math.sin(angle) * far).toFixed(0)}`;
    // Long and short rays alternate: even ones run from 0.35 to 1 of the radius, odd ones from 0.5
    // to 0.8. For x = 170, y = 300 and r = 90, ray 0 ends at 260 300 and ray 1 at 237 328.
    return `M${at(r * (i % 2 ? 0.5 : 0.35))} L${at(r * (i % 2 ? 0.8 : 1))}`;
  }).join(' ');
  return light.def + circle(x, y, r, { fill: light.paint, opacity: 0.35 }) + stroke(rays, color, 5, { opacity: 0.9 });
};

/**
 * Both login pictures share one layout. The second adds three fireworks and eight lamps with full
 * glow, which land on top of the finished landscape, so their positions are picture coordinates
 * chosen to suit it.
 */
export const scenes: Picture[] = [
  mountainGate('login_bg', morning),
  mountainGate(
    'login_ld_bg',
    festival,
    burst(170, 300, 90, '#ffd98a'),
    burst(820, 240, 110, '#f6a0a8'),
    burst(660, 120, 70, '#a8dce6'),
    ...[
      [90, 620, 0.6],
      [300, 720, 0.5],
      [610, 640, 0.5],
      [900, 560, 0.6],
      [120, 1050, 1],
      [850, 980, 0.9],
      [660, 860, 0.6],
      [330, 930, 0.7],
    ].map(([x, y, size]) => lamp(x, y, size, 1)),
  ),
  terrace,
  forest,
  desert,
  snow,
  palace,
  guildGround,
];
