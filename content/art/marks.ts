/*
 * Draws the small marks of the interface, such as seals, flags, map points, medals and countdown
 * rings, and gathers them in `marks` under the names by which they are looked up. Small makers
 * turn a name, a word or a colour into a picture, and `alias` copies a finished picture from `ui`
 * under a second name. All of this runs while the module loads, so `ui` must be complete by then
 * and must hold each copied name. Many names end in a number taken from a position in a table, so
 * reordering a table changes which picture a name shows.
 */
import { qualityTones } from '../theme/palette';
import { box, brushed, c, circle, fade, group, oval, type Picture, path, picture, stroke } from './draw';
import { cloud } from './scenes/land';
import { ui } from './ui';

/** Copies a picture under the name used in the game's code. */
export const alias = (name: string, of: string): Picture => ({ ...ui.find((p) => p.name === of)!, name });

/**
 * Strokes for the digits 1, 2 and 3, indexed by a place that counts from 0. They are drawn around
 * the origin and about 22 units high, so a caller only has to move them to the centre of its disc:
 * `medal` uses (36, 48), while `laurel` uses (40, 40) and shrinks them to 0.75, about 16.5 high.
 */
const DIGITS = [
  'M-5 -7 L1 -11 V11',
  'M-7 -6 Q-6 -12 0 -12 Q8 -12 7 -5 Q6 0 -7 11 H8',
  'M-7 -10 Q8 -14 5 -4 Q3 -1 -1 -1 Q7 0 7 6 Q5 14 -7 9',
];
/**
 * Light, main and deep tone for each place, with the same index as `DIGITS`. A place has to be 0,
 * 1 or 2, since any other index finds no row to unpack and throws. The wreaths for rounds such as
 * the last 16 all pass 2 and so share the third row.
 */
const METALS = [
  ['#fbe3a0', '#dba544', '#9d6a1a'],
  ['#f3f4f2', '#b9c2c6', '#75828a'],
  ['#f2c9a1', '#c98a4b', '#8a5526'],
];

/** A medal on a ribbon for the first three ranks. */
const medal = (name: string, place: number): Picture => {
  const [light, main, deep] = METALS[place];
  // The gradient has two parts: `def` goes into the picture once, and `paint` refers to it as a
  // fill. Without `face.def` in the list below, the disc would have nothing to refer to.
  const face = fade(light, main);
  // The ribbon ends reach down to y 30 and the disc begins at y 21, so the disc must come later to
  // cover them. The deep circle has the same radius as the face but sits 2 lower, which shows as a
  // thick lower rim.
  return picture(name, 72, 80, [
    face.def,
    path('M18 2 H34 L40 30 H26 Z', { fill: c('red') }),
    path('M54 2 H38 L32 30 H46 Z', { fill: c('redDeep') }),
    circle(36, 50, 27, { fill: deep }),
    circle(36, 48, 27, { fill: face.paint, stroke: deep, strokeWidth: 2 }),
    circle(36, 48, 21, { fill: 'none', stroke: deep, strokeWidth: 1.5, opacity: 0.6 }),
    group('translate(36 48)', stroke(DIGITS[place], deep, 5)),
  ]);
};

/** A laurel wreath for the best players of a tournament, with their rank or round. */
const laurel = (name: string, place: number, round = ''): Picture => {
  // The light tone is skipped because the leaves have a flat fill, not a gradient.
  const [, main, deep] = METALS[place];
  // The leaf is drawn once at the top, its tip 34 above the centre (40, 40), and then turned
  // around that centre. Positive angles go clockwise: 55 brings the tip to about (68, 20), and -55
  // mirrors it on the left.
  const leaf = (angle: number) =>
    group(
      `rotate(${angle} 40 40)`,
      path('M40 6 q7 7 0 15 q-7 -8 0 -15', { fill: main, stroke: deep, strokeWidth: 1.5 }),
    );
  // The angles come in pairs, so both sides match, with a gap of 110 degrees at the top and 100 at
  // the bottom. The inner ends of the leaves are 19 from the centre, so the larger disc, of radius
  // 22, covers them and has to follow them. An empty `round` selects the digit of the place.
  // Otherwise the text is shown, at size 23 for two characters such as 4强 and at 18 for longer
  // ones such as 16强 or 512强.
  return picture(name, 80, 80, [
    ...[-130, -105, -80, -55, 55, 80, 105, 130].map(leaf),
    circle(40, 40, round ? 22 : 17, { fill: '#fffaf0', stroke: deep, strokeWidth: 3 }),
    round
      ? brushed(round, 40, 47, round.length > 2 ? 18 : 23, { fill: deep })
      : group('translate(40 40) scale(0.75)', stroke(DIGITS[place], deep, 5)),
  ]);
};

