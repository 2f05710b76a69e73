/*
 * Draws the bag items as vector pictures and the quality plates they lie on. Small helpers return
 * strings of markup, and the `drawings` record keeps a list of such strings for each kind of item.
 * From that record come the list of kinds, the full-size pictures, the half-size money pictures
 * and the joined markup that `itemDrawing` hands to other pictures. The record is filled while the
 * module loads, so the constant helpers and colours it uses must stand above it. Within a list,
 * later pieces are painted over earlier ones.
 */
import { qualityTones } from '../theme/palette';
import { box, circle, fade, glow, group, oval, type Picture, path, picture, stroke } from './draw';

/** The plate that an item lies on: paper tinted by quality, with a rim that is richer the better it is. */
function plate(quality: number): Picture {
  // Quality counts from 1 and the tones from 0, so quality 1 reads the first entry. A quality of
  // 0, or one beyond the last entry, finds undefined, and taking it apart throws. The caller at
  // the end derives its numbers from the same list and so stays in range.
  const [light, middle, dark] = qualityTones[quality - 1];
  // `fade` and `glow` both give two parts that belong together: `def`, which goes into the
  // picture's list, and `paint`, which a shape uses as its fill.
  const ground = fade(light, middle);
  // Inside this function the name hides the `shine` helper defined further down, so a highlight
  // stroke cannot be drawn under that name here.
  const shine = glow('#ffffff', '#ffffff');
  // Drawn once, for the top left: up from (8, 22), round the bend and right to (22, 8). The other
  // three corners are turned copies, so a change to this path changes all four.
  const corner = path('M8 22 V14 Q8 8 14 8 H22', {
    fill: 'none',
    stroke: light,
    strokeWidth: 3,
    strokeLinecap: 'round',
  });
  // Painted from back to front. The faint black box sits 2 lower than the plate, so just a thin
  // strip of it shows as a shadow. The corners turn about (48, 47.5), the middle of the plate box:
  // 2 + 92 / 2 and 2 + 91 / 2. Another centre would push them off the rim. Qualities 1 and 2 stay
  // plain, 3 to 5 get corners, and from 6 a white inner line is added. An empty string stands for
  // a part left out, so the list holds strings throughout.
  return picture(`quality_${quality}`, 96, 96, [
    ground.def,
    shine.def,
    box(2, 4, 92, 91, 18, { fill: '#000', opacity: 0.14 }),
    box(2, 2, 92, 91, 18, { fill: ground.paint, stroke: dark, strokeWidth: 3 }),
    circle(48, 40, 36, { fill: shine.paint, opacity: 0.75 }),
    quality >= 3 ? [0, 90, 180, 270].map((a) => group(`rotate(${a} 48 47.5)`, corner)).join('') : '',
    quality >= 6 ? box(6, 6, 84, 83, 14, { fill: 'none', stroke: '#fff', strokeWidth: 1.5, opacity: 0.6 }) : '',
  ]);
}

/**
 * Used for outlines and for small dark details, such as the fish's eye and the facet lines of a
 * gem.
 */
const INK = '#3a332a';
/**
 * The common outline, meant to be spread into a shape's options. Anything that differs must come
 * after the spread: `{ ...line, strokeWidth: 2 }` gives 2, but with the two swapped the 3 would
 * win.
 */
const line = { stroke: INK, strokeWidth: 3, strokeLinejoin: 'round', strokeLinecap: 'round' } as const;
/**
 * A filled body with the common outline. Its points may lie outside 0 to 88 if a group turns them
 * back in: the sword's tip at (44, -6), turned 45 degrees about (44, 44), lands near (79, 9).
 */
const shape = (d: string, fill: string) => path(d, { fill, ...line });
/**
 * A half-clear white line that suggests light on a surface. It must follow the body it lies on, or
 * that body would cover it. Large round things pass a width of 4, the narrow sword blade 2.
 */
const shine = (d: string, width = 3) => stroke(d, '#fff', width, { opacity: 0.65 });

/**
 * These colours are shared between drawings, so changing one recolours several items. This one is
 * in the sword's blade, the bow's arrowhead and the helmet.
 */
