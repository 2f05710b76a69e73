/*
 * Draws the arena's pictures as SVG: backgrounds, lettering, the tournament tree, item icons,
 * title badges and ranking scrolls. Small builders turn a name, words and colours into a Picture,
 * while motifs such as the crown and the swords are drawn once and scaled into several pictures.
 * Shapes are painted in list order, so a later one covers an earlier one. A gradient's def goes
 * into the same picture as the shapes that use its paint. The results leave in two lists, and the
 * tables of the arena refer to icons, titles and guess results by the names given here.
 */
import { box, brushed, circle, fade, glow, group, type Picture, path, picture, stroke } from '../art/draw';
import { type Drawing, form, GOLD, GOLD_DARK, glint, INK, PAPER, pen, RED } from '../art/forms';
import { nightHouse, pavilion, redHouse } from '../art/scenes/houses';
import { cloud, crane, disc, mist, pine, range, sky } from '../art/scenes/land';

// ---- backgrounds of the rounds: morning at the bottom, dusk on the way up, night above the clouds

const [WIDTH, HEIGHT] = [720, 1100];
/**
 * Cuts a 720 by 1100 window out of a larger scene: x 120 to 840 and y 360 to 1460 in scene
 * coordinates. Content centred at x 480 therefore lands in the middle of the picture. The tall
 * variant shifts by only 120 and is 240 higher, so it ends at the same y 1460 and gains its extra
 * height at the top.
 */
const ground = (name: string, ...content: string[]): Picture =>
  picture(name, WIDTH, HEIGHT, group('translate(-120 -360)', ...content));
/** A background for a page that is higher than the others. */
const tallGround = (name: string, ...content: string[]): Picture =>
  picture(name, WIDTH, HEIGHT + 240, group('translate(-120 -120)', ...content));

/**
 * Each scene is listed from far to near: sky, hills and mist first, then the building, then the
 * clouds that hide its foot. Moving a cloud before the pavilion would bare the lower edge.
 */
const grounds = [
  ground(
    'txdy_bg_1',
    sky('#6fa6b8', '#a9cdd0', '#e8ead2', '#cfdcc0'),
    range(5, 1020, 480, 4, '#6d9fae', '#dbe6d6'),
    mist(860, 260, '#f4f4e4'),
    range(9, 1290, 380, 5, '#5b9186', '#cfe0cc'),
    pavilion(480, 1250, 1.1, redHouse, 2),
    cloud(200, 1320, 1.7),
    cloud(760, 1350, 1.8),
    cloud(480, 1420, 2.4),
    crane(650, 520, 0.8),
  ),
  ground(
    'txdy_bg_2',
    sky('#4c5f8c', '#8d7ba0', '#e0a28d', '#f2cf9c'),
    disc(650, 640, 46, '#ffe2a6'),
    range(12, 1110, 620, 3, '#6d6391', '#e7b79c'),
    mist(980, 260, '#f6d3ae'),
    range(21, 1330, 420, 4, '#5a5683', '#d99f8d'),
    pavilion(480, 1200, 1.3, redHouse, 3),
    pine(210, 1400, 1.3, '#4c6a62'),
    cloud(260, 1400, 2, 0.9, '#f9dfc4', '#d8a386'),
    cloud(720, 1430, 2.2, 0.9, '#f9dfc4', '#d8a386'),
  ),
  ground(
    'txdy_bg_3',
    sky('#141d3c', '#27376a', '#4a568f', '#8e84b4'),
    disc(480, 620, 90, '#fff1c4', 0.5),
    ...[
      [180, 430],
      [260, 600],
      [340, 450],
      [620, 470],
      [700, 570],
      [790, 420],
      [560, 400],
    ].map(([x, y]) => circle(x, y, 3, { fill: '#fff6d8', opacity: 0.9 })),
    range(30, 1240, 420, 5, '#323e74', '#5d659c'),
    pavilion(480, 1200, 1.7, nightHouse, 3),
    cloud(220, 1280, 2, 0.95, '#b9b4da', '#8b86b8'),
    cloud(750, 1300, 2.1, 0.95, '#b9b4da', '#8b86b8'),
    cloud(480, 1390, 3, 0.95, '#d5cfe8', '#9d97c6'),
  ),
  // The day of the finals.
  tallGround(
    'txdy_bg_4',
    sky('#d9694e', '#eda66a', '#f8dc9e', '#f6e6bd'),
    disc(480, 700, 120, '#fff3c9', 0.8),
    range(17, 1120, 560, 4, '#c97a5a', '#f6d9a4'),
    mist(960, 240, '#fbe6b8'),
    pavilion(480, 1090, 1.5, redHouse, 3),
    cloud(190, 1180, 1.9, 0.95, '#fff1d2', '#e8b98a'),
    cloud(790, 1200, 2, 0.95, '#fff1d2', '#e8b98a'),
    mist(1120, 260, '#fff1d2', 0.95),
    // The stand of the champion.
    path('M310 1110 H650 L690 1160 H270 Z', { fill: '#f0c25a', stroke: '#8a4f1d', strokeWidth: 4 }),
    box(270, 1160, 420, 70, 6, { fill: '#b5452f', stroke: '#6b1f1a', strokeWidth: 4 }),
    box(286, 1172, 388, 46, 4, { fill: 'none', stroke: '#ffd98a', strokeWidth: 3 }),
    cloud(230, 1360, 2.2, 0.98, '#fff6e2', '#edc79c'),
    cloud(740, 1370, 2.3, 0.98, '#fff6e2', '#edc79c'),
    cloud(480, 1430, 3, 1, '#fff6e2', '#edc79c'),
    crane(250, 560, 0.8),
    crane(720, 620, -0.7),
  ),
];

