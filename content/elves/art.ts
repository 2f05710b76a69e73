/*
 * Draws the elves, their items and badges, and the scenes behind them, and exports them as elfArt
 * and elfHalls. The list of kinds gives each elf an id and a race; the id finds the figure, and
 * the race, counted from 1, picks the colours in LANDS and the plant in growth. Both lists are
 * filled in two steps while the module loads: first where they are declared, then by the pushes at
 * the end. Strings are painted in the order they are listed, so the order inside a picture decides
 * what covers what.
 */
import { box, brushed, circle, fade, glow, group, oval, type Picture, path, picture } from '../art/draw';
import { type Drawing, form, glint, INK, pen } from '../art/forms';
import { figureFor } from '../rigs';
import { kinds } from './kinds';

const SIZE = 88;
const [WIDE, HIGH] = [176, 212];

/** By race: the light, medium and dark colour of its land. */
const LANDS: [light: string, middle: string, deep: string][] = [
  ['#fdf0f2', '#bfe0b8', '#4f8a5c'],
  ['#fff0cc', '#f6b47a', '#a8442c'],
  ['#eefaff', '#9fd0ea', '#2f6f9a'],
  ['#cfc8f2', '#7f7cc4', '#37306a'],
  ['#f8efd8', '#d6bd90', '#7a5f3c'],
];
/**
 * Taken by position, both for the blow skills and for the race badges, so blow 1 and race 1 share
 * the first colour. Both sets have five signs, and a sixth would find no colour here.
 */
const SKILL_COLORS = ['#5b9a4a', '#d9583c', '#4c8fc4', '#6f62b8', '#a87f4a'];

/**
 * Keeps the parts in the order of the figure, since that is the order in which they cover each
 * other. Hidden parts and the one named shade are left out; the card paints an oval of its own
 * under the elf instead.
 */
const drawing = (figure: string): string[] =>
  figureFor(figure)
    .parts.filter(({ name, hidden }) => !hidden && name !== 'shade')
    .map(({ svg }) => svg);

/**
 * Read the transform from the right: the point 4, -84 of the figure moves to the origin, 168 units
 * shrink or grow to the given size, and the result lands on x, y. So x and y mark the middle, not
 * the foot. For the head picture, size 84 gives a scale of 0.5 around 52, 44, and the figure's own
 * origin ends up at 50, 86.
 */
const elf = (id: number, x: number, y: number, size: number): string =>
  group(`translate(${x} ${y}) scale(${size / 168}) translate(-4 84)`, ...drawing(`sp_yaoling_${id}`));

/** The card of an elf. */
function card(id: number, race: number): Picture {
  // Races count from 1 and the array from 0. A race without an entry in LANDS makes this line
  // throw, which stops the whole module from loading.
  const [light, middle, deep] = LANDS[race - 1];
  const air = fade(light, middle);
  const shine = glow('#ffffff', light);
  // The 198 in the ground path is HIGH less the corner radius of 14, so the ground follows the
  // rounded corners of the box. It is a fixed number and has to change along with HIGH or the
  // radius.
  return picture(`elf_card_${id}`, WIDE, HIGH, [
    air.def,
    shine.def,
    box(0, 0, WIDE, HIGH, 14, { fill: air.paint }),
    circle(WIDE / 2, 96, 74, { fill: shine.paint }),
    path(`M0 168 Q44 142 92 160 T${WIDE} 150 V198 Q${WIDE} ${HIGH} ${WIDE - 14} ${HIGH} H14 Q0 ${HIGH} 0 198 Z`, {
      fill: deep,
      opacity: 0.4,
    }),
    oval(WIDE / 2, 168, 46, 8, { fill: deep, opacity: 0.35 }),
    elf(id, WIDE / 2, 100, 138),
  ]);
}

/** A splinter of light with the elf in it. */
function piece(id: number, race: number): Picture {
  const [light, middle] = LANDS[race - 1];
  return picture(`elf_piece_${id}`, SIZE, SIZE, [
    form('M44 4 L80 30 L70 74 L40 85 L8 62 L14 22 Z', middle, 'M52 4 L84 28 L72 78 L42 88 L70 62 Z'),
    path('M44 12 L70 32 L62 66 L40 75 L17 58 L22 28 Z', { fill: light }),
    elf(id, 43, 46, 62),
    glint('M24 30 L36 20'),
  ]);
}