const STEEL = '#cfdbe0';
const WOOD = '#a5713f';
/**
 * Also passed to `chest` as the band colour of the gold and jade chests, so those change with it.
 */
const GOLD = '#ecb94e';
const JADE = '#5fae98';
/**
 * Not limited to cloth: the same red fills a berry on the herb and the seals on the scroll and the
 * envelope.
 */
const CLOTH = '#c9604c';

/**
 * Returns loose pieces, not a picture, so that the diamond can be used at full size and again at
 * half size. The light tone covers part of the crown and the whole lower triangle; the dark tone
 * then goes over the right-hand facet, so swapping these two would weaken the shadow. The thin
 * lines follow the same corner points as the facets, so moving a point means changing it in each
 * path.
 */
const gem = (main: string, light: string, dark: string): string[] => [
  shape('M24 20 H64 L78 38 L44 76 L10 38 Z', main),
  path('M24 20 L32 38 L44 20 L56 38 L64 20 Z M10 38 H78 L44 76 Z', { fill: light, opacity: 0.45 }),
  path('M56 38 L78 38 L44 76 Z', { fill: dark, opacity: 0.35 }),
  stroke('M10 38 H78 M32 38 L44 76 L56 38 M32 38 L24 20 M56 38 L64 20 M32 38 L44 20 L56 38', INK, 1.6, {
    opacity: 0.5,
  }),
  shine('M22 30 L27 24'),
];

/**
 * The lid and the box meet at y = 42. The two bands run over both from y = 21 to 76 and, being 8
 * wide, hide the seam between x = 20 and 28 and between 60 and 68. That is why the ink line along
 * the seam is drawn again after them. The lock comes next, so that it lies over the seam.
 */
const chest = (wood: string, band: string): string[] => [
  shape('M12 42 Q12 18 44 18 Q76 18 76 42 Z', wood),
  shape('M10 42 H78 V72 Q78 76 74 76 H14 Q10 76 10 72 Z', wood),
  path('M24 21 V76 M64 21 V76', { stroke: band, strokeWidth: 8 }),
  stroke('M10 42 H78', INK, 3),
  shape('M36 36 H52 V52 Q44 60 36 52 Z', band),
  circle(44, 46, 3, { fill: INK }),
  shine('M20 32 Q28 24 40 23'),
];

/**
 * `mark` is the fill colour of the label, not a text; the `book` helper in `goods.ts` takes a
 * title in that place. The strip of pages is laid over the lower edge of the cover, so it has to
 * come after it. Pages and label use the thinner outline of 2.
 */
const book = (cover: string, mark: string): string[] => [
  shape('M18 16 H66 Q72 16 72 22 V74 H24 Q16 74 16 66 V20 Q16 16 18 16 Z', cover),
  path('M24 66 H70 V73 H24 Q20 73 20 69.5 Q20 66 24 66 Z', { fill: '#fff6e0', ...line, strokeWidth: 2 }),
  path('M30 26 H58 V46 H30 Z', { fill: mark, ...line, strokeWidth: 2 }),
  shine('M23 24 V58'),
];