// ---- text

const title = (name: string, words: string, size: number, width: number, height: number): Picture =>
  picture(name, width, height, [
    brushed(words, width / 2, height * 0.78, size, { fill: '#5c3a18', stroke: '#5c3a18', strokeWidth: 9 }),
    brushed(words, width / 2, height * 0.78, size, { fill: '#ffe9a8' }),
  ]);
/**
 * The small sign that goes with a large title. The box is inset by 3 and 5 so that its 2.5 wide
 * border isn't clipped at the picture's edge.
 */
const plaque = (name: string, words: string): Picture => {
  const face = fade('#3d4f6d', '#22304a');
  return picture(name, 116, 52, [
    face.def,
    box(3, 5, 110, 42, 12, { fill: face.paint, stroke: '#dba544', strokeWidth: 2.5 }),
    brushed(words, 58, 35, 26, { fill: '#f6da92' }),
  ]);
};
/**
 * Each pair yields two pictures numbered from 1, so the first gives txdy_title_1_L and
 * txdy_title_1_s. The order of the rows decides the numbers.
 */
const titles = [
  ['群英会', '512强'],
  ['问鼎赛', '64强'],
  ['巅峰决战', '八强'],
].flatMap(([large, small], i) => [
  title(`txdy_title_${i + 1}_L`, large, 62, 320, 84),
  plaque(`txdy_title_${i + 1}_s`, small),
]);

/** A seal on a player's card. */
const seal = (name: string, words: string, color: string): Picture =>
  picture(name, 72, 40, [
    group(
      'rotate(-8 36 20)',
      box(5, 7, 62, 27, 6, { fill: '#fff8e8', stroke: color, strokeWidth: 3 }),
      brushed(words, 36, 28, 22, { fill: color }),
    ),
  ]);

// ---- tournament tree

const HALVES = ['translate(0 0)', 'translate(704 0) scale(-1 1)'];
/**
 * Two groups of four lines for one half of the tree. Players enter at x 92, at heights 46, 226,
 * 386 and 566. Each pair meets at x 126 and leaves at x 156 halfway between them: (46 + 226) / 2 =
 * 136, and (386 + 566) / 2 = 476.
 */
const WAYS = ['M92 46 H126 V136 H156 M92 226 H126 V136', 'M92 386 H126 V476 H156 M92 566 H126 V476'];
/**
 * The second stage starts at x 236, which leaves a gap of 80 after the first one. Both lines meet
 * at x 276 and end at x 312, at height 196 in one half and 402 in the other, so the two ends don't
 * face each other.
 */
