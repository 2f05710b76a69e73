/*
 * Draws the farm's item icons, mice, tiredness faces, bun steamers, buildings and lettering, and
 * exports them as one list. Helpers return SVG strings in fixed coordinates, and these are wrapped
 * into named pictures. The names are the link to the game tables, which refer to icons by the same
 * strings, so a renamed picture needs the same change there. Parts are painted in order, so the
 * order of strings decides what lies in front.
 */
import { box, brushed, group, type Picture, picture } from '../art/draw';
import { pavilion, redHouse } from '../art/scenes/houses';
import { darker, lighter, line, round, shine, solid } from '../rigs/ink';
import { icon } from './plants';

/**
 * Adds the prefix farm_, so 'seed' here is farm_seed in the item table. The canvas is 88 by 88.
 */
const thing = (name: string, ...parts: string[]): Picture => picture(`farm_${name}`, 88, 88, parts);

/**
 * Whatever is passed in on is painted last and lies on the front of the sack. The red cord comes
 * after the collar, whose lower edge it follows.
 */
const sack = (color: string, ...on: string[]): string =>
  solid(
    'M22 34 Q8 62 20 76 Q44 84 68 76 Q80 62 66 34 Q44 42 22 34 Z',
    color,
    shine('M24 44 Q16 60 24 70 Q32 62 32 42 Z'),
  ) +
  solid('M20 22 Q30 30 44 28 Q58 30 68 22 L64 36 Q44 42 24 36 Z', lighter(color, 0.2)) +
  line('M24 36 Q44 43 64 36', '#c5523f', 5) +
  on.join('');
/**
 * Drawn around its own centre, so the turn in degrees spins it on the spot.
 */
const seed = (x: number, y: number, color: string, turn = 20): string =>
  group(`translate(${x} ${y}) rotate(${turn})`, solid('M0 -12 C10 -4 10 8 0 12 C-10 8 -10 -4 0 -12 Z', color, '', 2.6));
/**
 * The heap comes first, and the bowl's front starts at y 44 where the heap ends, so the contents
 * seem to sit inside.
 */
const bowl = (color: string, heap: string): string =>
  solid('M20 44 Q30 18 44 24 Q60 14 70 44 Z', heap, shine('M30 40 Q34 28 44 28 Q38 34 40 42 Z')) +
  solid('M12 44 H76 Q74 74 54 76 H34 Q14 74 12 44 Z', color, shine('M18 48 H30 Q28 64 34 70 Q20 66 18 48 Z'));

/** A mouse that looks to the right, 150 × 120. */
const mouse = (fur: string, cloth: string): string => {
  // Used for the belly and the muzzle, so a new fur colour needs no second one.
  const light = lighter(fur, 0.5);
  // Tail and body come first, then the cloth, the ears and the head, which covers the lower part
  // of the ears. Face and feet follow on top.
  return (
    line('M26 88 Q4 84 10 62 Q14 50 24 56', '#3a332a', 8) +
    line('M26 88 Q4 84 10 62 Q14 50 24 56', '#f2a9a0', 4) +
    solid(
      'M24 98 Q20 56 62 52 Q96 52 98 98 Z',
      fur,
      group('', solid('M44 100 Q46 74 70 74 Q90 76 88 100 Z', light, '', 0.1)),
    ) +
    solid('M22 78 Q56 92 98 74 L98 88 Q58 104 24 92 Z', cloth) +
    solid(round(62, 24, 16), fur, solid(round(62, 25, 9), '#f6b8b0', '', 0.1)) +
    solid(round(98, 20, 15), fur, solid(round(98, 21, 8), '#f6b8b0', '', 0.1)) +
    solid(
      'M50 50 Q52 24 84 24 Q112 26 124 54 Q118 74 84 74 Q52 74 50 50 Z',
      fur,
      solid('M92 58 Q110 44 130 56 L116 78 Q96 76 92 58 Z', light, '', 0.1),
    ) +
    solid(round(125, 54, 6, 5), '#e8857c', '', 2.6) +
    solid(round(98, 46, 4.6, 6), '#3a332a', '', 1) +
    solid(round(99.5, 44, 1.6), '#ffffff', '', 0.1) +
    solid(round(88, 60, 6, 4), '#f3b2a4', '', 0.1) +
    line('M112 62 L136 58 M112 66 L134 70', '#3a332a', 2.2) +
    solid(round(44, 100, 14, 7), '#f2a9a0') +
    solid(round(84, 100, 14, 7), '#f2a9a0')
  );
};
/**
 * Makes two pictures per mouse from the same drawing: a big one and an icon. Scaled by 0.58 and
 * moved by 3, the whiskers that end at 136 reach about 82 and stay within 88.
 */