/** What can lie in the bag, 88 by 88, by the last word of its name. */
const drawings: Record<string, string[]> = {
  sword: [
    group(
      'rotate(45 44 44)',
      shape('M38 2 L44 -6 L50 2 V56 H38 Z', STEEL),
      shine('M41.5 4 V50', 2),
      shape('M26 56 H62 V64 H26 Z', GOLD),
      shape('M40 64 H48 V82 H40 Z', WOOD),
      circle(44, 86, 5, { fill: JADE, ...line }),
    ),
  ],
  bow: [
    stroke('M26 12 C74 18 74 70 26 76', INK, 11),
    stroke('M26 12 C74 18 74 70 26 76', WOOD, 6),
    stroke('M26 12 V76', '#efe6d2', 2.5),
    stroke('M14 44 H66', INK, 4),
    shape('M62 36 L78 44 L62 52 Z', STEEL),
  ],
  staff: [
    group(
      'rotate(40 44 44)',
      shape('M40 18 H48 V84 H40 Z', WOOD),
      shape('M44 -4 L58 8 L44 22 L30 8 Z', JADE),
      shine('M38 7 L44 1'),
    ),
  ],
  fan: [
    shape('M44 74 L10 32 Q44 2 78 32 Z', '#fff6e0'),
    ...[20, 32, 44, 56, 68].map((x) => stroke(`M44 74 L${x} ${x === 44 ? 18 : x < 30 || x > 58 ? 26 : 20}`, WOOD, 2)),
    path('M26 34 Q44 22 62 34', { fill: 'none', stroke: CLOTH, strokeWidth: 5 }),
    circle(44, 74, 5, { fill: GOLD, ...line }),
  ],
  helmet: [
    shape('M14 54 Q14 16 44 16 Q74 16 74 54 L66 62 H22 Z', STEEL),
    shape('M12 54 H76 V64 H12 Z', GOLD),
    shape('M40 6 H48 V30 H40 Z', CLOTH),
    shine('M24 44 Q26 28 38 24'),
  ],
  armour: [
    shape('M20 18 L34 12 Q44 22 54 12 L68 18 L78 34 L66 42 V74 H22 V42 L10 34 Z', JADE),
    path('M30 34 H58 M28 48 H60 M28 62 H60', { stroke: INK, strokeWidth: 2.5, opacity: 0.6 }),
    circle(44, 40, 7, { fill: GOLD, ...line }),
    shine('M24 24 L32 20'),
  ],
  robe: [
    shape('M30 12 H58 L80 32 L70 44 L62 38 L68 76 H20 L26 38 L18 44 L8 32 Z', '#7f9fc4'),
    path('M36 12 L44 30 L52 12', { fill: '#fff6e0', ...line }),
    path('M25 46 H63 V54 H24 Z', { fill: GOLD, ...line, strokeWidth: 2 }),
  ],
  boots: [
    shape('M22 12 H42 V46 Q62 50 66 62 V72 H22 Z', WOOD),
    path('M20 66 H68 V76 H20 Z', { fill: '#6c4826', ...line }),
    path('M22 20 H42', { stroke: GOLD, strokeWidth: 6 }),
    shine('M28 28 V50'),
  ],
  gloves: [
    shape(
      'M24 40 V20 Q24 14 29 14 Q34 14 34 20 V12 Q39 6 44 12 V14 Q49 8 54 16 V22 Q60 18 62 26 V54 L54 74 H32 Z',
      '#b98555',
    ),
    path('M30 62 H57', { stroke: GOLD, strokeWidth: 6 }),
  ],
  ring: [
    circle(44, 54, 22, { fill: 'none', stroke: INK, strokeWidth: 13 }),
    circle(44, 54, 22, { fill: 'none', stroke: GOLD, strokeWidth: 7.5 }),
    shape('M34 14 H54 L60 24 L44 38 L28 24 Z', '#7cc9e6'),
    shine('M34 24 L39 18'),
  ],
  necklace: [
    stroke('M18 14 Q16 56 44 58 Q72 56 70 14', INK, 9),
    stroke('M18 14 Q16 56 44 58 Q72 56 70 14', GOLD, 4.5),
    shape('M44 48 L56 62 L44 80 L32 62 Z', JADE),
    shine('M38 61 L43 55'),
  ],
  belt: [
    shape('M6 34 H82 V56 H6 Z', '#8f5a3a'),
    shape('M30 28 H58 V62 H30 Z', GOLD),
    shape('M38 36 H50 V54 H38 Z', JADE),
    path('M12 45 H24 M64 45 H76', { stroke: '#e7c48a', strokeWidth: 3, strokeDasharray: '5 4' }),
  ],
  cape: [
    shape('M30 12 H58 L74 76 Q66 70 58 76 Q50 70 44 76 Q38 70 30 76 Q22 70 14 76 Z', CLOTH),
    path('M28 14 H60', { stroke: GOLD, strokeWidth: 8 }),
    shine('M30 28 L24 58'),
  ],
  pill: [
    shape('M32 12 H56 V26 Q74 34 74 54 Q74 78 44 78 Q14 78 14 54 Q14 34 32 26 Z', '#8cc5b4'),
    path('M20 56 Q44 66 68 56 Q68 74 44 74 Q20 74 20 56', { fill: '#e98a5b', opacity: 0.9 }),
    shape('M30 6 H58 V16 H30 Z', WOOD),
    shine('M23 50 Q24 38 34 33', 4),
  ],
  elixir: [
    circle(44, 48, 26, { fill: '#e9b64c', ...line }),
    path('M28 60 Q44 74 62 56', { fill: 'none', stroke: '#a9741f', strokeWidth: 5, opacity: 0.6 }),
    circle(35, 38, 7, { fill: '#fff', opacity: 0.75 }),
    stroke('M44 12 q-8 -8 0 -14 M60 16 q6 -8 0 -12', '#d9cbb0', 3),
  ],
  scroll: [
    shape('M20 20 H68 V70 H20 Z', '#fbf0d8'),
    shape('M14 12 H74 V24 H14 Z', WOOD),
    shape('M14 66 H74 V78 H14 Z', WOOD),
    path('M28 34 H60 M28 44 H60 M28 54 H50', { stroke: '#b59d70', strokeWidth: 3.5, strokeLinecap: 'round' }),
    circle(57, 57, 5, { fill: CLOTH }),
  ],
  book: book('#4f86a5', '#f6eedc'),
  manual: book('#b1503f', '#f6da92'),
  key: [
    circle(28, 30, 17, { fill: GOLD, ...line }),
    circle(28, 30, 7, { fill: '#fffaf0', ...line }),
    group('rotate(45 40 42)', shape('M40 36 H86 V48 H78 V56 H70 V48 H64 V54 H57 V48 H40 Z', GOLD)),
    shine('M18 26 Q21 20 27 19'),
  ],
  gem_red: gem('#d7503f', '#ffb0a0', '#7e2014'),
  gem_blue: gem('#4c8fc9', '#b8e0ff', '#1d4f82'),
  gem_green: gem('#4fa566', '#bff0c5', '#1f6134'),
  gem_purple: gem('#9362bd', '#e0c3fa', '#532a7a'),
  gem_yellow: gem('#e6b13d', '#fff0b0', '#9a6a0d'),
  gem_white: gem('#dfe6ea', '#ffffff', '#8c9aa2'),
  diamond: gem('#6fc6e3', '#dff8ff', '#2a7f9e'),
  ore: [
    shape('M10 62 L20 34 L42 20 L66 30 L78 56 L68 74 H20 Z', '#8a8f96'),
    path('M42 20 L38 44 L20 34 M38 44 L52 56 L66 30 M52 56 L68 74 M38 44 L28 74', {
      stroke: INK,
      strokeWidth: 2,
      opacity: 0.5,
      fill: 'none',
    }),
    shape('M44 40 L56 34 L60 46 L50 54 Z', GOLD),
    shape('M22 50 L32 48 L33 60 L24 62 Z', GOLD),
  ],
  herb: [
    stroke('M44 80 V36', '#4d7f3d', 5),
    shape('M44 56 Q18 56 14 32 Q40 30 44 56', '#79b55f'),
    shape('M44 46 Q72 46 76 22 Q48 20 44 46', '#8cc76d'),
    circle(44, 22, 8, { fill: CLOTH, ...line }),
    circle(34, 28, 6, { fill: '#e58672', ...line }),
    circle(54, 16, 6, { fill: '#e58672', ...line }),
  ],
  fish: [
    shape('M10 44 Q28 18 56 34 L76 20 V66 L56 54 Q28 70 10 44 Z', '#7fb3cf'),
    circle(26, 40, 4, { fill: INK }),
    path('M40 34 Q46 44 40 54', { fill: 'none', ...line, strokeWidth: 2.5 }),
    shine('M28 32 Q36 28 44 32'),
  ],
  egg: [
    oval(44, 48, 26, 32, { fill: '#fff1d6', ...line }),
    path('M20 54 L30 46 L38 56 L46 46 L54 56 L62 46 L69 54', { fill: 'none', stroke: JADE, strokeWidth: 6 }),
    circle(36, 30, 4, { fill: GOLD }),
    circle(54, 34, 3, { fill: GOLD }),
    shine('M28 36 Q32 24 40 22', 4),
  ],
  feather: [
    shape('M18 76 Q16 30 66 10 Q72 50 34 62 Z', '#f2f7f5'),
    stroke('M16 80 Q34 46 62 16', INK, 2.5),
    path('M40 26 L44 36 M52 20 L54 32 M30 40 L36 50', { ...line, strokeWidth: 2, opacity: 0.5 }),
  ],
  coin: [
    circle(44, 45, 31, { fill: '#a9741f' }),
    circle(44, 42, 31, { fill: GOLD, ...line }),
    circle(44, 42, 23, { fill: 'none', stroke: '#a9741f', strokeWidth: 2.5 }),
    box(36, 34, 16, 16, 2, { fill: '#fff3cc', ...line }),
    shine('M22 34 Q26 22 38 18', 4),
  ],
  ingot: [
    shape('M8 38 Q20 30 26 44 Q44 58 62 44 Q68 30 80 38 L68 66 Q44 76 20 66 Z', GOLD),
    oval(44, 40, 19, 12, { fill: '#ffdf8e', ...line }),
    shine('M34 36 Q40 31 50 32', 3.5),
  ],
  exp: [
    path('M44 6 L54 32 L82 34 L60 51 L68 78 L44 62 L20 78 L28 51 L6 34 L34 32 Z', { fill: '#7fc7b2', ...line }),
    path('M44 22 L50 38 L64 40 L52 49', { fill: 'none', stroke: '#fff', strokeWidth: 4, opacity: 0.8 }),
  ],
  ticket: [
    shape('M8 26 H80 V38 Q72 44 80 50 V62 H8 V50 Q16 44 8 38 Z', '#e9a95a'),
    path('M28 28 V60', { stroke: INK, strokeWidth: 2.5, strokeDasharray: '4 5' }),
    path('M54 34 L57 41 L65 41.5 L59 46.5 L61 54 L54 49.5 L47 54 L49 46.5 L43 41.5 L51 41 Z', { fill: '#fff6dc' }),
  ],
  token: [
    circle(44, 48, 28, { fill: JADE, ...line }),
    circle(44, 48, 19, { fill: '#8ed0bc', ...line, strokeWidth: 2 }),
    path('M44 36 V60 M34 44 H54', { ...line, strokeWidth: 5, stroke: '#fff6dc' }),
    stroke('M44 20 V8', CLOTH, 6),
  ],
  flag: [
    shape('M18 8 H26 V82 H18 Z', WOOD),
    shape('M26 12 H76 L62 30 L76 48 H26 Z', CLOTH),
    circle(44, 30, 8, { fill: GOLD, ...line, strokeWidth: 2 }),
  ],
  drum: [
    shape('M12 30 V60 Q12 76 44 76 Q76 76 76 60 V30 Z', CLOTH),
    oval(44, 30, 32, 14, { fill: '#fff3d8', ...line }),
    ...[20, 36, 52, 68].map((x) => circle(x, 52 + (x > 30 && x < 60 ? 4 : 0), 4, { fill: GOLD })),
  ],
  lantern: [
    stroke('M44 4 V16', INK, 3),
    shape('M30 14 H58 V22 H30 Z', GOLD),
    shape('M24 22 H64 Q80 42 64 62 H24 Q8 42 24 22 Z', '#df5c45'),
    path('M34 22 Q28 42 34 62 M54 22 Q60 42 54 62', { fill: 'none', stroke: '#8c3427', strokeWidth: 2 }),
    shape('M30 62 H58 V69 H30 Z', GOLD),
    stroke('M36 70 V82 M44 70 V84 M52 70 V82', GOLD, 3),
  ],
  peach: [
    shape('M44 20 Q72 8 76 38 Q74 68 44 78 Q14 68 12 38 Q16 8 44 20 Z', '#f5a38f'),
    path('M44 20 Q34 44 46 68', { fill: 'none', stroke: '#d9705c', strokeWidth: 3 }),
    shape('M44 20 Q52 2 74 8 Q66 24 44 20', '#7db566'),
    shine('M22 38 Q23 26 32 23', 4),
  ],
  cake: [
    oval(44, 54, 32, 20, { fill: '#b9782f', ...line }),
    oval(44, 44, 32, 20, { fill: '#e6ae5c', ...line }),
    path('M44 32 Q54 38 44 44 Q34 50 44 56 M28 44 H60', { fill: 'none', stroke: '#a4671f', strokeWidth: 3.5 }),
  ],
  envelope: [
    shape('M8 22 H80 V70 H8 Z', '#fff6e0'),
    path('M8 22 L44 50 L80 22', { fill: 'none', ...line }),
    circle(44, 50, 9, { fill: CLOTH, ...line }),
  ],
  talisman: [
    shape('M24 6 H64 V82 L54 76 L44 82 L34 76 L24 82 Z', '#f4cf6c'),
    stroke('M44 16 V30 M34 24 H54 M36 38 Q52 34 52 44 Q52 52 38 50 M44 54 V68 M36 62 L52 62', '#b23c2a', 4),
  ],
  gift: [
    shape('M12 34 H76 V76 H12 Z', '#d9604b'),
    shape('M8 24 H80 V40 H8 Z', '#e97d68'),
    path('M44 24 V76', { stroke: GOLD, strokeWidth: 10 }),
    shape('M44 24 Q22 22 24 10 Q36 4 44 24 Q52 4 64 10 Q66 22 44 24', GOLD),
  ],
  food: [
    shape('M10 42 H78 Q76 74 44 76 Q12 74 10 42 Z', '#6f9fbf'),
    oval(44, 42, 34, 12, { fill: '#fff8e6', ...line }),
    stroke('M32 28 q-6 -8 0 -16 M46 26 q-6 -8 0 -16 M60 28 q-6 -8 0 -16', '#c9bda3', 3.5),
  ],
  shard: [
    shape('M38 8 L66 26 L58 70 L30 80 L18 42 Z', '#9d7bd0'),
    path('M38 8 L42 44 L66 26 M42 44 L58 70 M42 44 L18 42 M42 44 L30 80', {
      fill: 'none',
      stroke: INK,
      strokeWidth: 1.8,
      opacity: 0.5,
    }),
    shine('M30 32 L36 20'),
  ],
  speed: [
    circle(44, 48, 28, { fill: '#fff6e0', ...line }),
    shape('M36 8 H52 V18 H36 Z', GOLD),
    stroke('M44 48 L56 34', '#c5523f', 5),
    circle(44, 48, 4, { fill: INK }),
    stroke('M2 36 H12 M0 48 H10 M2 60 H12', JADE, 4),
  ],
  chest_wood: chest('#b07a45', '#8a8f96'),
  chest_silver: chest('#7fa3b8', '#e3ebee'),
  chest_gold: chest('#d95f4a', GOLD),
  chest_jade: chest('#4f9d88', GOLD),
};