const [LEFT, RIGHT] = ['M236 136 H276 V196 H312 M236 476 H276 V196', 'M236 136 H276 V402 H312 M236 476 H276 V402'];
/**
 * The second half is the first one mirrored by x → 704 - x, so its inner end at 312 lands on 392.
 * All lines of a half are joined into one path because separate translucent strokes would look
 * darker where they meet. The wide dark stroke comes first and serves as an edge for the narrow
 * white one.
 */
const bracket = picture(
  'arena_bracket',
  704,
  660,
  HALVES.map((half, i) =>
    group(
      half,
      stroke([...WAYS, i ? RIGHT : LEFT].join(' '), '#1f2a33', 10, { opacity: 0.35 }),
      stroke([...WAYS, i ? RIGHT : LEFT].join(' '), '#ffffff', 5, { opacity: 0.55 }),
    ),
  ),
);
/** The line of a winner in the tournament tree. Its middle part stretches. */
const way = picture(
  'arena_line',
  88,
  72,
  [
    stroke('M6 6 H46 V66 H82', '#7a4a12', 10, { strokeLinejoin: 'miter' }),
    stroke('M6 6 H46 V66 H82', '#ffd264', 6, { strokeLinejoin: 'miter' }),
  ],
  [20, 20, 48, 32],
);

/**
 * Spans x 4 to 84 and y 12 to 62, and is scaled to fit each picture: 0.72 for the 64 wide icon,
 * 1.58 for the 140 wide one. A wider outline would need smaller factors there.
 */
const crown: Drawing = [
  form('M10 62 L4 24 L26 40 L44 12 L62 40 L84 24 L78 62 Z', GOLD, 'M44 12 L62 40 L84 24 L78 62 H44 Z'),
  circle(44, 46, 6, { fill: RED, stroke: INK, strokeWidth: 2 }),
];
/**
 * One sword, drawn upright and turned by 42 degrees around (44, 44); the sign of flip chooses the
 * side. Its outline stays within 44 units of that centre, so it fits an 88 by 88 square at either
 * angle.
 */
const blade = (flip: number): string =>
  group(
    `translate(44 44) rotate(${42 * flip}) translate(-44 -44)`,
    form('M40 6 L44 0 L48 6 L49 56 H39 Z', '#e4eef2', 'M44 0 L48 6 L49 56 H44 Z'),
    form('M30 56 H58 V62 H30 Z', GOLD),
    form('M41 62 H47 V80 H41 Z', '#8c5a34'),
  );
/**
 * The two mirrored blades cross at the centre of the square. The second lies on top. Scales follow
 * from the side of 88: 0.54 gives about 47.5 for the 48 picture, 1.24 about 109 for the 110 one.
 */
const swords = [blade(1), blade(-1)];
/**
 * The glow behind the clashing swords. Parameters called light in the functions further down hide
 * this constant and hold a plain colour string instead.
 */
const light = glow('#ffe9a0', '#ff9a3c');

/**
 * Belongs to arena_place alone, which lists its def before the circle that uses it.
 */
const place = fade('#40506b', '#2a374e');
/**
 * The last array is the area that stretches: x 24, y 24, 72 by 40. It leaves 24 on every side of
 * the 120 by 88 picture, more than the inset of 3 plus the corner radius of 14, so the round
 * corners keep their shape at any size.
 */
const tab = (name: string, from: string, to: string, edge: string): Picture => {
  const face = fade(from, to);
  const shape = { fill: face.paint, stroke: edge, strokeWidth: 3 };
  return picture(name, 120, 88, [face.def, box(3, 3, 114, 80, 14, shape)], [24, 24, 72, 40]);
};

// ---- items

const ticket: Drawing = [
  form('M20 6 H68 V74 L44 82 L20 74 Z', '#4a6b9c', 'M44 6 H68 V74 L44 82 Z'),
  form('M27 14 H61 V68 L44 74 L27 68 Z', PAPER),
  `<text x="44" y="52" font-size="32" font-family="Brush" text-anchor="middle" fill="#7c3a2a">令</text>`,
  glint('M26 12 V40'),
];
/**
 * The arcs of radius 8 cut a half-round notch into the left and right edges between y 38 and 54.
 * The two pen lines at x 22 and 66 stand at equal distances from the character in the middle.
 */
