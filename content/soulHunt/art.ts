/*
 * Draws the still pictures of the soul hunt as SVG parts and gathers them into two exported lists,
 * one for icons, labels and panels and one for the scenes. Small builders return drawings or
 * finished pictures, and the lists call them with names, colours and sizes. Order matters in each
 * drawing, because later shapes cover earlier ones. A gradient works only in a picture that also
 * contains its def.
 */
import { box, circle, fade, glow, group, type Picture, path, picture } from '../art/draw';
import { plate } from '../art/entries';
import { brushed, type Drawing, form, GOLD, GOLD_DARK, glint, pen } from '../art/forms';
import { blossom, boulder, disc, drift, hill, mist, sky } from '../art/scenes/land';
import { round } from '../art/ui';
import { round as ball, mix } from '../rigs/ink';
import { qualityTones } from '../theme/palette';
import { gourdIcon } from './gourd';

/** An incense burner of clay, jade or gold. Better ones have more smoke. */
const burner = ([body, trim]: readonly [string, string], smoke: number): Drawing => [
  ...Array.from({ length: smoke }, (_, i) =>
    pen(
      `M${44 + (i - (smoke - 1) / 2) * 14} 30 q-8 -8 0 -14 t${i % 2 ? -2 : 2} -12`,
      ['#b9a6e6', '#d9ccf6', '#a6c9ee'][i],
      4.5,
      0.85,
    ),
  ),
  form('M22 70 L18 84 H28 L32 72 Z M66 70 L70 84 H60 L56 72 Z', trim),
  form(
    'M12 46 H76 C78 62 66 76 44 76 C22 76 10 62 12 46 Z',
    body,
    'M52 44 H80 C80 66 64 78 44 78 C58 68 58 54 52 44 Z',
  ),
  form('M18 46 C20 34 32 28 44 28 C56 28 68 34 70 46 Z', body, 'M50 28 C60 30 70 36 71 46 H54 Z'),
  form('M8 42 H80 Q83 46 80 50 H8 Q5 46 8 42 Z', trim),
  form(ball(44, 27, 5), trim),
  pen('M28 60 q6 -6 10 0 t10 0 t10 0', trim, 3.5),
  glint('M18 54 Q20 62 26 66'),
];
/**
 * The second argument is the number of plumes. They stand 14 apart around x 44, so three of them
 * start at 30, 44 and 58. There are just three plume colours, so a fourth plume would get none.
 * The position in this list gives the number in the picture names.
 */
const burners = [burner(['#b98a64', '#8a5a3a'], 1), burner(['#6fb3a0', '#e9c66a'], 2), burner([GOLD, '#c9483a'], 3)];

/**
 * The pale grains come after the heap, or the heap would hide them.
 */
const sand: Drawing = [
  form(
    'M14 60 C14 46 30 44 36 34 C42 24 50 26 54 36 C60 46 76 48 76 62 C76 76 14 76 14 60 Z',
    '#c9b5ee',
    'M50 28 C60 46 80 48 78 66 C70 74 56 74 46 73 C62 62 56 44 50 28 Z',
  ),
  ...[
    [26, 60],
    [38, 50],
    [48, 62],
    [60, 58],
    [44, 38],
  ].map(([x, y]) => circle(x, y, 3, { fill: '#fffdf2' })),
  glint('M24 54 Q28 48 34 45'),
];

/** The place where a soul is caught: a forest at dusk or a dark cave. */
interface Place {
  /**
   * Its length also feeds the first argument of drift, so a name of another length changes that
   * call.
   */
  name: string;
  /**
   * At least three colours are needed: all of them go to the sky, and the third also tints the
   * mist and the middle hill.
   */
  air: string[];
  moon: string;
  far: string;
  /**
   * The first colour is for the hill behind the two large trees, the second for the ground in
   * front of them. The boulder is a lighter mix of the second.
   */
  ground: [string, string];
  /**
   * Trees take these in turn and start over at the end, so the list may have any length but zero.
   */
  leaves: string[];
  lights: string;
}
/**
 * The scene is drawn in its own coordinates and then moved down by MORE_SKY, so a hill given at
 * 700 ends up at 820 in the picture.
 */
const [SCENE_WIDTH, SCENE_HEIGHT, MORE_SKY] = [960, 1240, 120];
/**
 * Builds one background from back to front: sky, moon, far hills, small trees, a nearer hill,
 * large trees, foreground.
 */