const skill = (name: string, word: string, color: string): Picture => {
  const air = fade('#fff6dc', color);
  // With half of its stroke of 3 outside, the box reaches from 0.5 to 87.5 and is not cut off at
  // the edge. The first word is the shadow, 2 to the right and 2 below the light one.
  return picture(name, SIZE, SIZE, [
    air.def,
    box(2, 2, SIZE - 4, SIZE - 4, 14, { fill: air.paint, stroke: '#2a2f3a', strokeWidth: 3 }),
    brushed(word, 46, 64, 50, { fill: '#2a2f3a', opacity: 0.5 }),
    brushed(word, 44, 62, 50, { fill: '#fffaf0' }),
  ]);
};

const seal = (color: string): Drawing => [
  form('M44 6 L78 26 V62 L44 82 L10 62 V26 Z', color, 'M50 6 L82 24 V64 L44 86 L70 62 V26 Z'),
  path('M44 16 L69 31 V57 L44 72 L19 57 V31 Z', { fill: 'none', stroke: '#fffaf0', strokeWidth: 3, opacity: 0.8 }),
  brushed('灵', 44, 58, 38, { fill: '#fffaf0' }),
  glint('M18 32 L34 22'),
];

/**
 * Each key becomes part of a picture name, as bell becomes item_elf_bell, so renaming a key
 * renames its picture. The stars of dust get their hollow sides from control points at a fifth of
 * the radius: the first runs from 44, 10 past 48, 26 to 64, 30.
 */
const things: Record<string, Drawing> = {
  bell: [
    pen('M44 14 V4 M44 10 C30 0 20 8 26 16', '#c5523f', 5),
    form(
      'M44 12 C64 12 68 34 70 52 L80 66 H8 L18 52 C20 34 24 12 44 12 Z',
      '#f0c052',
      'M50 12 C76 16 72 44 84 68 H48 Z',
    ),
    circle(44, 73, 8, { fill: '#c98a2c', stroke: INK, strokeWidth: 3 }),
    path('M20 52 H68', { stroke: '#a9741f', strokeWidth: 3 }),
    glint('M30 26 Q26 36 25 44'),
  ],
  dust: [
    ...[
      [44, 30, 20],
      [24, 58, 13],
      [64, 60, 15],
    ].map(([x, y, r]) =>
      form(
        `M${x} ${y - r} Q${x + r * 0.2} ${y - r * 0.2} ${x + r} ${y} Q${x + r * 0.2} ${y + r * 0.2} ${x} ${y + r} Q${x - r * 0.2} ${y + r * 0.2} ${x - r} ${y} Q${x - r * 0.2} ${y - r * 0.2} ${x} ${y - r} Z`,
        '#f6dc7a',
      ),
    ),
    ...[
      [70, 26],
      [14, 34],
      [44, 74],
    ].map(([x, y]) => circle(x, y, 4, { fill: '#fff3b8', stroke: INK, strokeWidth: 2 })),
  ],
  core: [
    form(
      'M44 4 L62 34 L84 44 L62 54 L44 84 L26 54 L4 44 L26 34 Z',
      '#7f8fd0',
      'M48 8 L64 34 L88 44 L64 56 L44 88 L56 50 Z',
    ),
    circle(44, 44, 13, { fill: '#fff3c4', stroke: INK, strokeWidth: 3 }),
    glint('M30 38 L38 24'),
  ],
  seal_4: seal('#9a72c4'),
  seal_6: seal('#e2853c'),
  seal_7: seal('#d9523f'),
};

/** The symbols for the parts of a weapon: health, attack and defence. */
const weapons: [attribute: number, word: string, color: string][] = [
  [1, '命', '#5b9a4a'],
  [2, '攻', '#d9583c'],
  [3, '御', '#4c8fc4'],
];
/**
 * Called twice for each weapon part, once in its colour and once in grey under the same name with
 * _dark added.
 */
const rune = (name: string, word: string, color: string): Picture =>
  picture(name, SIZE, SIZE, [
    circle(44, 44, 40, { fill: color, stroke: '#2a2f3a', strokeWidth: 3 }),
    circle(44, 44, 32, { fill: 'none', stroke: '#fffaf0', strokeWidth: 2, opacity: 0.6 }),
    brushed(word, 44, 60, 44, { fill: '#fffaf0' }),
  ]);

