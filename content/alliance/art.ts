/*
 * Draws the pictures of the guild: banners, badges for positions, name plates, buildings and a
 * chat banner. Most are generated from short lists of names, words and colours, and guildArt
 * gathers them all. The buildings share one base and differ in paint and storeys; the factor given
 * to pavilion falls from 1.5 to 1 as the storeys rise from one to three.
 */
import { brushed, circle, fade, oval, type Picture, path, picture, stroke } from '../art/draw';
import { jadeHouse, lamp, nightHouse, type Paint, pavilion, redHouse } from '../art/scenes/houses';
import { poster } from '../offers/art';
import { flags } from './flags';

const INK = '#2a2f3a';
const GOLD = '#e2bd6a';

/** A banner on a rod, with the guild's symbol. */
const banners = flags.map(({ name, word, cloth, trim }) => {
  // The same colour twice gives an even cloth; its shading comes from the dark half laid over it.
  const ground = fade(cloth, cloth);
  // The order builds up the depth: a shifted shadow, the cloth, its darker right half, the border
  // and the symbol. The rod comes last to cover the upper edge of the cloth. Its ink line is 13
  // wide and the gold one 7, which leaves an outline of 3 on both sides.
  return picture(name, 120, 144, [
    ground.def,
    path('M18 18 H102 V104 L60 136 L18 104 Z', { fill: '#2a1c3a', opacity: 0.16, transform: 'translate(3 5)' }),
    path('M18 16 H102 V104 L60 134 L18 104 Z', {
      fill: ground.paint,
      stroke: INK,
      strokeWidth: 3.5,
      strokeLinejoin: 'round',
    }),
    path('M64 16 H102 V104 L60 134 Z', { fill: '#000', opacity: 0.1 }),
    path('M26 24 H94 V100 L60 124 L26 100 Z', { fill: 'none', stroke: trim, strokeWidth: 3 }),
    circle(60, 66, 27, { fill: trim, opacity: 0.24 }),
    brushed(word, 60, 82, 46, { fill: '#fffaf0' }),
    stroke('M10 14 H110', INK, 13),
    stroke('M10 14 H110', GOLD, 7),
    ...[10, 110].map((x) => circle(x, 14, 7, { fill: GOLD, stroke: INK, strokeWidth: 3 })),
  ]);
});

/** The badge with a member's position in the guild, shown below his portrait. */
const badge = (name: string, word: string, color: string, width: number): Picture => {
  const silk = fade(color, color);
  // The right side is measured from width, so the notches stay 8 deep at any size. At 76 the
  // points lie at 73 and the notch at 65, mirroring 3 and 11 on the left.
  return picture(name, width, 32, [
    silk.def,
    path(`M3 3 H${width - 3} L${width - 11} 16 L${width - 3} 29 H3 L11 16 Z`, {
      fill: silk.paint,
      stroke: '#fff3d2',
      strokeWidth: 2,
      strokeLinejoin: 'round',
    }),
    brushed(word, width / 2, 23, 20, { fill: '#fffaf0' }),
  ]);
};

/** Name plates of the places in the guild hall. */
const plates = [
  ['xmrk_bm_xmdt', '大厅'],
  ['xmrk_bm_xmkj', '科技'],
  ['xmrk_bm_xmz', '盟战'],
  ['xmrk_bm_xmxz', '互助'],
  ['xmrk_bm_xmsl', '狩猎'],
  ['xmrk_bm_xmrw', '任务'],
  ['xmrk_bm_xmlc', '赐福'],
  ['xmrk_bm_xmsd', '商店'],
].map(([name, word]) => {
  const silk = fade('#b3483a', '#93352c');
  // The width is fixed, as each of the words has two characters.
  return picture(name, 136, 48, [
    silk.def,
    path('M4 8 H132 L122 25 L132 42 H4 L14 25 Z', {
      fill: silk.paint,
      stroke: GOLD,
      strokeWidth: 3,
      strokeLinejoin: 'round',
    }),
    brushed(word, 68, 35, 30, { fill: '#fff3d2' }),
  ]);
});

/**
 * A fourth paint beside the three imported ones, for buildings 2 and 5.
 */
const bluePaint: Paint = { roof: '#4f7fa0', wall: '#f5efe0', post: '#7d4a35', light: '#35516a' };

/** The buildings of the guild: the hall, then the others by number. */
const houses = (
  [
    [redHouse, 3],
    [bluePaint, 2],
    [nightHouse, 2],
    [jadeHouse, 1],
    [bluePaint, 1],
    [jadeHouse, 2],
    [redHouse, 1],
    [redHouse, 2],
    [nightHouse, 3],
  ] as const
).map(([paint, storeys], i) =>
  picture(`guild_house_${i + 1}`, 320, 320, [
    oval(160, 292, 150, 22, { fill: '#2a1c3a', opacity: 0.22 }),
    path('M30 280 H290 L310 304 H10 Z', { fill: '#e6dabc', stroke: '#a8946c', strokeWidth: 3 }),
    pavilion(160, 282, [0, 1.5, 1.25, 1][storeys], paint, storeys),
    ...[44, 276].map((x) => lamp(x, 292, 0.7)),
  ]),
);

/**
 * Buildings are named by their position, guild_house_1 to guild_house_9, so a new one belongs at
 * the end of houses; elsewhere it would renumber those after it.
 */
export const guildArt: Picture[] = [
  ...banners,
  badge('xmxx_bm_mengzhu', '盟主', '#c5523f', 76),
  badge('xmxx_bm_fumengzhu', '副盟主', '#4c7fa4', 92),
  ...plates,
  ...houses,
  poster('chat_banner_xianmen', 'scene_palace', 700, ['flag', 'token', 'lantern'], [460, 160]),
];
