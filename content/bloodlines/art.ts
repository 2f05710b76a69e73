/*
 * Draws the pictures around ancestors: portraits, cards, skill icons, materials, seals and
 * backgrounds. Portraits are not drawn here but assembled from the parts of the animated figures,
 * so a change to a rig also changes its icons and card. `small` fits such a figure into a square,
 * and `card` adds a background in the light of its element. `bloodArt` runs the helpers over
 * `kinds` and the other lists.
 */
import { box, brushed, circle, fade, glow, group, oval, type Picture, path, picture } from '../art/draw';
import { type Drawing, form, glint, INK, pen } from '../art/forms';
import { figureFor } from '../rigs';
import { lighter, shade, shine } from '../rigs/ink';
import { kinds } from './kinds';

const SIZE = 88;
const [WIDE, HIGH] = [176, 168];

/** Light and depth of the blood of each element. */
const LIGHTS = ['#f4e2a4', '#bfe0a8', '#a8d6ee', '#f8c09a', '#e6cc9c'];
/**
 * Same order as `LIGHTS`, because `skill` takes both ends of its gradient from one position.
 */
const DEEP = ['#9a6a1e', '#2f6f4c', '#2f5f92', '#a83a2c', '#7a5430'];

/**
 * Takes the bare drawings of the visible parts and leaves out the ground shadow. Filtering keeps
 * their order, so parts still cover each other as in the figure.
 */
const drawing = (figure: string): string[] =>
  figureFor(figure)
    .parts.filter(({ name, hidden }) => !hidden && name !== 'shade')
    .map(({ svg }) => svg);

/**
 * Decides scale and offset in `small`. There the figure is first shifted, by (18, 116) for birds,
 * then scaled, then moved to the middle of the square. For a size of 88 the scale is about 0.37
 * for birds and 0.41 for the rest.
 */
const isBird = (type: number): boolean => type === 2 || type === 4;

/** The ancestor in a square of some size. Birds are wider, and hover. */
const small = (id: number, type: number, size: number): string =>
  group(
    `translate(${size / 2} ${size / 2}) scale(${size / (isBird(type) ? 238 : 216)}) translate(${isBird(type) ? 18 : 2} ${isBird(type) ? 116 : 96})`,
    ...drawing(`sp_bloodvessel_${id}`),
  );

/** The card in the hand-book shows the ancestor with its own light. */
function card(id: number, type: number): Picture {
  // Types start at 1 and the colour list at 0, hence `type - 1`.
  const air = fade(lighter(LIGHTS[type - 1], 0.5), LIGHTS[type - 1]);
  const light = glow('#ffffff', LIGHTS[type - 1]);
  // The ancestor's square of 150 is centred by halving what remains: 13 at the left and 9 at the
  // top.
  return picture(`xm_bsx_${id}`, WIDE, HIGH, [
    air.def,
    light.def,
    box(0, 0, WIDE, HIGH, 12, { fill: air.paint }),
    circle(WIDE / 2, HIGH / 2, 80, { fill: light.paint }),
    group(`translate(${(WIDE - 150) / 2} ${(HIGH - 150) / 2})`, small(id, type, 150)),
  ]);
}

/**
 * Unlike `type` in `card`, `element` is a position from 0: the gift icon's 3 selects the fourth
 * colour pair.
 */
const skill = (name: string, word: string, element: number): Picture => {
  const air = fade(LIGHTS[element], DEEP[element]);
  // The word is painted twice, and the dark copy, 2 further right and down, must come first to act
  // as its shadow.
  return picture(name, SIZE, SIZE, [
    air.def,
    box(2, 2, SIZE - 4, SIZE - 4, 14, { fill: air.paint, stroke: '#2a2f3a', strokeWidth: 3 }),
    path('M44 6 C62 30 76 42 76 58 A32 28 0 0 1 12 58 C12 42 26 30 44 6 Z', { fill: '#ffffff', opacity: 0.16 }),
    brushed(word, 46, 64, 50, { fill: '#2a2f3a', opacity: 0.5 }),
    brushed(word, 44, 62, 50, { fill: '#fffaf0' }),
  ]);
};

/**
 * Used at full size for the drop and at half size inside the amber, where the shift of 22 keeps it
 * centred: 44 × 0.5 + 22 = 44.
 */