const mice = [
  ['mouse', '#b9a99a', '#d9574a'],
  ['mouse_gold', '#f0cf7a', '#4f8fc0'],
].flatMap(([name, fur, cloth]) => [
  picture(`farm_${name}_big`, 150, 120, mouse(fur, cloth)),
  thing(name, group('translate(3 14) scale(0.58)', mouse(fur, cloth))),
]);
/**
 * The names match the res values of the tiredness levels in the tables. The mouth's control point
 * moves from below its ends to above them, which turns the smile into a frown.
 */
const FEELINGS = [
  ['fresh', '#7cc46a', 'M26 48 Q44 66 62 48'],
  ['well', '#8fcf92', 'M28 52 Q44 60 60 52'],
  ['tired', '#f0c65a', 'M30 56 H58'],
  ['weary', '#e88a5a', 'M30 62 Q44 48 58 62'],
];
/**
 * The faces differ just in colour and mouth; eyes and shine are the same.
 */
const feelings = FEELINGS.map(([name, color, mouth]) =>
  thing(
    `tired_${name}`,
    solid(round(44, 44, 32), color, shine(round(34, 30, 14, 9))),
    solid(round(33, 38, 3.4, 5), '#3a332a', '', 1),
    solid(round(55, 38, 3.4, 5), '#3a332a', '', 1),
    line(mouth, '#3a332a', 4),
  ),
);

/**
 * The point (x, y) is the middle of the flat bottom. The bun is 44 wide and 28 high, and the two
 * short lines at its top are the folds.
 */
const bun = (x: number, y: number, color: string): string =>
  solid(
    `M${x - 22} ${y} Q${x - 20} ${y - 26} ${x} ${y - 28} Q${x + 20} ${y - 26} ${x + 22} ${y} Z`,
    color,
    shine(`M${x - 14} ${y - 8} q4 -14 14 -14 q-6 6 -6 14 Z`, 0.5),
    3,
  ) + line(`M${x} ${y - 27} l-4 8 M${x} ${y - 27} l6 7`, darker(color, 0.3), 2.4);
/**
 * With a colour the steamer is open and shows three buns, the middle one lighter and in front.
 * Without one it gets a lid instead. The basket and its rim are painted afterwards and hide the
 * bottoms of the buns.
 */
const steamer = (name: string, buns?: string): Picture =>
  picture(name, 130, 120, [
    buns
      ? bun(38, 54, buns) + bun(92, 54, buns) + bun(65, 50, lighter(buns, 0.25))
      : solid(
          'M10 56 Q18 26 65 22 Q112 26 120 56 Z',
          '#e6bd7c',
          line('M20 50 Q65 36 110 50 M38 32 V52 M65 24 V46 M92 32 V52', '#b98a4c', 3),
        ) + solid(round(65, 20, 8, 6), '#b98a4c', '', 3),
    solid(
      'M8 54 H122 V98 Q65 114 8 98 Z',
      '#dcae68',
      line('M8 76 Q65 90 122 76 M24 56 V102 M46 56 V106 M84 56 V106 M106 56 V102', '#b98a4c', 3),
    ),
    solid('M6 50 H124 V62 Q65 72 6 62 Z', '#f0cc92'),
  ]);