const chip: Drawing = [
  form('M8 26 H80 V38 A8 8 0 0 0 80 54 V66 H8 V54 A8 8 0 0 0 8 38 Z', '#f0cf7c', 'M44 26 H80 V66 H44 Z'),
  `<text x="44" y="58" font-size="30" font-family="Brush" text-anchor="middle" fill="#8c3427">猜</text>`,
  pen('M22 30 V62 M66 30 V62', GOLD_DARK, 2.4, 0.6),
];
/**
 * Both circles share the centre (44, 46). The corners of the triangle are at most about 22 away
 * from it, so they stay inside the inner circle of radius 26.
 */
const coin: Drawing = [
  circle(44, 46, 34, { fill: '#7f8fc9', stroke: INK, strokeWidth: 3 }),
  circle(44, 46, 26, { fill: '#a9b6e6', stroke: '#4a568f', strokeWidth: 2.5 }),
  path('M44 28 L62 58 H26 Z', { fill: '#fff1c4', stroke: '#4a568f', strokeWidth: 2.5 }),
  glint('M20 36 Q26 22 40 18'),
];

// ---- titles and prediction results

const titlePlaque = (id: number, words: string, light: string, dark: string): Picture => {
  // Runs from a fixed cream to the title's own light colour, so the dark lettering stays on a pale
  // ground for each title.
  const face = fade('#fff6d6', light);
  // Only the left wing is described; the right one is the same path mirrored by x → 180 - x. It
  // reaches to x 32 while the box starts at 26, so the box must be painted afterwards to cover the
  // joint.
  const wing = 'M30 14 C14 6 6 10 2 22 C10 22 12 26 8 32 C18 32 22 40 32 44 Z';
  return picture(`title_${id}`, 180, 56, [
    face.def,
    path(wing, { fill: light, stroke: dark, strokeWidth: 2 }),
    group('translate(180 0) scale(-1 1)', path(wing, { fill: light, stroke: dark, strokeWidth: 2 })),
    box(26, 9, 128, 38, 10, { fill: face.paint, stroke: dark, strokeWidth: 3 }),
    brushed(words, 90, 38, 26, { fill: dark }),
  ]);
};
/** Rosette that represents a title as an item. */
const titleIcon = (id: number, words: string, light: string, dark: string): Picture =>
  picture(`item_title_${id}`, 88, 88, [
    form('M28 46 L18 84 L32 76 L42 86 L48 52 Z', light, 'M28 46 L42 86 L48 52 Z'),
    form('M60 46 L70 84 L56 76 L46 86 L40 52 Z', light, 'M60 46 L46 86 L40 52 Z'),
    circle(44, 36, 30, { fill: GOLD, stroke: INK, strokeWidth: 3 }),
    circle(44, 36, 22, { fill: '#fff6d6', stroke: dark, strokeWidth: 2.5 }),
    brushed(words[0], 44, 47, 32, { fill: dark }),
  ]);
/**
 * Every title gets a plaque for display and a rosette for the item, which shows just the first
 * character of the words. The ids must equal those of the three ranking titles in the tables,
 * where the names title_ and item_title_ plus id are built again. The const assertion keeps each
 * row a tuple, so that id is typed as a number and the rest as strings.
 */
const championTitles = (
  [
    [11_240, '万人空巷', '#f2a3b4', '#8c2f4a'],
    [11_237, '天下第一', '#f6c244', '#7a3a12'],
    [11_241, '慧眼伯乐', '#9fc4ee', '#274a7c'],
  ] as const
).flatMap(([id, words, light, dark]) => [titlePlaque(id, words, light, dark), titleIcon(id, words, light, dark)]);
/**
 * Ordered from the worst result to the best. The tables pick arena_guess_1 to arena_guess_5 by
 * rate, so the third one stands for rates from 1.5 to 3.
 */
const praises = ['再接再厉', '小有所得', '颇有眼光', '料事如神', '洞若观火'].map((words, i) =>
  title(`arena_guess_${i + 1}`, words, 54, 320, 84),
);