const DROP = 'M44 8 C58 30 74 44 74 58 A30 24 0 0 1 14 58 C14 44 30 30 44 8 Z';
/**
 * Keys become part of the picture names, and later shapes cover earlier ones. The jade ring's arcs
 * end at 43.900 and 44.100 instead of 44, because SVG omits an arc whose ends coincide. Its inner
 * circle runs the other way round, which makes it a hole.
 */
const things: Record<string, Drawing> = {
  drop: [
    form(DROP, '#d9523f', 'M50 6 C66 34 80 44 78 60 A34 30 0 0 1 44 84 C66 74 66 44 50 6 Z'),
    glint('M26 58 Q26 68 36 74'),
  ],
  crystal: [
    form('M26 30 L36 16 L48 30 V72 H26 Z', '#c0455a', 'M38 16 L50 30 V74 H38 Z'),
    form('M44 22 L56 8 L68 22 V74 H44 Z', '#e2607a', 'M57 6 L70 22 V76 H57 Z'),
    form('M12 46 L22 34 L32 46 V76 H12 Z', '#e88a9a', 'M23 34 L34 46 V78 H23 Z'),
    pen('M8 77 H78', INK, 4),
    glint('M50 28 V52', 4),
  ],
  amber: [
    form(
      'M20 22 Q44 4 68 22 Q84 48 62 74 Q44 84 26 74 Q4 48 20 22 Z',
      '#f0b43c',
      'M52 6 Q92 40 60 78 L44 84 Q72 50 52 6 Z',
    ),
    group('translate(22 20) scale(0.5)', form(DROP, '#c5322a')),
    glint('M20 40 Q22 28 32 22', 4.5),
  ],
  jade: [
    form('M44 8 A36 36 0 1 1 43.900 8 Z M44 30 A14 14 0 1 0 44.100 30 Z', '#8fd0ba'),
    path('M44 12 A32 32 0 0 1 76 44 L58 44 A14 14 0 0 0 44 30 Z', { fill: '#d9523f', opacity: 0.75 }),
    shine('M14 40 A31 31 0 0 1 38 14 V20 A26 26 0 0 0 20 42 Z', 0.5),
    shade('M44 80 A36 36 0 0 0 80 44 L72 44 A28 28 0 0 1 44 72 Z', 0.16),
  ],
};

/** The quality of an attribute as a word. The middle ones are the same as for souls. */
const seal = (star: number, word: string, color: string): Picture =>
  picture(`xmzjm_icon_xing0${star}`, 32, 32, [
    circle(16, 16, 14, { fill: color, stroke: '#fffaf0', strokeWidth: 2 }),
    brushed(word, 16, 23, 19, { fill: '#fffaf0' }),
  ]);

/** The place where ancestors appear: a moon above red hills, and an altar at the given height. */
function hall(name: string, high: number, altar: number, rx: number): Picture {
  const wide = 688;
  // The moon hangs 184 above the altar, so both move together: an altar at 380 puts its centre at
  // 196, one at 590 at 406. The ring of radius 176 then ends 8 above the altar line.
  const [middle, moonAt] = [wide / 2, altar - 184];
  const sky = fade('#f6d9c4', '#f9ead6', '#eec0a6');
  const moon = glow('#fffaf0', '#fdeccb', 0.9);
  // 24 marks at 15 degrees close the circle. Each is drawn at the top, with its middle at 342 + 2
  // = 344, and then turned around the moon's centre. Every third is longer, beginning with the
  // first.
  const runes = Array.from({ length: 24 }, (_, i) =>
    box(342, moonAt - 166, 4, i % 3 ? 8 : 18, 2, {
      fill: '#b8392c',
      opacity: 0.4,
      transform: `rotate(${i * 15} ${middle} ${moonAt})`,
    }),
  );
  // `line` is just the ridge and must run from x = 0 to x = 688; the rest closes the shape along
  // the bottom. The curves repeat the rounding of the background, so that no hill sticks out at
  // the lower corners. With `rx` 0 they shrink to plain corners.
  const hill = (line: string, fill: string, opacity: number): string =>
    path(`${line} V${high - rx} Q${wide} ${high} ${wide - rx} ${high} H${rx} Q0 ${high} 0 ${high - rx} Z`, {
      fill,
      opacity,
    });
  // Converts a height relative to the altar into one in the picture; negative values lie above it.
  // With the altar at 380, `at(-50)` is 330.
  const at = (y: number): number => altar + y;
  // Listed from back to front: sky, moon, marks, the far hills, the nearer ones and finally the
  // altar over its shadow.
  return picture(name, wide, high, [
    sky.def,
    moon.def,
    box(0, 0, wide, high, rx, { fill: sky.paint }),
    circle(middle, moonAt, 150, { fill: moon.paint }),
    circle(middle, moonAt, 176, { fill: 'none', stroke: '#b8392c', strokeWidth: 2, opacity: 0.3 }),
    ...runes,
    hill(
      `M0 ${at(-50)} Q90 ${at(-130)} 170 ${at(-80)} Q250 ${at(-30)} 344 ${at(-50)} Q440 ${at(-30)} 520 ${at(-84)} Q600 ${at(-134)} 688 ${at(-54)}`,
      '#d98a72',
      0.55,
    ),
    hill(
      `M0 ${at(-8)} Q120 ${at(-60)} 230 ${at(-18)} Q344 ${at(12)} 460 ${at(-20)} Q580 ${at(-58)} 688 ${at(-12)}`,
      '#b4584a',
      0.6,
    ),
    oval(middle, at(12), 200, 34, { fill: '#7a3a34', opacity: 0.5 }),
    oval(middle, at(0), 196, 32, { fill: '#e9c7a4' }),
    oval(middle, at(-2), 168, 25, { fill: '#f6e2c6' }),
    oval(middle, at(-2), 150, 21, { fill: 'none', stroke: '#b8392c', strokeWidth: 2, opacity: 0.5 }),
  ]);
}