/** The plants of each land, near and far. */
const growth: ((x: number, y: number, size: number, deep: string) => string)[] = [
  (x, y, size, deep) =>
    path('M0 0 V-46', { stroke: deep, strokeWidth: 5, transform: `translate(${x} ${y}) scale(${size})` }) +
    group(
      `translate(${x} ${y - 56 * size}) scale(${size})`,
      ...[0, 72, 144, 216, 288].map((turn) => oval(0, -14, 9, 15, { fill: '#f6b4c4', transform: `rotate(${turn})` })),
      circle(0, 0, 7, { fill: '#f6d878' }),
    ),
  (x, y, size) =>
    group(
      `translate(${x} ${y}) scale(${size})`,
      path('M0 0 C-34 -12 -22 -46 -4 -74 C2 -54 22 -44 20 -22 C20 -8 12 0 0 0 Z', { fill: '#f6a04c' }),
      path('M0 -2 C-16 -10 -8 -30 0 -42 C6 -28 14 -10 0 -2 Z', { fill: '#ffe9a8' }),
    ),
  (x, y, size) =>
    group(
      `translate(${x} ${y}) scale(${size})`,
      oval(0, 0, 54, 11, { fill: '#fff', opacity: 0.45 }),
      oval(0, 0, 34, 6, { fill: 'none', stroke: '#fff', strokeWidth: 3, opacity: 0.8 }),
    ),
  (x, y, size) =>
    path('M0 -16 Q3 -3 16 0 Q3 3 0 16 Q-3 3 -16 0 Q-3 -3 0 -16 Z', {
      fill: '#fff0b4',
      transform: `translate(${x} ${y - 120 * size}) scale(${size})`,
    }),
  (x, y, size, deep) =>
    path('M-44 0 L-30 -42 L-6 -66 L18 -50 L44 0 Z', {
      fill: deep,
      opacity: 0.55,
      transform: `translate(${x} ${y}) scale(${size})`,
    }),
];

/** The background of an elf, with the ground at the given height. The one for weapons is a night scene. */
function hall(name: string, race: number, high: number, isNight = false): Picture {
  const wide = 720;
  const [light, middle, deep] = LANDS[race - 1];
  const sky = isNight ? fade('#221f3a', deep, '#2a2638') : fade(middle, light, middle);
  const shine = glow(isNight ? middle : '#ffffff', isNight ? deep : light, 0);
  // For a height of 620 this is 458.8. Ridge, ground and plants are all placed relative to it, so
  // the scene moves as a whole when the height changes.
  const ground = high * 0.74;
  // Takes the foot of the plant and its scale. The star of race 4 is the exception: it hangs 120
  // times its size above the given point.
  const grow = growth[race - 1];
  // Depth comes from the order. The four smaller plants have their feet 20 to 50 above the ground
  // height, on the far ridge; the ground is painted next, and the two larger plants stand 60 to 70
  // below that height in front of it. The paths end at a literal 720, so they don't follow a
  // change of wide.
  return picture(name, wide, high, [
    sky.def,
    shine.def,
    box(0, 0, wide, high, 0, { fill: sky.paint }),
    circle(wide / 2, high * 0.42, 300, { fill: shine.paint, opacity: isNight ? 0.5 : 1 }),
    path(`M0 ${ground - 60} Q150 ${ground - 150} 330 ${ground - 70} T720 ${ground - 90} V${high} H0 Z`, {
      fill: deep,
      opacity: 0.25,
    }),
    ...[
      [70, -40, 0.8],
      [640, -50, 0.9],
      [560, -30, 0.6],
      [170, -20, 0.65],
    ].map(([x, y, size]) => grow(x, ground + y, size, deep)),
    path(`M0 ${ground} Q190 ${ground - 50} 360 ${ground - 14} T720 ${ground - 10} V${high} H0 Z`, {
      fill: deep,
      opacity: 0.5,
    }),
    ...[
      [40, 70, 1.3],
      [690, 60, 1.2],
    ].map(([x, y, size]) => grow(x, ground + y, size, deep)),
  ]);
}