/** A ring of which a part is used up. */
const ring = (twelfths: number): string => {
  // A full turn needs a real circle, because SVG draws nothing for an arc that ends where it
  // starts. The countdown pictures pass 0 to 12, so number 1 has an empty ring and number 13 comes
  // here.
  if (twelfths >= 12) return circle(32, 32, 25, { fill: 'none', stroke: c('gold'), strokeWidth: 8 });
  // One twelfth is 30 degrees, or a sixth of pi in radians.
  const angle = (twelfths * Math.PI) / 6;
  // Sine for x and minus cosine for y measure the angle clockwise from the top, where the arc
  // starts. Three twelfths end at (57, 32) on the right, six at (32, 57) at the bottom.
  const end = `${32 + 25 * Math.sin(angle)} ${32 - 25 * Math.cos(angle)}`;
  // Beyond half a turn the large-arc flag must be 1. Nine twelfths end at (7, 32); with 0, SVG
  // would join the two points by a quarter arc around another centre. Zero twelfths give an empty
  // string, which leaves just the pale ring beneath.
  return twelfths ? stroke(`M32 7 A25 25 0 ${twelfths > 6 ? 1 : 0} 1 ${end}`, c('gold'), 8) : '';
};

/** A round seal with a character. */
const seal = (name: string, word: string, color: string): Picture =>
  picture(name, 48, 48, [
    circle(24, 24, 22, { fill: color, stroke: '#ffffff', strokeWidth: 3 }),
    brushed(word, 24, 34, 30, { fill: '#ffffff' }),
  ]);

/** A small flag with two characters. */
const flag = (name: string, words: string, color: string): Picture =>
  picture(name, 64, 28, [
    box(1, 1, 62, 26, 8, { fill: color, stroke: '#ffffff', strokeWidth: 2 }),
    brushed(words, 32, 20, 18, { fill: '#ffffff' }),
  ]);

/** A marker for someone on a small map. */
const point = (name: string, color: string, size: number): Picture =>
  picture(
    name,
    size,
    size,
    circle(size / 2, size / 2, size / 2 - 2, { fill: color, stroke: '#ffffff', strokeWidth: 2.5 }),
  );

/**
 * The order sets the numbers in the names: the first entry becomes `ls_bm_wuxing_1` and
 * `battle_bm_wuxing_1`, the last one number 5.
 */
const ELEMENTS = [
  ['金', '#d09a2f'],
  ['木', '#5b9a4a'],
  ['水', '#4c7fa8'],
  ['火', '#d2503c'],
  ['土', '#9a734a'],
];