/** The background of a shared ancestor in the chat. */
function banner(): Picture {
  // The hill's lower corners use the same radius of 14 as the box, so the two outlines agree.
  const sky = fade('#f3c9b0', '#d98a72');
  return picture('chat_banner_xuemai', 460, 160, [
    sky.def,
    box(0, 0, 460, 160, 14, { fill: sky.paint }),
    path('M0 120 Q110 78 220 112 Q330 146 460 100 V146 Q460 160 446 160 H14 Q0 160 0 146 Z', {
      fill: '#8f4038',
      opacity: 0.6,
    }),
  ]);
}

/** Pictures of ancestors, their skills and their materials. */
export const bloodArt: Picture[] = [
  ...kinds.flatMap(({ id, type }) => [
    picture(`blood_${id}`, SIZE, SIZE, small(id, type, SIZE)),
    picture(`head_${id}`, SIZE, SIZE, small(id, type, SIZE)),
    card(id, type),
  ]),
  ...Object.entries(things).map(([name, shapes]) => picture(`item_blood_${name}`, SIZE, SIZE, shapes)),
  ...[...'噬羽息燎踏'].map((word, i) => skill(`blood_blow_${i + 1}`, word, i)),
  skill('blood_gift_1', '血', 3),
  ...[...'顾生鳞战镇'].map((word, i) => skill(`blood_legacy_${i + 1}`, word, i)),
  ...['#d9583c', '#4c8fc4', '#5b9a4a', '#b98a2e', '#8a66b0'].map((color, i) =>
    picture(`blood_tag_${i + 1}`, 60, 30, [box(1, 1, 58, 28, 9, { fill: color })]),
  ),
  picture('xmzjm_icon_xing00', 32, 32, [
    circle(16, 16, 12, { fill: '#00000014', stroke: '#a89c84', strokeWidth: 2, strokeDasharray: '4 4' }),
  ]),
  seal(1, '浊', '#8d8a80'),
  seal(2, '尘', '#5b9a4a'),
  hall('blood_hall', 440, 380, 16),
  // For areas that grow with the screen.
  hall('blood_hall_high', 1000, 590, 0),
  banner(),
  // The badge of a tier.
  picture('blood_tier', 76, 84, [
    form(
      'M38 3 L72 16 V46 Q70 68 38 81 Q6 68 4 46 V16 Z',
      '#b8392c',
      'M44 0 L76 14 V48 Q74 72 38 84 L34 80 Q64 58 44 0 Z',
    ),
    path('M38 11 L64 21 V46 Q62 62 38 72 Q14 62 12 46 V21 Z', { fill: 'none', stroke: '#f2cf7a', strokeWidth: 2.5 }),
  ]),
];