function place({ name, air, moon, far, ground, leaves, lights }: Place): Picture {
  // Each entry is x, y and size. The first four are the distant trees and the last two the near
  // ones. The slices below rely on this order.
  const trees = [
    [150, 760, 1.5],
    [830, 770, 1.6],
    [300, 720, 0.9],
    [690, 716, 0.95],
    [40, 850, 2],
    [940, 860, 2.1],
  ];
  // The hill at 840 comes between the two groups of trees, so it covers the feet of the distant
  // ones. The index starts again at 0 for the near trees, and adding 1 gives them the second and
  // third of three leaf colours. Odd indexes pass -1, the others 1.
  const scene = [
    disc(480, 300, 66, moon),
    mist(520, 300, air[2], 0.7),
    hill(700, far, 60, -90),
    mist(620, 200, air[2], 0.6),
    hill(760, mix(ground[0], air[2], 0.3), 26),
    ...trees.slice(0, 4).map(([x, y, size], i) => blossom(x, y, size, leaves[i % leaves.length], i % 2 ? -1 : 1)),
    hill(840, ground[0], 18, 40),
    ...trees.slice(4).map(([x, y, size], i) => blossom(x, y, size, leaves[(i + 1) % leaves.length], i % 2 ? -1 : 1)),
    hill(930, ground[1], 12, -60),
    boulder(130, 1130, 90, 46, mix(ground[1], '#ffffff', 0.3)),
    drift(name.length + 5, 70, lights, 300, 6),
  ].join('');
  // The sky stays outside the moved group, so the strip of 120 above the scene is not left empty.
  return picture(name, SCENE_WIDTH, SCENE_HEIGHT, sky(...air) + group(`translate(0 ${MORE_SKY})`, scene));
}

/** The background of a gourd or product, by quality. */
const card = (quality: number): Picture => {
  // The tones are stored from quality 1 at index 0, so the cards for 3 to 7 read indexes 2 to 6.
  const [light, middle, dark] = qualityTones[quality - 1];
  const paper = fade(light, middle);
  // The last rectangle leaves 28 on each side, since 28 + 40 + 28 is 96. That keeps the rounded
  // corners, which end 18 from the edge, outside it.
  return picture(
    `gcec_bm_pz_${quality}`,
    96,
    96,
    [
      paper.def,
      box(2, 4, 92, 91, 16, { fill: '#2a1c3a', opacity: 0.2 }),
      box(2, 2, 92, 90, 16, { fill: paper.paint, stroke: dark, strokeWidth: 3 }),
      box(7, 7, 82, 80, 11, { fill: 'none', stroke: '#ffffff', strokeWidth: 2, opacity: 0.7 }),
    ],
    [28, 28, 40, 40],
  );
};

/** A word in brush lettering with a light outline. */
const word = (name: string, text: string, color: string, size = 34, outline = '#fffaf0'): Picture => {
  // Allows one square of the font size for each character plus a little room for the outline. Two
  // characters at size 34 give 34 * 2.3 = 78.2, so 79 wide, and 45.9, so 46 high.
  const [width, height] = [Math.ceil(size * (text.length + 0.3)), Math.ceil(size * 1.35)];
  // The extra attributes are spread last, so they can replace the fill.
  const write = (more = {}) => brushed(text, width / 2, size * 1.02, size, { fill: color, ...more });
  // The outline goes first because a stroke also grows inwards and would thin the letters if it
  // lay on top.
  return picture(name, width, height, [
    write({ fill: outline, stroke: outline, strokeWidth: size * 0.2, strokeLinejoin: 'round' }),
    write(),
  ]);
};

/** The round gauge: its background and fill. */
function gauge(): Picture[] {
  // The full disc has radius 88, the same as the dark inner disc of the background, so it covers
  // that disc exactly when both pictures share a centre.
  const full = fade('#fff3c0', '#f0bb4e', '#d9742e');
  const light = glow('#fffdf2', '#ffe08a');
  return [
    picture('soul_gauge', 200, 200, [
      circle(100, 103, 97, { fill: '#2a1c3a', opacity: 0.3 }),
      circle(100, 100, 97, { fill: '#f6eedc', stroke: GOLD_DARK, strokeWidth: 4 }),
      circle(100, 100, 88, { fill: '#3c3a5a' }),
    ]),
    picture('soul_gauge_full', 176, 176, [
      full.def,
      light.def,
      circle(88, 88, 88, { fill: full.paint }),
      circle(88, 88, 60, { fill: light.paint, opacity: 0.6 }),
    ]),
  ];
}

/**
 * Drawn on a field of 88 by 88 like the item icons, and scaled down by its entry plate.
 */