/**
 * The poles come first so that the coat, head and hat cover them and only the hands and the foot
 * stick out. It is drawn for a canvas 140 wide and 186 high.
 */
const scarecrow = group(
  '',
  line('M70 176 V60 M22 84 H118', '#3a332a', 13),
  line('M70 176 V60 M22 84 H118', '#a9713f', 8),
  solid(
    'M36 76 H104 L112 138 L94 130 L82 142 L70 130 L56 142 L46 130 L28 138 Z',
    '#5f8fb4',
    shine('M40 80 H56 L50 126 L36 130 Z', 0.2) + solid('M78 92 h16 v16 h-16 Z', '#e8a34c', '', 2),
  ),
  solid(round(70, 50, 25), '#f4dba8'),
  solid(
    'M22 40 Q48 30 54 8 Q70 -2 86 8 Q92 30 118 40 Q70 54 22 40 Z',
    '#dfb057',
    line('M54 26 Q70 34 86 26', '#c5523f', 6),
  ),
  line('M60 52 v5 M80 52 v5 M62 66 Q70 72 78 66', '#3a332a', 3.4),
);
/**
 * The posts follow the water so that they stand in front of it, and the roof then covers their
 * tops. The rope and bucket come last, in front of the opening.
 */
const well = group(
  '',
  solid(
    'M24 108 H116 L108 170 Q70 182 32 170 Z',
    '#b9b4bd',
    line('M26 128 H114 M30 150 H110 M52 108 V128 M86 108 V128 M68 128 V150 M46 150 V172 M92 150 V172', '#8a8594', 3),
  ),
  solid(round(70, 108, 47, 14), '#d8d3da'),
  solid(round(70, 110, 35, 9), '#4f9fc0'),
  line('M34 104 V50 M106 104 V50', '#3a332a', 12),
  line('M34 104 V50 M106 104 V50', '#a9713f', 7),
  solid(
    'M12 56 Q40 44 70 14 Q100 44 128 56 Q70 70 12 56 Z',
    '#3e8e7e',
    shine('M24 54 Q50 42 68 22 Q60 44 56 60 Z', 0.2),
  ),
  line('M70 62 V84', '#3a332a', 3),
  solid('M58 82 H82 L78 100 H62 Z', '#c98f58'),
);
/**
 * The pavilion is drawn at the origin, then shrunk and moved to x 90, the middle of its 180 wide
 * canvas.
 */
const house = group('translate(90 156) scale(0.66)', pavilion(0, 0, 1, redHouse, 1));
/**
 * The digits in the names do not pair up: the picture ending in 3 goes with the board ending in 2.
 * Follow the rows, not the numbers. The called texts are the same words as the building names in
 * the tables.
 */
const BUILDINGS: [name: string, board: string, called: string, svg: string, width: number][] = [
  ['ltzz_bm_jianzhu3', 'ltzz_bm_jianzhuming2', '稻草人', scarecrow, 140],
  ['ltzz_bm_jianzhu1', 'ltzz_bm_jianzhuming1', '灵泉井', well, 140],
  ['ltzz_bm_jianzhu2', 'ltzz_bm_yaoyuange', '药园阁', house, 180],
];

/**
 * Each entry becomes a lettering picture; the key is the end of its name and the value the text
 * that is painted.
 */
const RESULTS = {
  lingzhihanlu: '灵芝寒露',
  longlingxianshi: '龙灵仙石',
  tongqian: '铜钱',
  xianyu: '灵玉',
  baozi: '宝箱钥匙',
  yumi: '玉米',
};

/** Crops that also exist as items. */
const crops = { 38: 'rice', 39: 'fungus', 40: 'gem', 101: 'corn' };

/**
 * Built as the module loads. Crop icons reuse the ripe drawings, so an id in crops that plants.ts
 * lacks would throw right here. The result texts are painted twice, first as a thick brown outline
 * and then as a pale fill; in the other order the outline would cover the letters. Building
 * pictures are 186 high, and each is followed by its name board.
 */