/** The name of a ranking on its scroll. */
const banner = (name: string, words: string, light: string, dark: string): Picture => {
  // The same dark colour also outlines the lettering, which keeps the words legible against the
  // lighter end of the gradient.
  const face = fade(light, dark);
  // A rod of the scroll. With a width of 16, the positions 4 and 280 leave 4 free at both ends of
  // the 300 wide picture.
  const knob = (x: number): string => box(x, 4, 16, 104, 8, { fill: GOLD, stroke: INK, strokeWidth: 3 });
  // The rods come after the panel and overlap its ends by 6, which hides the edges. The words are
  // painted twice: first with a thick outline, then the pale face over it, because a single
  // stroked text would lose part of its thin strokes.
  return picture(`phb_bm_${name}`, 300, 112, [
    face.def,
    box(14, 12, 272, 88, 6, { fill: face.paint, stroke: INK, strokeWidth: 3 }),
    box(30, 22, 240, 68, 4, { fill: 'none', stroke: '#ffe9a8', strokeWidth: 2.5 }),
    knob(4),
    knob(280),
    brushed(words, 150, 74, 50, { fill: dark, stroke: dark, strokeWidth: 8 }),
    brushed(words, 150, 74, 50, { fill: '#fff6dc' }),
  ]);
};

/**
 * Kept apart from topArenaArt, which doesn't contain the backgrounds: a caller that wants all
 * pictures needs both lists.
 */
export const topArenaGrounds = grounds;
/**
 * The scaled motifs are spread into their groups, so one drawing serves several names. A changed
 * name has to be changed in the tables and skins that use it too.
 */
export const topArenaArt: Picture[] = [
  ...titles,
  ...championTitles,
  ...praises,
  banner('renqibang', '人气榜', '#e7869a', '#a83c58'),
  banner('dianfengbang', '巅峰榜', '#e9a13b', '#a3521a'),
  banner('bolebang', '伯乐榜', '#6f9bd0', '#31558a'),
  seal('txdy_txt_jinji', '晋级', '#286257'),
  seal('txdy_txt_taotai', '淘汰', '#b03a2e'),
  bracket,
  way,
  picture('txdy_bm_settlement_jinji', 140, 116, group('scale(1.58)', ...crown)),
  picture('txdy_bm_settlement_taotai', 110, 110, group('scale(1.24)', ...swords)),
  picture('arena_crown', 64, 52, group('scale(0.72)', ...crown)),
  picture('arena_place', 72, 72, [
    place.def,
    circle(36, 36, 33, { fill: place.paint, stroke: '#8fa3bd', strokeWidth: 3, opacity: 0.85 }),
  ]),
  picture('arena_own', 92, 92, box(5, 5, 82, 82, 20, { fill: 'none', stroke: '#ffd264', strokeWidth: 8 })),
  picture('arena_support', 34, 34, [
    circle(17, 17, 15, { fill: '#fff1c4', stroke: '#8c3427', strokeWidth: 2.5 }),
    path('M17 27 C6 19 6 10 12 9 C15 8 17 11 17 13 C17 11 19 8 22 9 C28 10 28 19 17 27 Z', { fill: '#cf5b46' }),
  ]),
  picture('arena_replay', 64, 60, [
    circle(32, 30, 26, { fill: '#fff6df', stroke: '#a9741f', strokeWidth: 3.5 }),
    path('M26 18 L44 30 L26 42 Z', { fill: '#3e8e7e', stroke: INK, strokeWidth: 2.5, strokeLinejoin: 'round' }),
  ]),
  picture('arena_swords', 48, 48, group('scale(0.54)', ...swords)),
  picture('arena_clash', 64, 64, [
    light.def,
    circle(32, 32, 32, { fill: light.paint }),
    group('scale(0.72)', ...swords),
  ]),
  tab('arena_tab', '#5b7392', '#42566f', '#2f3f55'),
  tab('arena_tab_chosen', '#fdf1d0', '#f3d890', '#bf872c'),
  picture('item_arena_ticket', 88, 88, ticket),
  picture('item_arena_chip', 88, 88, chip),
  picture('item_arena_coin', 88, 88, coin),
];
