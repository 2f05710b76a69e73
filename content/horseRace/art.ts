/*
 * Draws the pictures of the horse race: cards, effect symbols, brushed words, level badges, bag
 * items and window parts. Small helpers fix the size and layers of a family of pictures, and lists
 * of names, texts and colours are mapped through them. All pictures are made while the module
 * loads and are gathered at the end under four group names, next to the ground, scene and season
 * art from other modules. Within a picture the order of the parts is the order of painting, so
 * shadows come first and marks last.
 */
import { box, brushed, c, circle, fade, glow, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { raceGround, raceScene } from './ground';
import { horseLooks, portrait } from './horse';
import { seasonArt } from './season/art';

/**
 * A gradient has two halves: def declares it and paint refers to it. A picture that fills with
 * paint must also contain def, since an SVG reference is looked up within its own document. The
 * card helper below therefore puts paper.def first. Above it come a dark box set 2 lower as a
 * shadow, the paper with its coloured edge, a thin inner frame, and last the mark, which may be
 * empty.
 */
const paper = fade('#fffdf4', '#fbeccb');

// ---- cards

const card = (name: string, edge: string, mark = ''): Picture =>
  picture(name, 104, 148, [
    paper.def,
    box(3, 5, 98, 140, 14, { fill: '#3a2a2a', opacity: 0.25 }),
    box(3, 3, 98, 138, 14, { fill: paper.paint, stroke: edge, strokeWidth: 5 }),
    box(11, 11, 82, 122, 9, { fill: 'none', stroke: edge, strokeWidth: 2, opacity: 0.45 }),
    mark,
  ]);

/** Symbols of effect cards, centred in 64 × 64. */
const signs: Record<string, string> = {
  whip: stroke('M12 50 C10 20 44 44 40 18 C38 8 52 8 54 20', '#8a4a2a', 6) + stroke('M12 52 L20 36', '#f0b43c', 9),
  banana:
    path('M14 16 C16 44 34 54 54 46 C56 42 54 40 50 40 C36 42 26 32 24 14 C22 10 14 10 14 16 Z', {
      fill: '#f6cf4a',
      stroke: '#a2701d',
      strokeWidth: 4,
      strokeLinejoin: 'round',
    }) + stroke('M18 12 L20 6', '#7d5a2a', 6),
  log:
    path('M10 34 L42 18 C54 16 60 34 50 42 L18 56 Z', {
      fill: '#b5794a',
      stroke: '#6a4228',
      strokeWidth: 4,
      strokeLinejoin: 'round',
    }) + oval(14, 45, 8, 12, { fill: '#f0cd96', stroke: '#6a4228', strokeWidth: 4 }),
  shield:
    path('M32 6 L54 14 C54 38 46 52 32 58 C18 52 10 38 10 14 Z', {
      fill: '#5fa7d0',
      stroke: '#2f5677',
      strokeWidth: 4,
      strokeLinejoin: 'round',
    }) + path('M32 14 L46 19 C46 36 41 44 32 49 Z', { fill: '#fff', opacity: 0.45 }),
  bag:
    path('M22 22 C4 40 10 58 32 58 C54 58 60 40 42 22 Z', {
      fill: '#c5523f',
      stroke: '#7d2f26',
      strokeWidth: 4,
      strokeLinejoin: 'round',
    }) +
    path('M20 10 Q32 18 44 10 L42 24 H22 Z', {
      fill: '#e07a5f',
      stroke: '#7d2f26',
      strokeWidth: 4,
      strokeLinejoin: 'round',
    }) +
    circle(32, 40, 7, { fill: '#f0c04a' }),
  tongue:
    path('M12 14 H52 C54 34 46 56 32 58 C18 56 10 34 12 14 Z', {
      fill: '#f0808c',
      stroke: '#a5394a',
      strokeWidth: 4,
      strokeLinejoin: 'round',
    }) + stroke('M32 22 V44', '#c5526a', 4),
};

/**
 * Each symbol becomes two pictures, 64 and 96 wide, the larger with _L at the end of its name.
 * Since 96 is 64 × 1.5, scaling the whole group fills the larger frame exactly, and the outlines
 * grow along with it: a stroke of 4 becomes 6. A symbol added to the list gets both sizes without
 * further work, as long as it is drawn within 64 × 64.
 */
const signPictures = Object.entries(signs).flatMap(([name, sign]) => [
  picture(`race_card_${name}`, 64, 64, sign),
  picture(`race_card_${name}_L`, 96, 96, group('scale(1.5)', sign)),
]);

// ---- places

const fourth = picture('ui_ptjj_bm_d4', 72, 72, [
  circle(36, 36, 28, { fill: '#b9c2cc', stroke: '#5e6874', strokeWidth: 5 }),
  circle(36, 36, 20, { fill: 'none', stroke: '#fff', strokeWidth: 2, opacity: 0.8 }),
  brushed('4', 36, 50, 42, { fill: '#4a5460' }),
]);

/**
 * Sizes the picture from the text, reckoning a little more than one full size for each character,
 * which suits Chinese characters and full-width marks. Four characters at size 72 give 4 × 72 ×
 * 1.02 + 40 = 333.76 wide and 97.92 high. The text is painted twice: first with a thick edge in
 * one colour, then the plain fill over it, because the edge would otherwise eat into the strokes
 * of the characters. Half of the edge, a tenth of the size, reaches outwards, and the 40 extra
 * leaves room for it at the sides.
 */
const word = (name: string, text: string, fill: string, edge: string, size = 78): Picture => {
  const width = text.length * size * 1.02 + 40;
  const height = size * 1.36;
  return picture(name, width, height, [
    brushed(text, width / 2, height * 0.78, size, {
      fill: edge,
      stroke: edge,
      strokeWidth: size * 0.2,
      strokeLinejoin: 'round',
    }),
    brushed(text, width / 2, height * 0.78, size, { fill }),
  ]);
};

/**
 * The index picks the text, both colours and the number in the name, so the three lists must stay
 * equally long and in the same order. Only the first place uses size 120; the others use 92. The
 * pictures therefore differ in size: the first is 284.8 × 163.2, the second 321.52 × 125.12.
 */
const places = ['夺魁', '第二名', '第三名', '第四名'].map((text, i) =>
  word(
    `sm_js_txt_mc_${i + 1}`,
    text,
    ['#fff0b0', '#f4f8ff', '#ffe2c4', '#e9edf2'][i],
    ['#b9512c', '#48658c', '#8a5233', '#59636e'][i],
    i ? 92 : 120,
  ),
);
/**
 * Unlike the places, the rounds share one size and one pair of colours, so they come out equally
 * large, 297.04 × 114.24, and can replace each other in the same spot.
 */
const rounds = ['第一轮', '第二轮', '第三轮'].map((text, i) =>
  word(`sm_xm_bm_title_${i + 1}`, text, '#fff4d2', '#a8432f', 84),
);

// ---- levels

const tones = ['#9fb4a8', '#c98a5a', '#c3ccd8', '#8fc7dc', '#8fbf7a', '#f0b43c', '#e58f6a'];
/**
 * The tier counts from 0 while the name counts from 1, so tier 0 is race_badge_1. Ornaments build
 * up with the tier: golden side curves from tier 3, a red mane from tier 5, and a crown at tier 6
 * alone. The crown tests for exactly 6, so an eighth tone would give a badge without one. An empty
 * string keeps the place of a missing ornament and paints nothing. The parameters follow the order
 * in which map passes value and index, which lets the function be handed to map directly.
 */
const badge = (tone: string, tier: number): Picture =>
  picture(`race_badge_${tier + 1}`, 128, 128, [
    path('M64 6 L112 26 C114 72 100 104 64 122 C28 104 14 72 16 26 Z', {
      fill: c('ink'),
      opacity: 0.25,
      transform: 'translate(0 4)',
    }),
    path('M64 6 L112 26 C114 72 100 104 64 122 C28 104 14 72 16 26 Z', {
      fill: tone,
      stroke: '#fff3dc',
      strokeWidth: 6,
      strokeLinejoin: 'round',
    }),
    path('M64 18 L101 33 C102 70 91 95 64 109 Z', { fill: '#2a2030', opacity: 0.12 }),
    tier > 2
      ? path('M16 34 C-4 40 -2 62 14 70 M112 34 C132 40 130 62 114 70', {
          fill: 'none',
          stroke: '#f0c04a',
          strokeWidth: 7,
          strokeLinecap: 'round',
        })
      : '',
    // A horse's head.
    path(
      'M40 92 C38 66 46 42 66 34 L70 22 L78 36 C90 44 98 56 98 64 C98 74 86 74 80 68 C74 66 70 68 70 74 C70 84 74 88 74 94 Z',
      { fill: '#fffaf0', stroke: c('ink'), strokeWidth: 4, strokeLinejoin: 'round' },
    ),
    path('M62 36 C48 44 42 64 42 92 C34 70 36 44 62 36 Z', { fill: tier > 4 ? '#c5523f' : '#6a5a52' }),
    circle(78, 50, 3.6, { fill: c('ink') }),
    tier === 6
      ? path('M46 18 L54 4 L64 14 L74 4 L82 18 Z', { fill: '#f0c04a', stroke: '#a2701d', strokeWidth: 3 })
      : '',
  ]);

// ---- things of the bag

const thing = (name: string, ...content: string[]): Picture => picture(name, 88, 88, content);
/**
 * The pictures of the race's bag items, each 88 × 88. The ticket is drawn upright and then turned
 * by 12 degrees about its centre at 44, 44, so its coordinates stay simple; the arcs in its
 * outline bite notches of radius 8 into both short sides. The four nail holes of the horseshoe are
 * mirrored about x = 44: 21 pairs with 67, and 26 with 62.
 */
const things = [
  thing(
    'item_race_ticket',
    group(
      'rotate(-12 44 44)',
      path('M8 26 H80 V38 A8 8 0 0 0 80 54 V66 H8 V54 A8 8 0 0 0 8 38 Z', {
        fill: '#e9725a',
        stroke: '#8c3427',
        strokeWidth: 4,
        strokeLinejoin: 'round',
      }),
      box(20, 32, 48, 28, 4, { fill: 'none', stroke: '#fff3dc', strokeWidth: 3 }),
      brushed('赛', 44, 57, 30, { fill: '#fff3dc' }),
    ),
  ),
  thing(
    'item_race_coin',
    path('M14 18 C10 56 26 78 44 78 C62 78 78 56 74 18 L58 16 C62 44 56 60 44 60 C32 60 26 44 30 16 Z', {
      fill: '#f0c04a',
      stroke: '#8a5f1d',
      strokeWidth: 4,
      strokeLinejoin: 'round',
    }),
    ...[
      [21, 34],
      [26, 54],
      [62, 54],
      [67, 34],
    ].map(([x, y]) => circle(x, y, 3, { fill: '#8a5f1d' })),
  ),
  thing(
    'item_race_double',
    stroke('M20 10 V80', '#7d4f2e', 7),
    path('M24 14 C44 6 56 24 78 16 L70 34 L78 54 C56 60 44 44 24 52 Z', {
      fill: '#8a66b0',
      stroke: '#4f3a70',
      strokeWidth: 4,
      strokeLinejoin: 'round',
    }),
    brushed('×2', 48, 43, 26, { fill: '#fff3dc' }),
  ),
  thing(
    'item_race_protect',
    path('M44 6 L74 18 C74 52 64 70 44 82 C24 70 14 52 14 18 Z', {
      fill: '#5fae98',
      stroke: '#286257',
      strokeWidth: 4,
      strokeLinejoin: 'round',
    }),
    path('M30 32 C28 52 36 62 44 62 C52 62 60 52 58 32 L50 31 C52 46 50 52 44 52 C38 52 36 46 38 31 Z', {
      fill: '#fff3dc',
    }),
  ),
];

// ---- parts of windows

const tag = (name: string, text: string, color: string): Picture =>
  picture(name, 20 + 24 * text.length, 36, [
    box(1, 2, 18 + 24 * text.length, 32, 10, { fill: color, stroke: '#fff6e0', strokeWidth: 2.5 }),
    brushed(text, 10 + 12 * text.length, 27, 24, { fill: '#fffaf0' }),
  ]);

/**
 * Declared once here, but used only by the halo, which brings its def along before the oval that
 * is filled with it.
 */
const light = glow('#fff6c8', '#ffd98a');
/**
 * Pictures meant to replace each other share their geometry: the eye with and without a slash, the
 * two panels, the flags and the stars. Changing one outline means changing its partner, or the
 * swap will make it jump. The four numbers after some pictures describe a box inside them. For the
 * plate of 260 × 120, [60, 40, 140, 40] leaves 60 at each side and 40 above and below, clear of
 * the corners of radius 26. If the size changes, these numbers must change too.
 */
const parts = [
  tag('race_me', '我', '#d98a2e'),
  tag('race_host', '房主', '#c5523f'),
  tag('sm_pp_bm_yzb', '已准备', '#3e8e7e'),
  ...['kai', 'guan'].map((state, i) =>
    picture(`sm_pp_bm_${state}`, 64, 64, [
      path('M6 32 Q32 6 58 32 Q32 58 6 32 Z', {
        fill: '#fffaf0',
        stroke: '#7d4f2e',
        strokeWidth: 4,
        strokeLinejoin: 'round',
      }),
      circle(32, 32, 10, { fill: '#7d4f2e' }),
      i ? stroke('M12 54 L52 10', '#c5523f', 6) : '',
    ]),
  ),
  picture(
    'race_seat',
    84,
    84,
    circle(42, 42, 38, { fill: '#fff3dc', opacity: 0.18, stroke: '#fff3dc', strokeWidth: 3, strokeDasharray: '10 8' }),
  ),
  picture('race_vip', 140, 140, [
    box(14, 24, 112, 92, 16, { fill: '#6a4a8a', stroke: '#f0c04a', strokeWidth: 6 }),
    path('M14 62 H126 V78 H14 Z', { fill: '#f0c04a' }),
    path('M48 96 C46 76 54 56 70 50 L74 40 L80 52 C92 58 98 68 98 76 C98 84 88 84 84 78 C78 76 76 80 76 84 L78 98 Z', {
      fill: '#fffaf0',
      stroke: '#3a2a4a',
      strokeWidth: 3.5,
      strokeLinejoin: 'round',
    }),
    brushed('骑士令', 70, 134, 28, { fill: '#3a2a4a', stroke: '#3a2a4a', strokeWidth: 6 }),
    brushed('骑士令', 70, 134, 28, { fill: '#ffe9ae' }),
  ]),
  picture(
    'race_plate',
    260,
    120,
    [box(4, 4, 252, 112, 26, { fill: '#4a2f38', opacity: 0.72, stroke: '#f0c04a', strokeWidth: 3 })],
    [60, 40, 140, 40],
  ),
  picture(
    'sm_pp_xxdi_1',
    200,
    160,
    [
      box(5, 8, 190, 148, 22, { fill: '#3a2a2a', opacity: 0.2 }),
      box(5, 4, 190, 148, 22, { fill: '#fff6e0', stroke: '#b5794a', strokeWidth: 6 }),
      box(14, 13, 172, 130, 15, { fill: 'none', stroke: '#e9c98f', strokeWidth: 3 }),
    ],
    [60, 50, 80, 60],
  ),
  picture(
    'sm_pp_xxdi_2',
    200,
    160,
    [
      box(5, 8, 190, 148, 22, { fill: '#3a2a2a', opacity: 0.2 }),
      box(5, 4, 190, 148, 22, { fill: '#ffe9ae', stroke: '#d98a2e', strokeWidth: 6 }),
      box(14, 13, 172, 130, 15, { fill: 'none', stroke: '#fff6d2', strokeWidth: 4 }),
    ],
    [60, 50, 80, 60],
  ),
  picture('race_card_glow', 132, 176, [
    box(8, 8, 116, 160, 22, { fill: '#fff0a0', opacity: 0.45 }),
    box(13, 13, 106, 150, 18, { fill: '#ffd54a', opacity: 0.9 }),
  ]),
  picture('race_hand_ground', 240, 200, [
    path('M0 34 Q120 0 240 34 V200 H0 Z', { fill: '#4a2f38', opacity: 0.82 }),
    path('M0 34 Q120 0 240 34', { fill: 'none', stroke: '#f0c04a', strokeWidth: 5 }),
  ]),
  picture('race_count', 200, 200, [
    circle(100, 100, 90, { fill: '#c5523f', stroke: '#fff3dc', strokeWidth: 9 }),
    circle(100, 100, 72, { fill: 'none', stroke: '#f0c04a', strokeWidth: 5 }),
  ]),
  picture('race_smile', 64, 64, [
    circle(32, 32, 27, { fill: '#ffd54a', stroke: '#a2701d', strokeWidth: 4 }),
    circle(23, 26, 4, { fill: c('ink') }),
    circle(41, 26, 4, { fill: c('ink') }),
    stroke('M19 38 Q32 52 45 38', c('ink'), 4),
  ]),
  ...[
    ['weixin', '#4fb85c'],
    ['douyin', '#2f2f3a'],
  ].map(([host, color]) =>
    picture(`sm_js_icon_${host}fenxiang`, 60, 60, [
      circle(30, 30, 28, { fill: color, stroke: '#fff8ea', strokeWidth: 3 }),
      path('M14 26 C14 16 46 16 46 26 C46 37 32 37 26 36 L17 42 L19 34 C16 32 14 30 14 26 Z', { fill: '#fff8ea' }),
      path('M30 21 V32 M24.5 26.5 H35.5', { fill: 'none', stroke: color, strokeWidth: 4 }),
    ]),
  ),
  picture('race_halo', 220, 90, [
    light.def,
    oval(110, 45, 108, 42, { fill: light.paint }),
    oval(110, 45, 84, 30, { fill: 'none', stroke: '#fff6c8', strokeWidth: 5, opacity: 0.8 }),
  ]),
  picture('race_shadow', 180, 44, oval(90, 22, 86, 18, { fill: '#5a3a34', opacity: 0.32 })),
  picture(
    'race_arrow',
    44,
    44,
    path('M6 8 L38 22 L6 36 L14 22 Z', { fill: '#fff3dc', stroke: '#7d352a', strokeWidth: 4, strokeLinejoin: 'round' }),
  ),
  picture('race_flag_on', 44, 60, [
    stroke('M10 4 V56', '#8a5a33', 5),
    path('M13 6 L40 15 L13 26 Z', { fill: '#d9583c', stroke: '#7d2f26', strokeWidth: 3, strokeLinejoin: 'round' }),
  ]),
  picture('race_flag_off', 44, 60, [
    stroke('M10 4 V56', '#8a8070', 5),
    path('M13 6 L40 15 L13 26 Z', { fill: '#cfc4ae', stroke: '#8a8070', strokeWidth: 3, strokeLinejoin: 'round' }),
  ]),
  picture(
    'race_star',
    44,
    44,
    path('M22 3 L28 16 L42 18 L32 28 L34.500 42 L22 35 L9.500 42 L12 28 L2 18 L16 16 Z', {
      fill: '#ffd54a',
      stroke: '#a2701d',
      strokeWidth: 3,
      strokeLinejoin: 'round',
    }),
  ),
  picture(
    'race_star_off',
    44,
    44,
    path('M22 3 L28 16 L42 18 L32 28 L34.500 42 L22 35 L9.500 42 L12 28 L2 18 L16 16 Z', {
      fill: '#6a5a52',
      opacity: 0.35,
    }),
  ),
  picture('race_winner', 56, 56, [
    path('M8 44 L4 14 L18 26 L28 8 L38 26 L52 14 L48 44 Z', {
      fill: '#f6cf4a',
      stroke: '#a2701d',
      strokeWidth: 4,
      strokeLinejoin: 'round',
    }),
    circle(28, 34, 5, { fill: '#d9583c' }),
  ]),
  picture(
    'race_rope',
    613,
    22,
    [box(0, 5, 613, 12, 6, { fill: '#fff3dc', stroke: '#8a5a33', strokeWidth: 3 })],
    [20, 8, 573, 6],
  ),
];

/**
 * The names inside the groups are what other code asks for, so renaming a picture breaks its
 * users. The front of a card and the prop card are left without a mark, while the back carries its
 * own character. Horses are numbered from 1 in the order of horseLooks, so a new look belongs at
 * the end; inserted earlier, it would shift the numbers of those after it.
 */
export const art: Record<string, Picture[]> = {
  raceGround,
  raceScene: [raceScene],
  raceSeason: seasonArt,
  race: [
    card('race_card', '#c98a4b'),
    card('race_card_prop', '#8a66b0'),
    card('race_card_back', '#a8432f', brushed('马', 52, 92, 58, { fill: '#d9583c' })),
    ...signPictures,
    fourth,
    ...places,
    ...rounds,
    word('sm_js_txt_bljs', '本轮结束', '#fff4d2', '#a8432f', 72),
    word('sm_js_txt_smjs', '比赛结束', '#fff4d2', '#a8432f', 72),
    word('race_word_reveal', '亮马', '#fff4d2', '#a8432f', 96),
    word('race_word_found', '对手已到', '#fff4d2', '#a8432f', 76),
    word('sm_bs_txt_sdts', '加速！', '#fff0a0', '#c5523f', 40),
    word('sm_bs_txt_sdxj', '减速', '#dff0ff', '#3f5f8a', 36),
    ...tones.map(badge),
    ...things,
    ...parts,
    ...horseLooks.map((looks, i) => portrait(`race_horse_${i + 1}`, looks)),
  ],
};