/** A wreath of plants around an elf that appears. */
function wreath(race: number): Picture {
  const [size, count] = [560, 12];
  const [light, , deep] = LANDS[race - 1];
  const shine = glow('#ffffff', light, 0);
  // Stars float above their place.
  const radius = race === 4 ? 110 : 200;
  // Each plant is drawn at the origin, moved out by the radius and then turned around the centre
  // in steps of 30 degrees, so it points outwards. Large and small ones alternate. A star adds its
  // own lift to the shorter radius: 110 + 120 * 0.85 = 212 for the large ones and 110 + 60 = 170
  // for the small ones.
  return picture(`elf_show_${race}`, size, size, [
    shine.def,
    circle(size / 2, size / 2, 270, { fill: shine.paint }),
    circle(size / 2, size / 2, 200, { fill: 'none', stroke: '#fff', strokeWidth: 4, opacity: 0.7 }),
    circle(size / 2, size / 2, 186, { fill: 'none', stroke: '#fff', strokeWidth: 2, opacity: 0.5 }),
    ...Array.from({ length: count }, (_, i) =>
      group(
        `translate(${size / 2} ${size / 2}) rotate(${(i * 360) / count}) translate(0 ${-radius})`,
        growth[race - 1](0, 0, i % 2 ? 0.5 : 0.85, deep),
      ),
    ),
  ]);
}

/** Pictures of elves, their skills and their materials. */
export const elfArt: Picture[] = [
  ...kinds.flatMap(({ id, race }) => [
    picture(`head_${id}`, SIZE, SIZE, elf(id, SIZE / 2 + 8, SIZE / 2, 84)),
    card(id, race),
    piece(id, race),
  ]),
  ...Object.entries(things).map(([name, shapes]) => picture(`item_elf_${name}`, SIZE, SIZE, shapes)),
  ...[...'英燎霜星岳'].map((word, i) => skill(`elf_blow_${i + 1}`, word, SKILL_COLORS[i])),
  ...[...'先佑通春潜'].map((word, i) => skill(`elf_gift_${i + 1}`, word, '#5f9f8d')),
  ...[...'木火潮辉山'].map((word, i) => skill(`elf_awake_${i + 1}`, word, '#dba544')),
  ...weapons.flatMap(([attribute, word, color]) => [
    rune(`elf_weapon_${attribute}`, word, color),
    rune(`elf_weapon_${attribute}_dark`, word, '#77747e'),
  ]),
  ...[...'花火水月石'].map((word, i) =>
    picture(`yaoling_bm_race_${i + 1}`, 40, 40, [
      circle(20, 20, 18, { fill: SKILL_COLORS[i], stroke: '#fffaf0', strokeWidth: 2.5 }),
      brushed(word, 20, 28, 23, { fill: '#fffaf0' }),
    ]),
  ),
  ...[...'锋守术愈袭'].map((word, i) =>
    picture(`yaoling_bm_career_${i + 1}`, 40, 40, [
      box(3, 3, 34, 34, 9, { fill: '#5f6f82', stroke: '#fffaf0', strokeWidth: 2.5 }),
      brushed(word, 20, 28, 22, { fill: '#fffaf0' }),
    ]),
  ),
];

/**
 * Each land gives three pictures, a hall by day, a forge by night and a wreath, numbered by race
 * from 1.
 */
export const elfHalls: Picture[] = LANDS.flatMap((_, i) => [
  hall(`elf_hall_${i + 1}`, i + 1, 620),
  hall(`elf_forge_${i + 1}`, i + 1, 620, true),
  wreath(i + 1),
]);

const WOODS = [720, 1100];

