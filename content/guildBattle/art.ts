/*
 * Draws the pictures of the guild battle: two camps, the stands of the defenders, two star icons
 * and the seals for victory and defeat. Each camp is described by one record of colours and words
 * and becomes two backgrounds, one above the other. Both camps share the same layout, so a change
 * in the drawing moves things in both.
 */
import { box, brushed, circle, fade, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { alias } from '../art/marks';
import { gate, jadeHouse, lamp, type Paint, pavilion, redHouse } from '../art/scenes/houses';
import { cloud, dice, disc, mist, range, sky, WIDTH } from '../art/scenes/land';

const SCREEN = 720;
const FIELD = 830;
/** The upper edge of the ground in a camp. */
const HORIZON = 300;

/**
 * The ground colours run from the horizon towards the viewer. The word is written on the gate and
 * on the left banner.
 */
interface Camp {
  name: string;
  sky: [string, string, string];
  sun: string;
  mountains: string;
  air: string;
  ground: [back: string, middle: string, front: string];
  paint: Paint;
  word: string;
  flag: string;
}

/**
 * The landscape is drawn for its own width, so it is shifted by half the difference to sit in the
 * middle of the screen. If it is wider than the screen, the shift is negative and both sides are
 * cut equally.
 */
const centred = (...content: string[]): string => group(`translate(${(SCREEN - WIDTH) / 2} 0)`, ...content);

/**
 * The foot of the pole is at x, y, so the size changes the height of the banner but not where it
 * stands.
 */
const banner = (x: number, y: number, size: number, color: string, word: string): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    stroke('M0 0 V-190', '#5a4636', 8),
    circle(0, -194, 8, { fill: '#e9b84c' }),
    path('M4 -182 H78 L62 -146 L78 -110 H4 Z', { fill: color }),
    path('M4 -182 H78 L74 -172 H4 Z', { fill: '#fff', opacity: 0.2 }),
    brushed(word, 34, -128, 44, { fill: '#fff3d2' }),
  );

/** Stones on the ground between two heights. */
function stones(seed: number, color: string, from: number, to: number): string {
  // Each stone takes three numbers in the order x, y, size. An extra draw or another order would
  // move the stones that follow.
  const random = dice(seed);
  return Array.from({ length: 14 }, () => {
    // Between 360 and 810, a draw of 0.5 puts the stone at y 585; the same draw gives it a size of
    // 18 and a half height of 7.2.
    const [x, y, size] = [random() * SCREEN, from + random() * (to - from), 10 + random() * 16];
    return oval(x, y, size, size * 0.4, { fill: color, opacity: 0.35 });
  }).join('');
}

/** The camp of a side: its gate, and the ground in front, which continues in the second picture. */
function camp({ name, sky: tones, sun, mountains, air, ground, paint, word, flag }: Camp): Picture[] {
  const [back, middle, front] = ground;
  // The first picture ends in the middle colour and the second begins with it, so no seam shows
  // where they meet.
  const [far, near] = [fade(back, middle), fade(middle, front)];
  // The pale path must meet as well: it leaves the first picture at x 160 to 560 and enters the
  // second at the same place. The third sky colour is passed twice because the sky is given four.
  return [
    picture(`${name}_1`, SCREEN, FIELD, [
      centred(
        sky(...tones, ...tones.slice(2)),
        disc(480, 120, 60, sun),
        range(5, HORIZON + 10, 190, 6, mountains, air),
        mist(HORIZON - 90, 110, air),
        cloud(190, 110, 1.2, 0.8),
        cloud(800, 150, 1, 0.7),
      ),
      far.def,
      box(0, HORIZON, SCREEN, FIELD - HORIZON, 0, { fill: far.paint }),
      pavilion(96, HORIZON + 22, 0.72, paint, 1),
      pavilion(624, HORIZON + 22, 0.72, paint, 1),
      gate(360, HORIZON + 26, 0.94, paint, word),
      path(`M300 ${HORIZON + 26} H420 L560 ${FIELD} H160 Z`, { fill: '#fff', opacity: 0.14 }),
      banner(36, HORIZON + 130, 0.8, flag, word),
      group(`translate(${SCREEN} 0) scale(-1 1)`, banner(36, HORIZON + 130, 0.8, flag, '')),
      stones(3, front, HORIZON + 60, FIELD - 20),
    ]),
    picture(`${name}_2`, SCREEN, FIELD, [
      near.def,
      box(0, 0, SCREEN, FIELD, 0, { fill: near.paint }),
      path(`M160 0 H560 L700 ${FIELD} H20 Z`, { fill: '#fff', opacity: 0.14 }),
      ...[120, 300, 480].map((y, i) =>
        oval(360, y, 330 + 10 * i, 64, { fill: 'none', stroke: '#fff', strokeWidth: 3, opacity: 0.2 }),
      ),
      stones(8, front, 20, FIELD - 20),
      ...[28, 692].flatMap((x) => [160, 430].map((y) => lamp(x, y, 0.8, 0.6))),
    ]),
  ];
}