/**
 * Keys come in the order they are written above, which also sets the order of the item pictures.
 * Adding a drawing there is enough to add its kind and its picture. `itemDrawing` accepts just
 * these names: for another one there is no list to join, and it throws.
 */
export const itemKinds = Object.keys(drawings);

/**
 * The key becomes part of the picture's name, so `gem_red` gives `item_gem_red`, and renaming a
 * key renames the picture. The plates are as many as the tones, from `quality_1` upwards. The
 * money pictures scale the same pieces by 0.5, which fits 88 into 44 and also thins the outline
 * from 3 to 1.5. Their eight names must be keys of `drawings`, because spreading a missing list
 * throws while the module loads.
 */
export const items: Picture[] = [
  ...qualityTones.map((_, i) => plate(i + 1)),
  ...itemKinds.map((kind) => picture(`item_${kind}`, 88, 88, drawings[kind])),
  // The same things, small, for prices and purses.
  ...['coin', 'diamond', 'key', 'exp', 'ticket', 'ingot', 'token', 'speed'].map((kind) =>
    picture(`money_${kind}`, 44, 44, group('scale(0.5)', ...drawings[kind])),
  ),
];

/** The drawing of an item, for pictures that are made of it. */
export const itemDrawing = (kind: string): string => drawings[kind].join('');