/** The forest at night, with the ring of runes in which elves appear. */
function callingPlace(): Picture {
  const [wide, high] = WOODS;
  const [x, y] = [wide / 2, 460];
  const sky = fade('#1d2148', '#3a4a86', '#5f7fa8', '#24405a');
  const shine = glow('#fff3c4', '#7f9fe0', 0);
  // Only the width follows the size. The height is always 520 * 1.6 = 832, so each trunk reaches
  // from 900 up to 68, and the ground painted later hides its foot.
  const trunk = (at: number, size: number): string =>
    path('M-22 0 C-10 -140 -16 -320 -30 -520 H30 C14 -320 12 -140 26 0 Z', {
      fill: '#161a36',
      opacity: 0.75,
      transform: `translate(${at} 900) scale(${size} 1.6)`,
    });
  // Every bar is drawn at the top of the ring and turned around its centre by 12 degrees per step,
  // which closes the circle after 30. Each third bar is 24 long and reaches inwards to 244, across
  // the ring of radius 250; the others stop at 258, just outside it.
  const runes = Array.from({ length: 30 }, (_, i) =>
    box(x - 2, y - 268, 4, i % 3 ? 10 : 24, 2, {
      fill: '#ffe9a8',
      opacity: 0.7,
      transform: `rotate(${i * 12} ${x} ${y})`,
    }),
  );
  // The remainders spread the stars over the full width but keep them above 420. For i = 4 that
  // gives 788 % 720 = 68 across, 332 down and a radius of 2.
  return picture('elf_call', wide, high, [
    sky.def,
    shine.def,
    box(0, 0, wide, high, 0, { fill: sky.paint }),
    ...Array.from({ length: 40 }, (_, i) =>
      circle((i * 197) % wide, (i * 83) % 420, 1 + (i % 3), { fill: '#fff', opacity: 0.7 }),
    ),
    trunk(30, 2),
    trunk(700, 2.2),
    trunk(150, 0.9),
    trunk(590, 1),
    circle(x, y, 330, { fill: shine.paint, opacity: 0.75 }),
    circle(x, y, 250, { fill: 'none', stroke: '#ffe9a8', strokeWidth: 3, opacity: 0.8 }),
    circle(x, y, 200, { fill: 'none', stroke: '#ffe9a8', strokeWidth: 2, opacity: 0.5 }),
    ...runes,
    path(`M0 800 Q180 740 360 780 T720 770 V${high} H0 Z`, { fill: '#1c3344' }),
    path(`M0 880 Q200 820 420 870 T720 850 V${high} H0 Z`, { fill: '#132534' }),
  ]);
}

/** The background of a shared elf in the chat. */
function banner(): Picture {
  const air = fade('#dff2ec', '#a8d4c4');
  return picture('chat_banner_yaoling', 460, 160, [
    air.def,
    box(0, 0, 460, 160, 14, { fill: air.paint }),
    path('M0 122 Q110 84 220 114 T460 104 V146 Q460 160 446 160 H14 Q0 160 0 146 Z', { fill: '#5f9f8d', opacity: 0.6 }),
  ]);
}

/** The background for the elves in the line-up. Tall screens show more of the sky. */
function glade(): Picture {
  // The land is drawn as if the picture were 620 high and then moved down by above, and 300 + 620
  // gives the full 920. Change one of these and the land no longer ends at the lower edge.
  const [wide, high, above] = [720, 920, 300];
  const sky = fade('#9fd0e6', '#cfeaf0', '#f4f8e2');
  const tree = (x: number, y: number, size: number, color: string): string =>
    group(
      `translate(${x} ${y}) scale(${size})`,
      path('M-9 0 L-6 -70 H6 L10 0 Z', { fill: '#8a6a4a' }),
      ...[
        [0, -120, 52],
        [-36, -90, 38],
        [38, -88, 40],
      ].map(([cx, cy, r]) => circle(cx, cy, r, { fill: color })),
    );
  // Clouds stay outside the shifted group, so their y counts from the top of the whole picture,
  // unlike that of the trees.
  const cloud = (x: number, y: number, size: number): string =>
    path('M0 0 C-26 0 -30 -26 -6 -28 C0 -52 42 -50 46 -28 C70 -30 72 0 50 0 Z', {
      fill: '#fff',
      opacity: 0.8,
      transform: `translate(${x} ${y}) scale(${size})`,
    });
  return picture('elf_glade', wide, high, [
    sky.def,
    box(0, 0, wide, high, 0, { fill: sky.paint }),
    ...[
      [90, 120, 1.3],
      [470, 190, 1.7],
      [230, 330, 0.9],
    ].map(([x, y, size]) => cloud(x, y, size)),
    group(
      `translate(0 ${above})`,
      path('M0 210 Q140 120 300 190 T720 170 V620 H0 Z', { fill: '#a8d4b0' }),
      tree(60, 240, 1.1, '#7fbf96'),
      tree(190, 214, 0.7, '#93cba4'),
      tree(660, 236, 1.2, '#7fbf96'),
      tree(540, 210, 0.75, '#93cba4'),
      path('M0 260 Q200 210 400 246 T720 236 V620 H0 Z', { fill: '#b9dc9a' }),
      oval(360, 430, 330, 120, { fill: '#cbe6a8' }),
      ...Array.from({ length: 26 }, (_, i) =>
        circle(((i * 131) % 700) + 10, 280 + ((i * 71) % 320), 4, { fill: i % 2 ? '#fffaf0' : '#f6b4c4' }),
      ),
    ),
  ]);
}