/** The stand of a defender. */
function stand(name: string, width: number, stone: string, edge: string, trim: string): Picture {
  // For a width of 220 this gives a half width of 106, a half height of about 31.4 and a side
  // about 24.4 high.
  const [rx, ry, height] = [width / 2 - 4, width / 7, width / 9];
  // Leaves 4 px above the upper edge of the top.
  const y = ry + 4;
  // The extra 10 px hold the gap above and the shadow, which lies 2 px below the stone. A width of
  // 220 gives a height of 97.
  return picture(name, width, Math.round(2 * ry + height + 10), [
    oval(width / 2, y + height + 2, rx, ry, { fill: '#1d1a2a', opacity: 0.18 }),
    path(`M4 ${y} V${y + height} A${rx} ${ry} 0 0 0 ${width - 4} ${y + height} V${y} Z`, { fill: edge }),
    oval(width / 2, y, rx, ry, { fill: stone }),
    oval(width / 2, y, rx * 0.82, ry * 0.78, { fill: 'none', stroke: trim, strokeWidth: 3 }),
  ]);
}

/** The result of a battle, as a seal. */
const result = (name: string, word: string, color: string): Picture =>
  picture(name, 84, 84, [
    circle(42, 42, 38, { fill: color }),
    circle(42, 42, 32, { fill: 'none', stroke: '#fff3d2', strokeWidth: 2.5 }),
    brushed(word, 42, 60, 50, { fill: '#fff8e6' }),
  ]);

export const guildCamps: Picture[] = [
  ...camp({
    name: 'xmz_bm_bg1',
    sky: ['#7fb6c4', '#cfe6d8', '#fbeec6'],
    sun: '#fff4cf',
    mountains: '#6c9a94',
    air: '#dcebd8',
    ground: ['#b9cf98', '#9dbb86', '#6f9670'],
    paint: jadeHouse,
    word: '守',
    flag: '#3e8e7e',
  }),
  ...camp({
    name: 'xmz_bm_bg2',
    sky: ['#6d3f56', '#c8705a', '#f6bf7c'],
    sun: '#ffe2a0',
    mountains: '#8f5560',
    air: '#eeb183',
    ground: ['#d9a878', '#c08860', '#8c5a4a'],
    paint: redHouse,
    word: '敌',
    flag: '#b3483a',
  }),
];

export const guildBattleArt: Picture[] = [
  stand('xmz_bm_dz01', 220, '#f2d3b8', '#9c4a3c', '#d2694f'),
  stand('xmz_bm_dz02', 220, '#e6efd8', '#3e7a6c', '#5fae98'),
  stand('xmz_bm_dz03', 180, '#ece4d0', '#9a8a6c', '#c9b48a'),
  stand('xmz_bm_dz04', 120, '#ece4d0', '#9a8a6c', '#c9b48a'),
  alias('xmz_icon_xin', 'star_full'),
  alias('xmz_icon_xin2', 'star_empty'),
  result('xmz_txt_win', '胜', '#c5523f'),
  result('xmz_txt_lose', '负', '#7d8a96'),
];
