/*
 * Paints the backgrounds of fights as layers of vector markup, from the sky to the nearest hill.
 * Each place is a record of colours and additional parts, and one function puts them all together
 * in the same order, so places differ only in their data. Helpers for the stone floor, the grass
 * and the boulders return strings that go into those records. The scenery is placed from the
 * horizon and the floor from the line of the fighters, so the two heights have to fit together.
 */
import { box, circle, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { gate, jadeHouse, lamp, nightHouse, pavilion, redHouse, snowHouse } from '../art/scenes/houses';
import {
  blossom,
  boulder,
  cloud,
  crane,
  dice,
  disc,
  drift,
  HEIGHT,
  hill,
  mist,
  pine,
  range,
  sky,
  WIDTH,
} from '../art/scenes/land';

/** The vertical positions of the fighters and of the horizon. */
const LINE = 1008;
/**
 * It lies 130 above LINE, as y grows downwards. Mountains, mist and the first two hills move with
 * it, but the front hill at 1420 and the boulders in the corners stay where they are.
 */
const HORIZON = 878;

/**
 * Everything that makes one place differ from another. Positions and sizes of the common layers
 * are not part of it.
 */
interface Place {
  sky: string[];
  /**
   * Spread into the arguments of disc, so the order of the four values matters.
   */
  light: [x: number, y: number, r: number, color: string];
  /**
   * Shared by both mountain ranges and the mist before them, so that they blend into one haze.
   */
  air: string;
  /**
   * The far range is drawn first and is the higher one, 430 against 290, so it still shows above
   * the near one.
   */
  mountains: [far: string, near: string];
  /** Colours from the horizon to the lower edge. */
  ground: [back: string, middle: string, front: string];
  /**
   * Drawn after the mist and before the first hill. Buildings and trees have their foot a little
   * below the horizon, so that the hill covers it and they seem to stand behind its edge.
   */
  behind?: string[];
  /**
   * Drawn on the middle hill, but before the front one, which can cover the lower parts. Floors,
   * grass and clouds near the fighters belong here.
   */
  before?: string[];
}

/** A floor of laid stones, with the sign of the two powers in its middle. */
const terrace = (stone: string, edge: string, line: string): string =>
  oval(480, LINE + 58, 452, 148, { fill: edge }) +
  oval(480, LINE + 36, 452, 146, { fill: stone }) +
  oval(480, LINE + 36, 424, 134, { fill: 'none', stroke: line, strokeWidth: 5, opacity: 0.7 }) +
  oval(480, LINE + 36, 236, 74, { fill: 'none', stroke: line, strokeWidth: 4, opacity: 0.6 }) +
  Array.from({ length: 16 }, (_, i) => {
    // A point on the unit circle; 16 steps of π / 8 make one full turn.
    const [x, y] = [Math.cos((i * Math.PI) / 8), Math.sin((i * Math.PI) / 8)];
    // Stretches that point to an ellipse around the middle of the floor. For i = 0, at(236, 74) is
    // 716 1044, and for i = 4 it is 480 1118.
    const at = (rx: number, ry: number) => `${(480 + x * rx).toFixed(0)} ${(LINE + 36 + y * ry).toFixed(0)}`;
    // The radii are those of the two rings above, so each joint runs exactly from the inner to the
    // outer ring. Change them together.
    return stroke(`M${at(236, 74)} L${at(424, 134)}`, line, 3, { opacity: 0.35 });
  }).join('') +
  group(
    `translate(480 ${LINE + 36}) scale(1 0.315)`,
    path('M0 -200 A200 200 0 0 1 0 200 A100 100 0 0 1 0 0 A100 100 0 0 0 0 -200 Z', { fill: line, opacity: 0.32 }),
    circle(0, -100, 26, { fill: line, opacity: 0.32 }),
    circle(0, 100, 26, { fill: stone }),
  );

/** Grass or small stones in the foreground. */
function tufts(seed: number, color: string, count = 26): string {
  // Each tuft takes two numbers from this one source, first for x and then for y, so another order
  // of the calls would scatter the grass differently.
  const random = dice(seed);
  return Array.from({ length: count }, () => {
    // The exponent pulls fractions towards 0, which puts more tufts near the horizon, where
    // distant grass looks denser. A draw of 0.5 gives 0.435 * 640, so y is about 1207 instead of
    // 1248.
    const [x, y] = [random() * WIDTH, HORIZON + 50 + random() ** 1.2 * 640];
    // Perspective: the lower a tuft stands, the nearer and larger it is. At y = 1207 the size is
    // 0.6 + 329 / 500, about 1.26; at the upper limit of 928 it is 0.7.
    const size = 0.6 + (y - HORIZON) / 500;
    // One path with three blades from the same root. After the first and the second blade, a move
    // leads back by exactly the height just drawn, so a new height for a blade needs the same
    // number in its move. Only heights and line width grow with the size; the spread of 12 to each
    // side is fixed.
    return stroke(
      `M${x.toFixed(0)} ${y.toFixed(0)} q-4 ${(-12 * size).toFixed(0)} -12 ${(-18 * size).toFixed(0)} m12 ${(18 * size).toFixed(0)} v${(-22 * size).toFixed(0)} m0 ${(22 * size).toFixed(0)} q4 ${(-12 * size).toFixed(0)} 12 ${(-17 * size).toFixed(0)}`,
      color,
      3 * size,
      { opacity: 0.55 },
    );
  }).join('');
}

/**
 * Puts the layers in order of distance, as each one covers those before it. A place without
 * `behind` or `before` just has fewer layers.
 */
function ground(name: string, { sky: tones, light, air, mountains, ground, behind = [], before = [] }: Place): Picture {
  const [far, near] = mountains;
  // In here `ground` means the three colours and hides the function of the same name.
  const [back, middle, front] = ground;
  // The first argument of the ranges comes from the length of the name, 13 and 39 for
  // battle_meadow. Renaming a place can therefore change its mountains, and names of the same
  // length, such as battle_topcombat and battle_guildBoss with 16, get the same numbers.
  return picture(name, WIDTH, HEIGHT, [
    sky(...tones),
    disc(...light),
    range(name.length, HORIZON + 60, 430, 5, far, air),
    range(name.length * 3, HORIZON + 90, 290, 4, near, air),
    mist(HORIZON - 160, 240, air, 0.85),
    ...behind,
    hill(HORIZON, back, 22),
    hill(HORIZON + 74, middle, 18, 60),
    ...before,
    hill(1420, front, 46, -60),
  ]);
}

/**
 * Two boulders as one string, so they fill a single entry of `before`. The left one starts outside
 * the picture at -70, and both frame the fight without reaching its middle at 480.
 */
const stones = (color: string): string => boulder(-70, 1500, 300, 170, color) + boulder(740, 1530, 300, 180, color);

/** The backgrounds of fights. The fighters are placed in the middle. */
export const battleGrounds: Picture[] = [
  ground('battle_meadow', {
    sky: ['#7fc0cf', '#bfe3dc', '#f3f3d8', '#fbe9c4'],
    light: [690, 420, 90, '#fff8de'],
    air: '#eef4e0',
    mountains: ['#a9d2cb', '#7fb9a8'],
    ground: ['#9ccf8c', '#83bf78', '#4f9468'],
    behind: [
      crane(250, 470, 0.8),
      crane(350, 420, 0.5),
      pavilion(800, HORIZON + 6, 0.75, jadeHouse, 2),
      blossom(130, HORIZON + 30, 0.95),
      cloud(420, 560, 1.1, 0.9),
    ],
    before: [
      tufts(7, '#4c8f5c', 34),
      oval(480, LINE + 30, 380, 84, { fill: '#e6dca4', opacity: 0.55 }),
      stones('#8fa79a'),
    ],
  }),
  ground('battle_arena', {
    sky: ['#8fc4c8', '#c4e2dc', '#f6efd8', '#fbe6c2'],
    light: [480, 520, 200, '#fff4d2'],
    air: '#f3f1de',
    mountains: ['#b5d5ce', '#8dbcb2'],
    ground: ['#cfdcc0', '#b9cfae', '#7fa58c'],
    behind: [
      pavilion(170, HORIZON + 10, 0.95, redHouse, 3),
      pavilion(800, HORIZON + 10, 0.95, redHouse, 3),
      gate(480, HORIZON + 16, 0.82, redHouse, '演武'),
    ],
    before: [terrace('#f1e4c3', '#b39a68', '#c9a65c'), stones('#a8a690')],
  }),
  ground('battle_topcombat', {
    sky: ['#2a3262', '#5a4a86', '#c0708a', '#f6b88a'],
    light: [480, 560, 170, '#ffe8b8'],
    air: '#d79aa6',
    mountains: ['#80709f', '#5c5a8c'],
    ground: ['#6a6598', '#575287', '#33345f'],
    behind: [
      pavilion(480, HORIZON + 14, 1.25, nightHouse, 3),
      lamp(170, HORIZON + 40, 1.2),
      lamp(790, HORIZON + 40, 1.2),
      drift(9, 30, '#ffd98a', 200, 6),
    ],
    before: [terrace('#d9b98a', '#7a5a4a', '#8c5a34'), stones('#6f6a94')],
  }),
  ground('battle_CrossArena', {
    sky: ['#74a6d8', '#b7d8ee', '#eaf3f4', '#f6ecd8'],
    light: [300, 430, 100, '#fffbe8'],
    air: '#f2f6f4',
    mountains: ['#b3cfe6', '#86aed0'],
    ground: ['#e8eef0', '#d4e0e6', '#a3bccb'],
    behind: [cloud(160, 840, 1.6, 1), cloud(800, 820, 1.9, 1), pavilion(480, HORIZON + 10, 1.1, snowHouse, 3)],
    before: [terrace('#eef4f6', '#8fa9ba', '#6d9cc0'), cloud(70, 1330, 2.4, 1), cloud(880, 1360, 2.6, 1)],
  }),
  ground('battle_xutiandian', {
    sky: ['#15213f', '#284a78', '#4f86a8', '#a8d4d0'],
    light: [480, 470, 130, '#e8fbff'],
    air: '#8fc4d0',
    mountains: ['#4f7da6', '#3a6390'],
    ground: ['#5f93ad', '#47799a', '#28506f'],
    behind: [pavilion(480, HORIZON + 10, 1.3, jadeHouse, 3), drift(3, 40, '#dffaff', 100, 5)],
    before: [
      terrace('#bfe3e6', '#3a6a88', '#3f8fa6'),
      cloud(120, 1350, 2.6, 0.9, '#cfe8ee'),
      cloud(850, 1340, 2.4, 0.9, '#cfe8ee'),
    ],
  }),
  ground('battle_guildBoss', {
    sky: ['#3a1c2c', '#7a2f34', '#d06a3c', '#f6b45a'],
    light: [600, 560, 150, '#ffd98a'],
    air: '#d88a58',
    mountains: ['#8a4a44', '#69343a'],
    ground: ['#8f5a44', '#774638', '#4a2a2a'],
    behind: [boulder(-60, HORIZON + 60, 320, 420, '#5a3034'), boulder(720, HORIZON + 60, 320, 380, '#5a3034')],
    before: [
      tufts(5, '#3a2226', 14),
      oval(480, LINE + 30, 400, 92, { fill: '#c07a4a', opacity: 0.45 }),
      drift(8, 44, '#ffb65a', 200, 6),
      stones('#5c3a38'),
    ],
  }),
  ground('battle_guildBattle', {
    sky: ['#86b0c0', '#d8dcc4', '#fbe0ac', '#f6c27a'],
    light: [480, 600, 120, '#fff2c4'],
    air: '#f3dcae',
    mountains: ['#c0b494', '#9a9674'],
    ground: ['#c8b47c', '#b49f66', '#84774c'],
    behind: [gate(200, HORIZON + 20, 0.9, jadeHouse, '攻'), gate(760, HORIZON + 20, 0.9, redHouse, '守')],
    before: [
      tufts(11, '#7a6a3c', 26),
      oval(480, LINE + 30, 400, 88, { fill: '#efe0b0', opacity: 0.5 }),
      stones('#9a8c68'),
    ],
  }),
  ground('battle_mine', {
    sky: ['#1a2230', '#2c3a4a', '#3f5260', '#5f7472'],
    light: [480, 620, 90, '#ffe2a0'],
    air: '#6f8684',
    mountains: ['#46586a', '#36485a'],
    ground: ['#5a6a6e', '#4a5a60', '#2c3a42'],
    behind: [
      box(0, 0, WIDTH, 250, 0, { fill: '#141c28' }),
      path(
        'M0 240 L70 420 L130 244 L230 380 L310 240 L420 330 L520 240 L640 400 L720 240 L820 350 L900 240 L960 380 V0 H0 Z',
        {
          fill: '#141c28',
        },
      ),
      lamp(200, HORIZON + 50, 1.2),
      lamp(770, HORIZON + 50, 1.2),
    ],
    before: [
      oval(480, LINE + 30, 390, 88, { fill: '#8a9a90', opacity: 0.35 }),
      drift(4, 24, '#ffd98a', 300, 5),
      stones('#44545e'),
    ],
  }),
  ground('battle_swordParadise', {
    sky: ['#9fb4e0', '#d8d4ee', '#fbeaea', '#fbdcc4'],
    light: [360, 440, 110, '#fffaf0'],
    air: '#f3e8ee',
    mountains: ['#b9b4d8', '#8f92c0'],
    ground: ['#c8c0d8', '#b0a8c8', '#7f7aa6'],
    behind: [150, 270, 700, 830].map((x, i) =>
      group(
        `translate(${x} ${HORIZON + 40}) rotate(${[-8, 5, -4, 9][i]}) scale(${[1, 0.7, 0.8, 1.1][i]})`,
        path('M-12 0 L-9 -190 H9 L12 0 Z', { fill: '#e4ecf4', stroke: '#6a7aa0', strokeWidth: 4 }),
        path('M-40 -190 H40 V-208 H-40 Z', { fill: '#c9a65c', stroke: '#6a4f2c', strokeWidth: 4 }),
        box(-8, -262, 16, 56, 5, { fill: '#5a6a9a', stroke: '#3a466a', strokeWidth: 4 }),
      ),
    ),
    before: [terrace('#ece8f4', '#8a84ac', '#9a8cc8'), stones('#9a94b8')],
  }),
  ground('battle_demonBoss', {
    sky: ['#241c3c', '#4a2c5c', '#8a3f66', '#d87a6a'],
    light: [300, 430, 100, '#ffd0c0'],
    air: '#a8688a',
    mountains: ['#5c4478', '#43315f'],
    ground: ['#65507c', '#524068', '#2e2442'],
    behind: [pine(160, HORIZON + 40, 1.1, '#2a2044'), pine(820, HORIZON + 30, 1.2, '#2a2044', '#3a2a3c', -1)],
    before: [
      tufts(13, '#2c2140', 22),
      oval(480, LINE + 30, 390, 88, { fill: '#c07a9a', opacity: 0.35 }),
      drift(6, 36, '#ff9a8a', 200, 5),
      stones('#4a3a60'),
    ],
  }),
  ground('zdys_bg', {
    sky: ['#f6d8dc', '#fbeae0', '#fdf6e6', '#fbe6c8'],
    light: [480, 500, 170, '#fffdf4'],
    air: '#fdf3e8',
    mountains: ['#f0cdd0', '#e8b4ba'],
    ground: ['#f4dfc8', '#ecd0b8', '#d6a99a'],
    behind: [
      blossom(140, HORIZON + 40, 1.2),
      blossom(830, HORIZON + 36, 1.25, '#f3b3b4', -1),
      drift(2, 50, '#f5a9b0', 100),
    ],
    before: [terrace('#fdf3e0', '#d8a98c', '#e08f8a')],
  }),
];