export const things: Picture[] = [
  thing('seed_daily', sack('#d8b98a', seed(38, 56, '#8fc05a'), seed(52, 60, '#a9d873', -30))),
  thing('seed', sack('#a8cf86', seed(38, 56, '#f0cf6a'), seed(52, 60, '#ffe08a', -30))),
  thing('seed_good', sack('#9fc3ea', seed(38, 56, '#f29a5a'), seed(52, 60, '#ffc07a', -30))),
  thing(
    'seed_rare',
    sack(
      '#c9a5ea',
      seed(38, 56, '#fff0a0'),
      seed(52, 60, '#ffd35a', -30),
      line('M62 14 l4 8 l8 4 l-8 4 l-4 8 l-4 -8 l-8 -4 l8 -4 Z', '#ffe27a', 3),
    ),
  ),
  thing('fertilizer', bowl('#b98a5c', '#7a5a44')),
  thing('fertilizer_good', bowl('#5fae94', '#a5764c'), seed(44, 24, '#ffe27a')),
  thing(
    'fertilizer_friend',
    bowl('#e69ab0', '#8a6450'),
    line('M44 70 C32 60 34 52 44 58 C54 52 56 60 44 70 Z', '#fff0f2', 3),
  ),
  thing(
    'points',
    line('M26 70 L56 34', '#3a332a', 13),
    line('M26 70 L56 34', '#b07a50', 8),
    solid('M40 18 L56 10 L76 30 L66 46 Z', '#a9b6c4', shine('M44 20 L56 14 L62 20 L50 28 Z')),
  ),
  thing(
    'material',
    solid('M14 56 L56 20 L66 30 L24 68 Z', '#8fc46a'),
    solid('M22 66 L64 30 L74 40 L32 78 Z', '#a9d87c'),
    line('M30 40 L52 62 M48 26 L70 48', '#c5523f', 5),
  ),
  thing(
    'exp',
    solid(round(44, 44, 31), '#a5744f', shine(round(36, 32, 16, 10), 0.2)),
    line('M44 62 V38', '#4f8f3c', 6),
    solid('M44 42 Q20 42 20 24 Q42 22 44 42 Z', '#8fd06a'),
    solid('M44 36 Q46 16 68 18 Q68 38 44 36 Z', '#a9e080'),
  ),
  thing(
    'cheese',
    solid(
      'M10 52 L62 22 Q78 30 78 50 V66 L10 70 Z',
      '#ffd05a',
      solid(round(34, 60, 6), '#e8a838', '', 2) + solid(round(60, 56, 8), '#e8a838', '', 2),
    ),
    solid('M10 52 L62 22 Q78 30 78 50 Z', '#ffe596'),
  ),
  ...Object.entries(crops).map(([id, name]) => icon(`farm_${name}`, id)),
  ...mice,
  ...feelings,
  steamer('ltzz_bm_weijiesuo'),
  steamer('ltzz_bm_bz1', '#fff3dc'),
  steamer('ltzz_bm_bz2', '#ffd0c4'),
  steamer('ltzz_bm_bz3', '#cfe8a4'),
  ...BUILDINGS.flatMap(([name, board, called, svg, width]) => [
    picture(name, width, 186, svg),
    picture(board, 150, 46, [
      box(3, 3, 144, 40, 10, { fill: '#fff0cc', stroke: '#8a5f43', strokeWidth: 4 }),
      brushed(called, 75, 33, 30, { fill: '#5c3b24' }),
    ]),
  ]),
  ...Object.entries(RESULTS).map(([name, called]) =>
    picture(`ltzz_txt_${name}`, 220, 64, [
      brushed(called, 110, 48, 46, { fill: 'none', stroke: '#8a4a24', strokeWidth: 8, strokeLinejoin: 'round' }),
      brushed(called, 110, 48, 46, { fill: '#fff6d8' }),
    ]),
  ),
];