/** The stand of an elf in the line-up, in the colour of its quality. */
const stand = (name: string, edge: string, middle: string): Picture =>
  picture(name, 128, 44, [
    oval(64, 24, 62, 18, { fill: '#7a9a6a', opacity: 0.5 }),
    oval(64, 20, 60, 17, { fill: edge }),
    oval(64, 18, 50, 12, { fill: middle, stroke: '#fffaf0', strokeWidth: 2, strokeOpacity: 0.8 }),
  ]);

/** The card under an elf's picture. Its corners and the band for the name have the colour of the quality. */
function cardBack(quality: number, light: string, deep: string): Picture {
  const metal = fade(light, deep);
  // Drawn once for an upper left corner and mirrored into the two lower ones by negative scales.
  // At 0.7 its arm of 34 becomes 23.8, so the left one runs from 4 to 27.8 along the bottom. Its
  // fill needs metal.def in the same picture.
  const corner = path('M14 0 H34 Q28 8 18 9 Q9 9 9 18 Q8 28 0 34 V14 Q0 0 14 0 Z', {
    fill: metal.paint,
    stroke: INK,
    strokeWidth: 1.6,
  });
  return picture(`yaoling_bm_cardquality_${quality}`, 128, 180, [
    metal.def,
    box(1.5, 1.5, 125, 177, 14, { fill: metal.paint, stroke: INK, strokeWidth: 3 }),
    box(6, 6, 116, 168, 10, { fill: '#fff8ea' }),
    path('M6 142 H122 V164 Q122 174 112 174 H16 Q6 174 6 164 Z', { fill: light, opacity: 0.35 }),
    path('M14 142 H54 L64 136 L74 142 H114', { fill: 'none', stroke: deep, strokeWidth: 2.5 }),
    group('translate(4 176) scale(1 -1) scale(0.7)', corner),
    group('translate(124 176) scale(-1 -1) scale(0.7)', corner),
  ]);
}

/** By job: sword, shield, star, cross and lightning. */
const JOB_SIGNS = [
  'M17 3 L21 3 L21 7 L11 17 L13 19 L11 21 L8 18 L4 22 L2 20 L6 16 L3 13 L5 11 L7 13 Z',
  'M12 2 L21 5 V12 Q20 19 12 22 Q4 19 3 12 V5 Z',
  'M12 1 L15 9 L23 12 L15 15 L12 23 L9 15 L1 12 L9 9 Z',
  'M9 3 H15 V9 H21 V15 H15 V21 H9 V15 H3 V9 H9 Z',
  'M14 1 L4 14 H11 L9 23 L20 9 H13 Z',
];

// These can't move up into the first list: callingPlace reads WOODS, a const that is set only
// after that list is built, and reading it earlier would throw.
elfHalls.push(callingPlace(), glade());
// The same holds here for stand and JOB_SIGNS, which are constants declared below elfArt. The
// signs follow the order of the career badges, so sign 1 belongs to yaoling_bm_career_1.
elfArt.push(
  banner(),
  stand('elf_stand', '#f2ead0', '#fffaf0'),
  stand('elf_stand_4', '#9a72c4', '#c9abe6'),
  stand('elf_stand_6', '#e2853c', '#f8c088'),
  stand('elf_stand_7', '#d9523f', '#f5a293'),
  cardBack(4, '#c9abe6', '#8a5fb8'),
  cardBack(6, '#f8c088', '#d0702c'),
  cardBack(7, '#f5a293', '#c43f30'),
  ...JOB_SIGNS.map((sign, i) => picture(`yaoling_bm_career_${i + 1}_s`, 24, 24, path(sign, { fill: '#fffaf0' }))),
  picture('elf_tag', 32, 28, box(0, 0, 32, 28, 9, { fill: '#fff' }), [12, 12, 8, 4]),
  picture('elf_fee', 32, 32, [
    circle(16, 16, 13, { fill: '#f0c052', stroke: INK, strokeWidth: 3 }),
    circle(16, 16, 7, { fill: 'none', stroke: '#a9741f', strokeWidth: 2 }),
  ]),
);