const wisp: Drawing = [
  form(
    'M44 8 C50 24 70 32 70 54 C70 70 58 80 44 80 C30 80 18 70 18 54 C18 40 28 36 30 24 C36 28 38 32 38 38 C44 30 46 20 44 8 Z',
    '#b9a6e6',
    'M44 8 C50 24 72 32 72 54 C72 72 56 82 42 80 C60 68 58 40 44 8 Z',
  ),
  form(ball(36, 56, 4.5), '#3a332a'),
  form(ball(53, 56, 4.5), '#3a332a'),
  pen('M40 66 Q44.5 70 49 66', '#3a332a', 3),
  glint('M26 50 Q27 44 31 41'),
];

/**
 * Made once here, so the one picture that paints with it has to list its def.
 */
const radiance = glow('#fffbe6', '#ffe9a8');

/**
 * Most names are built from a quality or a position, so the order of the source lists decides
 * which drawing gets which name. Each burner is used twice, as an icon of 88 and doubled to 176.
 * The card function is passed straight to map, which also hands over the index, so a second
 * parameter there would silently receive it.
 */
export const soulHuntArt: Picture[] = [
  ...[3, 4, 5, 6].map((quality) => picture(`item_soul_gourd_${quality}`, 88, 88, gourdIcon(quality))),
  ...burners.flatMap((drawing, i) => [
    picture(`item_soul_incense_${i + 1}`, 88, 88, drawing),
    picture(`jp_yp_bm_xianglu${i + 1}`, 176, 176, group('scale(2)', ...drawing)),
  ]),
  picture('item_soul_sand', 88, 88, sand),
  ...[3, 4, 5, 6, 7].map(card),
  ...(['cj', 'gj', 'zj'] as const).flatMap((name, i) => [
    word(`jp_yp_txt_${name}ypgx1`, ['引魄', '凝魄', '归魄'][i], ['#7a56a3', '#a98a1f', '#b6641b'][i]),
    word(`jp_yp_txt_${name}ypgx2`, '香', '#5c4a3a', 26),
  ]),
  // The awakening level of a soul.
  ...(
    [
      ['wfyh', '无法异化', '#6f675c'],
      ['putong', '普通', '#6e6252'],
      ['yihua', '异化', '#8a66b0'],
      ['sgyh', '神异', '#c5523f'],
    ] as const
  ).map(([name, text, color]) => word(`jingpo_bm_biaoqian_${name}`, text, '#fffaf0', 26, color)),
  word('gcec_txt_jiaodi', '较低', '#3e7a4e', 26),
  word('gcec_txt_putong', '普通', '#4c7fa8', 26),
  word('gcec_txt_jiaogao', '较高', '#c07a2c', 26),
  word('gcec_txt_weixian', '危险', '#c5523f', 26),
  round('jp_yp_bt_zhuabu', group('translate(-19 -21) scale(0.44)', gourdIcon(3))),
  plate('entry_soul_wood', ['#e6dcf8', '#8f86c9'], group('translate(19 16) scale(0.66)', ...wisp)),
  plate(
    'entry_soul_wish',
    ['#fff3d6', '#f3c667'],
    group(
      'translate(19 18) scale(0.66)',
      path('M44 8 L54 32 L80 34 L60 51 L67 77 L44 62 L21 77 L28 51 L8 34 L34 32 Z', {
        fill: '#c5523f',
        stroke: '#3a332a',
        strokeWidth: 3,
      }),
    ),
  ),
  plate('entry_soul_compose', ['#e4f2dc', '#8fc0a0'], group('translate(19 18) scale(0.66)', gourdIcon(3))),
  ...gauge(),
  picture('ui_schl_bm_shouhunBg', 560, 400, [
    radiance.def,
    circle(280, 190, 190, { fill: radiance.paint }),
    box(110, 348, 340, 46, 23, { fill: '#5c2b12', opacity: 0.75 }),
    brushed('另赠：每周可许愿宠魂', 280, 381, 28, { fill: '#fff3d0' }),
  ]),
];

/** The backgrounds for catching souls. */
export const soulHuntScenes: Picture[] = [
  place({
    name: 'gcec_bg1',
    air: ['#2c2f52', '#4d4a78', '#7a6f9c'],
    moon: '#d9ccf6',
    far: '#3f3f66',
    ground: ['#4a4a6c', '#3c3d5c'],
    leaves: ['#6a5f9a', '#57588a', '#7f74ad'],
    lights: '#d9ccf6',
  }),
  place({
    name: 'gcec_bg2',
    air: ['#4f7f9c', '#86b3bb', '#e6d9b8'],
    moon: '#fff3d0',
    far: '#5f8ba0',
    ground: ['#6fa39a', '#568a86'],
    leaves: ['#7a73b0', '#4f8c8a', '#9a8fd0'],
    lights: '#fff3c4',
  }),
];
