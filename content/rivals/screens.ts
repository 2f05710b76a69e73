/*
 * Draws the still pictures for the windows of the rival maps, from the lands and skies of the
 * entrance to result banners, effect icons and items. Tables of colours, words and paths go
 * through small builders that return named pictures, and the groups are joined in screenArt at the
 * end. Many picture names are made from a place in a list or an id, so moving an entry renames its
 * picture. Random details come from dice with fixed seeds.
 */
import { box, brushed, circle, fade, glow, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { form, GOLD, GOLD_DARK, INK, RED } from '../art/forms';
import { itemDrawing } from '../art/items';
import { island, type Paint, pavilion } from '../art/scenes/houses';
import { cloud, dice } from '../art/scenes/land';
import { round } from '../art/ui';

/**
 * One entry supplies both the land and the emblem of a camp, which keeps their numbers in step.
 */
interface Camp {
  grass: string;
  rock: string;
  paint: Paint;
  /** Light and dark tone of its emblem. */
  tones: readonly [string, string];
  /**
   * Path in the 64 x 64 field of the emblem. It is drawn as a white line and not filled, so open
   * curves work too.
   */
  sign: string;
  /**
   * Storeys of the middle pavilion. With 3 it is drawn at scale 0.42, otherwise at 0.54, so that a
   * taller building does not outgrow the island.
   */
  storeys: number;
}

/**
 * The order is fixed by the picture names: the first camp becomes xyzf_rk_bm_rk01 and
 * xyzf_rk_icon_zy01. The single 0 in these names suits up to nine camps.
 */
const camps: Camp[] = [
  {
    grass: '#d9c372',
    rock: '#a98a55',
    paint: { roof: '#d9972f', wall: '#fff2d0', post: '#b9513c', light: '#7a3f30' },
    tones: ['#ffe07a', '#b9791c'],
    sign: 'M32 12 L37 25 L51 26 L40 35 L44 49 L32 41 L20 49 L24 35 L13 26 L27 25 Z',
    storeys: 3,
  },
  {
    grass: '#8fd0c4',
    rock: '#5f8fa3',
    paint: { roof: '#2f8fb0', wall: '#eefaf8', post: '#2d6780', light: '#1f4f68' },
    tones: ['#8ff0ff', '#1c7796'],
    sign: 'M12 40 C20 30 24 46 32 36 C40 26 44 42 52 32 M12 28 C20 18 24 34 32 24 C40 14 44 30 52 20',
    storeys: 2,
  },
  {
    grass: '#b5a0d6',
    rock: '#7a6799',
    paint: { roof: '#7a52a8', wall: '#f6ecff', post: '#5a3a80', light: '#ffe08a' },
    tones: ['#e2c4ff', '#6d3f9c'],
    sign: 'M38 12 C20 14 14 34 26 46 C34 54 46 50 50 42 C38 44 30 34 38 12 Z',
    storeys: 3,
  },
  {
    grass: '#a5d58f',
    rock: '#6b8f68',
    paint: { roof: '#3e8e5e', wall: '#f4fbe8', post: '#5a6b3a', light: '#2f5f3a' },
    tones: ['#a8f5a0', '#2f7f46'],
    sign: 'M32 50 C12 38 16 18 32 12 C48 18 52 38 32 50 Z M32 50 V24',
    storeys: 2,
  },
];

/** The land of a camp, floating in the sky. */
const lands = camps.map(({ grass, rock, paint, storeys }, i) =>
  picture(`xyzf_rk_bm_rk0${i + 1}`, 320, 240, [
    cloud(66, 176, 0.5, 0.8),
    island(
      160,
      128,
      1.06,
      grass,
      rock,
      pavilion(-76, -6, 0.34, paint, 1),
      pavilion(78, -6, 0.38, paint, 1),
      pavilion(0, -2, storeys === 3 ? 0.42 : 0.54, paint, storeys),
    ),
    cloud(258, 168, 0.6, 0.85),
  ]),
);

const emblems = camps.map(({ tones: [light, dark], sign }, i) => {
  // ground.def has to go into the picture along with the shapes, as ground.paint is only a
  // reference to it.
  const ground = fade(light, dark);
  return picture(`xyzf_rk_icon_zy0${i + 1}`, 64, 64, [
    ground.def,
    path('M32 2 L58 12 V34 C58 50 44 58 32 62 C20 58 6 50 6 34 V12 Z', {
      fill: ground.paint,
      stroke: INK,
      strokeWidth: 2.5,
    }),
    stroke(sign, '#fff', 4),
  ]);
});

// ---- the sky of the entrance

const sky = (name: string, tones: string[], sun: string) => {
  // Takes a list of tones of any length; both skies below pass four.
  const air = fade(...tones);
  const light = glow(sun, sun);
  // A new dice with the same seed in each call gives both skies the same clouds, so they differ in
  // colour only.
  const random = dice(31);
  // The air comes first, then the sun's glow and the clouds over both. The clouds start at y =
  // 260, which leaves the top of the sky clear.
  return picture(name, 720, 1280, [
    air.def,
    light.def,
    box(0, 0, 720, 1280, 0, { fill: air.paint }),
    circle(360, 560, 520, { fill: light.paint, opacity: 0.55 }),
    ...Array.from({ length: 13 }, () =>
      cloud(random() * 720, 260 + random() * 1000, 0.7 + random(), 0.16 + random() * 0.16, '#ffffff', '#ffffff'),
    ),
  ]);
};

/** Rings and lights that turn slowly around the lands. */
const stars = (name: string, color: string, accent: string) => {
  // As with the clouds, the fixed seed puts the lights of both versions in the same places.
  const random = dice(77);
  // Of the three rings only the middle one, i = 1, is dashed.
  return picture(name, 750, 750, [
    ...[150, 236, 322].map((r, i) =>
      circle(375, 375, r, {
        fill: 'none',
        stroke: color,
        strokeWidth: 1.5,
        opacity: 0.4,
        strokeDasharray: i % 2 ? '4 14' : undefined,
      }),
    ),
    ...Array.from({ length: 110 }, () => {
      // A direction and a distance of 60 to 370 from the centre. With the largest radius of 2.8 a
      // light ends within 373 of the 375 px, so nothing is cut off when the square picture turns.
      const [turn, far] = [random() * 2 * Math.PI, 60 + random() * 310];
      const [x, y] = [375 + Math.cos(turn) * far, 375 + Math.sin(turn) * far];
      // About one light in five gets the accent colour. The random calls run in a fixed order, so
      // an additional one would change the lights that follow.
      return circle(x, y, 0.8 + random() * 2, {
        fill: random() < 0.2 ? accent : color,
        opacity: 0.35 + random() * 0.6,
      });
    }),
  ]);
};

/**
 * Two pairs of a sky and its lights, one in cool and one in warm colours.
 */
const skies = [
  sky('xyzf_rk_bm_bg01', ['#4f7fb5', '#8fbfdc', '#dcecf0', '#f6ecd6'], '#fff6d8'),
  stars('xyzf_rk_bm_bg02', '#ffffff', '#ffe28a'),
  sky('xyzf_rk_bm_bg03', ['#3a2342', '#84384a', '#cf6a4a', '#f2b070'], '#ffb27a'),
  stars('xyzf_rk_bm_bg04', '#ffcf9a', '#ff7a52'),
];

const halo = (name: string, color: string, opacity: number) => {
  // The glow gets the same colour twice; how strong it looks is left to the opacity of the oval.
  const light = glow(color, color);
  return picture(name, 340, 230, [light.def, oval(170, 115, 168, 112, { fill: light.paint, opacity })]);
};

/**
 * A rounded plate with a fine gleam along its upper edge. Width and height have to be above 40 and
 * 32, or the inner rectangle handed to picture would have no area.
 */
const plateOf = (name: string, light: string, dark: string, edge: string, [width, height] = [80, 48]): Picture => {
  const ground = fade(light, dark);
  // The last argument is that inner rectangle: a plate of 80 x 48 gets [20, 16, 40, 16]. The
  // corners end 2 + 14 = 16 px from the edge and so lie outside it.
  return picture(
    name,
    width,
    height,
    [
      ground.def,
      box(2, 2, width - 4, height - 4, 14, { fill: ground.paint, stroke: edge, strokeWidth: 2.5 }),
      box(7, 6, width - 14, 4, 2, { fill: '#fff', opacity: 0.25 }),
    ],
    [20, 16, width - 40, height - 32],
  );
};

/**
 * The two time plates have the same size and differ in colours, so one can take the other's place
 * without a shift.
 */
const entrance = [
  halo('xyzf_rk_bm_light', '#ffffff', 0.5),
  halo('xyzf_rk_bm_glow', '#ffe79a', 0.9),
  plateOf('xyzf_rk_bm_name', '#3b4560', '#232a40', '#e2bd63'),
  plateOf('xyzf_rk_bm_time', '#4a5570', '#2c3450', '#7f8aa5', [80, 80]),
  plateOf('xyzf_rk_bm_time_on', '#c5633f', '#82352d', '#ffd98a', [80, 80]),
  picture('xyzf_rk_icon_own', 52, 30, [
    box(1, 1, 50, 28, 8, { fill: RED, stroke: '#ffe1a0', strokeWidth: 2 }),
    brushed('我方', 26, 22, 20, { fill: '#fff' }),
  ]),
  picture('xyzf_rk_bm_stay', 112, 116, [
    path('M56 114 L42 96 H16 Q4 96 4 84 V16 Q4 4 16 4 H96 Q108 4 108 16 V84 Q108 96 96 96 H70 Z', {
      fill: '#fdf6e2',
      stroke: GOLD_DARK,
      strokeWidth: 3,
    }),
  ]),
];

// ---- words

/** A word with an edge, readable on any ground. */
const edged = (says: string, x: number, y: number, size: number, fill: string, edge: string, width: number): string =>
  brushed(says, x, y, size, { fill: edge, stroke: edge, strokeWidth: width, strokeLinejoin: 'round' }) +
  brushed(says, x, y, size, { fill });

const words = (name: string, says: string, size: number, fill: string, edge: string) => {
  // Counts one square of the given size per character, plus 6 px on each side for the edge: three
  // characters at 32 make 3 * 32 + 12 = 108. This suits Chinese characters; Latin letters would
  // get too much room.
  const width = says.length * size + 12;
  return picture(name, width, size + 12, [edged(says, width / 2, size, size, fill, edge, 6)]);
};

/**
 * The first two words appear twice, in warm and in cool colours, under different names.
 */
const signs = [
  words('xyzf_txt_youjiqi', '游击期', 32, '#fff3c4', '#7a2f22'),
  words('xyzf_txt_jizhanqi', '激战期', 32, '#fff3c4', '#7a2f22'),
  words('xyzf_rk_txt_youjiq', '游击期', 32, '#dfe6f2', '#2a3350'),
  words('xyzf_rk_txt_jizhanq', '激战期', 32, '#dfe6f2', '#2a3350'),
  words('xyzf_txt_yongji', '拥挤', 24, '#ffb09a', '#7a2a22'),
  words('xyzf_txt_kongxian', '空闲', 24, '#c4f5b4', '#28603a'),
  words('xyzf_txt_fallen', '暂时落败', 64, '#f2e6d0', '#5a2a2a'),
  words('xyzf_js_txt_bj', '暴击', 30, '#ffd34f', '#9c2a1c'),
];

// ---- marks on small maps

const core = (name: string, light: string, dark: string) =>
  picture(name, 52, 52, [
    circle(26, 26, 23, { fill: dark, stroke: INK, strokeWidth: 2.5 }),
    circle(26, 26, 18, { fill: 'none', stroke: light, strokeWidth: 2.5 }),
    stroke('M26 11 L38 33 H14 Z M26 41 L14 19 H38 Z', light, 2.6),
    circle(26, 26, 4, { fill: '#fff' }),
  ]);
/**
 * Returns the shapes and not a picture, so that the same drop can be used under several names and
 * in other colours.
 */
const spring = (light: string, dark: string) => [
  path('M26 3 C34 16 43 22 43 33 C43 43 35 49 26 49 C17 49 9 43 9 33 C9 22 18 16 26 3 Z', {
    fill: dark,
    stroke: INK,
    strokeWidth: 2.5,
  }),
  path('M26 16 C31 24 36 28 36 35 C36 41 31 44 26 44 C21 44 16 41 16 35 C16 28 21 24 26 16 Z', { fill: light }),
  circle(22, 34, 3.4, { fill: '#fff', opacity: 0.85 }),
];

/**
 * Names ending in _1 and _2 are a coloured and a grey version of one drawing. The tip of the pin
 * in xyzf_icon_mark is at (22, 52), on its shadow.
 */
const marks = [
  core('xyzf_icon_zhenfa_1', '#aef4f0', '#2a7f88'),
  core('xyzf_icon_zhenfa_2', '#c9c9c4', '#6b6b68'),
  picture('xyzf_icon_benyuan_1', 52, 52, spring('#fff0a8', '#d9902a')),
  picture('xyzf_icon_benyuan_2', 52, 52, spring('#d5d5cf', '#7a7a76')),
  picture('xyzf_rk_icon_by', 52, 52, spring('#fff0a8', '#d9902a')),
  picture('xyzf_icon_mark', 44, 56, [
    oval(22, 51, 11, 4, { fill: '#000', opacity: 0.3 }),
    path('M22 52 C14 38 5 32 5 20 C5 10 12 3 22 3 C32 3 39 10 39 20 C39 32 30 38 22 52 Z', {
      fill: RED,
      stroke: '#fff',
      strokeWidth: 3,
    }),
    circle(22, 20, 7, { fill: '#fff' }),
  ]),
];

// ---- controls above the land

const seal = (name: string, light: string, dark: string, ...drawing: string[]) => {
  // The drawing is expected in a field of 88 x 88. Scaled by 0.66 and moved by (15, 14), its
  // middle (44, 44) lands on (44, 43), the centre of the disc.
  const ground = fade(light, dark);
  return picture(name, 88, 88, [
    ground.def,
    circle(44, 47, 40, { fill: '#2a1c3a', opacity: 0.16 }),
    circle(44, 43, 40, { fill: ground.paint, stroke: GOLD_DARK, strokeWidth: 2.5 }),
    group('translate(15 14) scale(0.66)', ...drawing),
  ]);
};

/**
 * Only the mouth differs between open and closed. It comes before the body, which covers its lower
 * edge.
 */
const pouch = (isOpen: boolean) => [
  isOpen
    ? form('M18 30 L12 8 L34 18 L44 4 L54 18 L76 8 L70 30 Z', '#f2c46a')
    : form('M30 26 L22 8 L44 14 L66 8 L58 26 Z', '#f2c46a'),
  form('M26 28 H62 C78 42 84 62 76 76 C70 84 18 84 12 76 C4 62 10 42 26 28 Z', '#b85a8a'),
  stroke('M24 32 Q44 42 64 32', GOLD, 5),
  circle(44, 58, 9, { fill: GOLD }),
];

/**
 * Drawn around the origin, unlike the pouch, as round gets it without a shift. The red bar goes on
 * top of the finished eye.
 */
const eye = (crossed: boolean) =>
  stroke('M-18 0 C-9 -13 9 -13 18 0 C9 13 -9 13 -18 0 Z', '#4a3a2a', 3.6) +
  circle(0, 0, 5.5, { fill: '#4a3a2a' }) +
  (crossed ? stroke('M-17 14 L17 -14', '#b9402e', 5) : '');

/**
 * The pouch and the eye each come in two states of equal size, _1 closed or plain and _2 open or
 * crossed out.
 */
const controls = [
  seal('xyzf_bt_yuchan_1', '#fbe6f0', '#d99ab8', ...pouch(false)),
  seal('xyzf_bt_yuchan_2', '#fbe6f0', '#d99ab8', ...pouch(true)),
  seal('xyzf_bt_find', '#fde2d8', '#e08f78', itemDrawing('sword')),
  round('xyzf_bt_eye_1', eye(false)),
  round('xyzf_bt_eye_2', eye(true)),
  plateOf('xyzf_bm_jieduanBg_1', '#5c8fa8', '#33566e', '#bfe6ef', [120, 52]),
  plateOf('xyzf_bm_jieduanBg_2', '#c5633f', '#82352d', '#ffd98a', [120, 52]),
  plateOf('xyzf_bm_enemy', '#5a5f74', '#3a3f54', '#8f94a8', [120, 80]),
];

// ---- floating texts

const ribbon = (i: number, color: string) => {
  // The gradient is written out because its ends have to be transparent: the colour is full from
  // 130 to 390 of the 520 px and fades on both sides. The number in the id keeps the five ribbons
  // from sharing one gradient when they are on the same page.
  const light = `<linearGradient id="tip${i}"><stop offset="0" stop-color="${color}" stop-opacity="0"/><stop offset=".25" stop-color="${color}"/><stop offset=".75" stop-color="${color}"/><stop offset="1" stop-color="${color}" stop-opacity="0"/></linearGradient>`;
  // The second box lays a line of 2 px over the upper edge, a little stronger than the ribbon at
  // 0.85.
  return picture(`xyzf_js_bm_pzdi_0${i}`, 520, 60, [
    light,
    box(0, 4, 520, 52, 0, { fill: `url(#tip${i})`, opacity: 0.85 }),
    box(0, 4, 520, 2, 0, { fill: `url(#tip${i})` }),
  ]);
};

/**
 * Scales an item's drawing of 88 px to about 38, which leaves 1 px on each side of the 40.
 */
const small = (name: string, kind: string) =>
  picture(name, 40, 40, group('translate(1 1) scale(0.43)', itemDrawing(kind)));

/**
 * The ribbons count from 1, so the first colour belongs to xyzf_js_bm_pzdi_01.
 */
const floating = [
  ...['#4f8a4a', '#2f7f88', '#a8762a', '#a8483a', '#6a4a9c'].map((color, i) => ribbon(i + 1, color)),
  small('xyzf_js_icon_01', 'herb'),
  small('xyzf_js_icon_02', 'talisman'),
  small('xyzf_js_icon_03', 'token'),
  small('xyzf_js_icon_04', 'sword'),
  small('xyzf_js_icon_05', 'flag'),
  picture('xyzf_js_icon_up', 26, 28, [
    path('M13 2 L24 15 H17 V26 H9 V15 H2 Z', { fill: '#9cf58a', stroke: '#28603a', strokeWidth: 2 }),
  ]),
];

// ---- results

const banner = (i: number, says: string, kind: string, light: string, dark: string) => {
  // The dark tone serves twice, as the end of the gradient and as the edge of the word, so the
  // letters stand out from the light part as well.
  const ground = fade(light, dark);
  return picture(`xyzf_ph_banner0${i}`, 260, 120, [
    ground.def,
    path('M10 12 H250 L238 60 L250 108 H10 L22 60 Z', { fill: ground.paint, stroke: GOLD_DARK, strokeWidth: 3 }),
    path('M22 20 H238 L229 60 L238 100 H22 L31 60 Z', { fill: 'none', stroke: '#fff', strokeWidth: 1.5, opacity: 0.5 }),
    group('translate(40 26) scale(0.72)', itemDrawing(kind)),
    edged(says, 165, 76, 46, '#fff8e2', dark, 6),
  ]);
};

/**
 * From the lowest grade to the highest, so a higher number in the picture's name is a better
 * result.
 */
const grades = ['丁', '丙', '乙', '甲', '绝'].map((says, i) => {
  // Colours are matched by place: the fourth word has i = 3, gets '#fde3b0' and '#b6741b' and
  // becomes rival_grade_4. Both lists need the same length, because a word without colours would
  // make this line throw.
  const [light, dark] = [
    ['#e4e2da', '#7f7e73'],
    ['#cdeac8', '#4f8a55'],
    ['#c4e0f5', '#3d719c'],
    ['#fde3b0', '#b6741b'],
    ['#ffc4b4', '#a5392b'],
  ][i];
  const ground = fade(light, dark);
  return picture(`rival_grade_${i + 1}`, 120, 120, [
    ground.def,
    circle(60, 60, 55, { fill: ground.paint, stroke: '#fff6da', strokeWidth: 5 }),
    circle(60, 60, 46, { fill: 'none', stroke: '#fff6da', strokeWidth: 2, opacity: 0.7 }),
    edged(says, 60, 84, 70, '#fffaf0', dark, 8),
  ]);
});

const results = [
  banner(1, '仙域榜', 'flag', '#e9c46a', '#a9741f'),
  banner(2, '争锋榜', 'sword', '#e58a6f', '#a03f30'),
  banner(3, '守土榜', 'armour', '#7fb8cc', '#2f6a88'),
  ...grades,
  plateOf('xyzf_js_bm_panel', '#4a3f60', '#2a2440', '#e2bd63', [120, 120]),
];

// ---- effects and items

/** Word on the icon, and its colours. */
const effects: [id: number, word: string, light: string, dark: string][] = [
  [1, '隐', '#bfe4ff', '#3f78a8'],
  [3, '行', '#c4f5da', '#2f8f68'],
  [4, '破', '#fff0a8', '#b8861c'],
  [5, '狂', '#ffc4a8', '#b8452a'],
  [6, '化', '#d8ccff', '#6a4fb0'],
  [7, '爆', '#ffb4b4', '#a82f2f'],
  [101, '守', '#c4f5da', '#2f7f58'],
  [102, '同', '#c4f5da', '#2f7f58'],
  [103, '征', '#ffe6a8', '#a8761c'],
  [201, '锋', '#ffd8b0', '#b8651c'],
  [202, '煞', '#ffb8a4', '#8f2f22'],
  [100_005, '疲', '#dedede', '#6a6a6a'],
];

/**
 * The id itself goes into the name and gaps between ids do no harm: 100_005 becomes
 * rival_effect_100005.
 */
const effectIcons = effects.map(([id, word, light, dark]) => {
  const ground = fade(light, dark);
  return picture(`rival_effect_${id}`, 48, 48, [
    ground.def,
    box(2, 2, 44, 44, 11, { fill: ground.paint, stroke: '#fff8e2', strokeWidth: 2.5 }),
    edged(word, 24, 35, 31, '#fff', dark, 5),
  ]);
});

/**
 * A paper strip with a torn lower edge. The word and the lines above and below it share one
 * colour, which is what tells the charms apart besides the word.
 */
const charm = (word: string, color: string) => [
  form('M22 4 H66 V78 L55 72 L44 80 L33 72 L22 78 Z', '#f8e7a8', 'M52 2 H70 V84 H52 Z'),
  stroke('M30 14 H58', color, 4),
  brushed(word, 44, 56, 38, { fill: color }),
  stroke('M36 64 H52', color, 3),
];

/**
 * The numbers in the names are ids, so they don't depend on the order here. 313 is missing from
 * the list of charms because it is drawn as a pill. The list needs "as const": without it, word
 * would have the type string | number, which charm does not accept.
 */
const things = [
  picture('item_rival_order', 88, 88, [
    form('M26 6 H62 L70 20 V72 L44 84 L18 72 V20 Z', GOLD, 'M50 2 H74 V86 H50 Z'),
    brushed('争', 44, 58, 40, { fill: '#8c3427' }),
  ]),
  picture('item_rival_merit', 88, 88, [
    form('M28 50 L16 84 L32 76 L42 86 L44 54 Z', RED),
    form('M60 50 L72 84 L56 76 L46 86 L44 54 Z', RED),
    circle(44, 36, 28, { fill: GOLD, stroke: INK, strokeWidth: 3 }),
    brushed('功', 44, 49, 36, { fill: '#8c3427' }),
  ]),
  picture('item_rival_313', 88, 88, itemDrawing('pill')),
  ...(
    [
      [312, '隐', '#3f78a8'],
      [314, '行', '#2f8f68'],
      [315, '破', '#a8761c'],
      [316, '狂', '#b8452a'],
      [317, '化', '#6a4fb0'],
      [318, '爆', '#a82f2f'],
    ] as const
  ).map(([id, word, color]) => picture(`item_rival_${id}`, 88, 88, charm(word, color))),
];

/** Pictures of the windows of the rival maps. */
export const screenArt: Picture[] = [
  ...lands,
  ...emblems,
  ...skies,
  ...entrance,
  ...signs,
  ...marks,
  ...controls,
  ...floating,
  ...results,
  ...effectIcons,
  ...things,
];