/** Small marks used in code and tables. */
export const marks: Picture[] = [
  point('map_point_own', '#3fae6a', 26),
  point('map_point_player', '#f0b93c', 18),
  point('map_point_enemy', '#d2503c', 16),
  point('map_point_npc', '#5b8fd0', 18),
  picture('map_point_way', 12, 12, circle(6, 6, 4, { fill: '#ffffff', stroke: '#3e8e7e', strokeWidth: 2 })),
  picture('map_window', 148, 148, circle(74, 74, 73, { fill: '#ffffff' })),
  picture('map_ring', 168, 168, [
    circle(84, 84, 78, { fill: 'none', stroke: '#a98745', strokeWidth: 10 }),
    circle(84, 84, 78, { fill: 'none', stroke: '#f6e6bd', strokeWidth: 5 }),
  ]),
  picture('joystick_base', 200, 200, [
    circle(100, 100, 96, { fill: '#2f2a24', opacity: 0.35 }),
    circle(100, 100, 96, { fill: 'none', stroke: '#f6e6bd', strokeWidth: 5, opacity: 0.8 }),
  ]),
  // The arrow points up.
  picture(
    'joystick_light',
    200,
    200,
    path('M 70 22 Q 88 14 100 0 Q 112 14 130 22 Q 100 10 70 22 Z', { fill: c('gold') }),
  ),
  picture('joystick_knob', 88, 88, [
    circle(44, 44, 40, { fill: '#fdf6e3', stroke: '#a98745', strokeWidth: 5 }),
    circle(44, 44, 24, { fill: c('jade'), opacity: 0.85 }),
  ]),
  seal('login_bm_xin', '新', '#d2503c'),
  seal('login_bm_baoman', '满', '#dba544'),
  seal('login_bm_weihu', '修', '#8d8a80'),
  seal('common_bm_shengxiaozhong', '效', c('jade')),
  seal('common_bm_shixiao', '止', '#8d8a80'),
  seal('bzh_bm_meiritequan', '卡', c('jade')),
  seal('bzh_bm_huoqutequan', '卡', c('gold')),
  seal('common_bm_jnzd', '主', '#d2503c'),
  seal('common_bm_jnjx', '觉', '#8a66b0'),
  // Marks for equipment with a special appearance, and whether that appearance is covered by another one.
  seal('ui_zb_huanhua_1', '幻', '#8a66b0'),
  seal('ui_zb_huanhua_2', '幻', '#8d8a80'),
  ...['ls', 'battle'].flatMap((place) =>
    ELEMENTS.map(([word, color], i) => seal(`${place}_bm_wuxing_${i + 1}`, word, color)),
  ),
  // The currencies of two hosts, in prices.
  seal('ui_prop_daoju_ttios', '币', c('gold')),
  seal('ui_prop_daoju_myios', '币', '#4a86b8'),
  picture('ui_settings_bt_shang', 32, 32, stroke('M7 21 L16 11 L25 21', c('inkSoft'), 5)),
  picture('map_mark', 72, 40, [
    oval(36, 20, 32, 16, { fill: 'none', stroke: '#ffffff', strokeWidth: 5, opacity: 0.9 }),
    oval(36, 20, 32, 16, { fill: 'none', stroke: c('gold'), strokeWidth: 2 }),
    oval(36, 20, 14, 7, { fill: c('gold'), opacity: 0.85 }),
  ]),
  /** The base texture of effects that are drawn by shaders. */
  picture('empty_image', 8, 8, box(0, 0, 8, 8, 0, { fill: '#fff', opacity: 0.02 })),
  picture('map_cloud', 280, 80, cloud(139, 52, 0.86, 0.85)),
  alias('yr_bm_star_1', 'star_full'),
  alias('yr_bm_star_0', 'star_empty'),
  flag('ui_zb_label_1', '当前', c('jade')),
  flag('yr_bm_xuancaibq', '幻彩', '#8a66b0'),
  flag('yr_bm_ransebq', '染色', '#c07a2c'),
  flag('yr_bm_shizhuangbq', '时装', '#3e8e7e'),
  picture('mark_sound', 32, 32, [
    path('M6 12 h5 l7 -6 v20 l-7 -6 h-5 Z', { fill: '#fff8e6' }),
    stroke('M22 11 q5 5 0 10 M25 7 q9 9 0 18', '#fff8e6', 2.6),
  ]),
  ...(['male', 'female'] as const).map((gender) =>
    picture(gender === 'male' ? 'szth_btn_qh' : 'szth_btn_qh_nv', 64, 64, [
      circle(32, 34, 28, { fill: '#2a1c3a', opacity: 0.18 }),
      circle(32, 32, 28, { fill: '#fffaf0', stroke: c('gold'), strokeWidth: 3 }),
      gender === 'male'
        ? circle(28, 37, 10, { fill: 'none', stroke: '#4c7fa8', strokeWidth: 5 }) +
          stroke('M35 30 L46 19 M36 18 H47 V29', '#4c7fa8', 5)
        : circle(32, 26, 10, { fill: 'none', stroke: '#c8506a', strokeWidth: 5 }) +
          stroke('M32 36 V50 M24 44 H40', '#c8506a', 5),
    ]),
  ),
  ...[true, false].map((isReached) =>
    picture(isReached ? 'ui_mrrw_bm_dian_on' : 'ui_mrrw_bm_dian_off', 32, 32, [
      circle(16, 16, 13, { fill: isReached ? c('gold') : '#d9cba6', stroke: '#fffaf0', strokeWidth: 4 }),
      isReached ? circle(16, 16, 5, { fill: '#fffaf0' }) : '',
    ]),
  ),
  /** The hand that guides point with, and the edge of their spotlight. */
  picture('guide_hand', 112, 112, [
    path(
      'M22 14 q8 -8 16 2 l22 30 q14 -10 26 -2 q16 6 18 24 q4 24 -16 34 q-22 8 -38 -8 l-22 -26 q-4 -10 6 -10 l10 4 l-22 -38 q-4 -6 0 -10 Z',
      {
        fill: '#fff6e4',
        stroke: c('ink'),
        strokeWidth: 5,
        strokeLinejoin: 'round',
      },
    ),
    stroke('M58 46 l8 12 M74 42 l6 12', '#d9b98e', 4),
  ]),
  picture(
    'guide_hole',
    72,
    72,
    [
      // The corners outside the frame are as dark as the rest of the screen.
      path(
        'M0 0 H72 V72 H0 Z M22 5 A17 17 0 0 0 5 22 V50 A17 17 0 0 0 22 67 H50 A17 17 0 0 0 67 50 V22 A17 17 0 0 0 50 5 Z',
        {
          fill: c('ink'),
          opacity: 0.62,
          fillRule: 'evenodd',
        },
      ),
      box(4, 4, 64, 64, 18, { fill: 'none', stroke: '#fff3c4', strokeWidth: 7, opacity: 0.35 }),
      box(5, 5, 62, 62, 17, { fill: 'none', stroke: c('gold'), strokeWidth: 3.5 }),
    ],
    [28, 28, 16, 16],
  ),
  flag('xsrw_bm_xianding', '限定', '#d2503c'),
  // Icons for "no skin" and for an empty slot.
  picture('ui_zb_bm_jinzhi', 88, 88, [
    circle(44, 44, 26, { fill: 'none', stroke: c('inkSoft'), strokeWidth: 7 }),
    stroke('M26 26 L62 62', c('inkSoft'), 7),
  ]),
  picture('ui_zb_bm_jiantou', 88, 88, stroke('M44 66 V24 M26 42 L44 22 L62 42', c('inkSoft'), 7)),
  alias('common_btn_yellow', 'btn_gold_up'),
  alias('common_btn_navyblue', 'btn_mint_up'),
  alias('common_bm_dot', 'red_dot'),
  alias('common_bm_new', 'mark_new'),
  alias('common_bm_jtgreen02', 'arrow_up'),
  alias('common_bm_jtred02', 'arrow_down'),
  alias('ui_cm_black', 'shade_black'),
  alias('ui_settings_bt_xia', 'arrow_fold'),
  ...['ribbon_gold', 'ribbon_jade', 'ribbon_red'].map((ribbon, i) => alias(`ui_ptjj_bm_t${i + 1}`, ribbon)),
  alias('settlement_bm_jifentiao1', 'toast'),
  alias('settlement_bm_jifentiao2', 'toast'),
  ...[0, 1, 2].map((place) => medal(`ui_ptjj_bm_d${place + 1}`, place)),
  ...['guanjun', 'yajun', '3qiang'].map((name, i) => laurel(`phb_bm_${name}`, i)),
  ...[4, 8, 16, 32, 64, 512].map((last) => laurel(`phb_bm_${last}qiang`, 2, `${last}强`)),
  picture('ui_ls_bm_dot_1', 20, 20, circle(10, 10, 6, { fill: '#d6c49b' })),
  picture('ui_ls_bm_dot_2', 20, 20, circle(10, 10, 8, { fill: c('gold'), stroke: '#fff', strokeWidth: 2 })),
  ...['common_bm_shipin', 'common_bm_shipin2', 'common_bm_shipin2_L', 'common_bm_dyshipin'].map((name) =>
    picture(name, 40, 40, [
      box(3, 7, 34, 26, 7, { fill: '#fffaf0', stroke: c('ink'), strokeWidth: 3 }),
      path('M16 13 L27 20 L16 27 Z', { fill: c('red') }),
    ]),
  ),
  ...qualityTones.map(([light, middle, dark], i) => {
    const face = fade(light, middle);
    // Qualities count from 1 and the tones from 0, hence `i + 1`, which matches the item
    // backgrounds in index.ts. The diamond stops 3 short of the edges to leave room for half of
    // its 3 wide stroke.
    return picture(`common_bm_quality_${i + 1}`, 44, 44, [
      face.def,
      path('M22 3 L41 22 L22 41 L3 22 Z', { fill: face.paint, stroke: dark, strokeWidth: 3, strokeLinejoin: 'round' }),
      path('M22 12 L32 22 L22 32 L12 22 Z', { fill: 'none', stroke: '#fff', strokeWidth: 2, opacity: 0.8 }),
    ]);
  }),
  ...Array.from({ length: 13 }, (_, i) =>
    picture(`doubleTower_bm_countdown_${i + 1}`, 64, 64, [
      circle(32, 32, 25, { fill: '#fffaf0', stroke: '#d6c49b', strokeWidth: 8 }),
      ring(i),
    ]),
  ),
];
