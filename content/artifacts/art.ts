/*
 * Draws the icons of artifacts, elements, skills, seeds and a hammer, and large pictures of
 * artifacts. A shape function receives the colours of a quality and returns SVG pieces, which
 * `drawingOf` joins; the icon uses them as they are, and `large` scales them and adds light
 * behind. The small icons form one list, while the large pictures are grouped by quality and leave
 * out kinds with `stars`.
 */
import { box, brushed, circle, fade, glow, group, type Picture, path, picture, stroke } from '../art/draw';
import { cog, cord, type Drawing, filled, form, glint, PAPER, pen, WOOD } from '../art/forms';
import { poster } from '../offers/art';
import { lighter, shade, shine } from '../rigs/ink';
import { kinds, QUALITIES } from './kinds';
import { ELEMENTS, groups } from './skills';

/**
 * Shapes are drawn on a field of `SMALL` units, so changing this number alone would not resize
 * them.
 */
const [SMALL, LARGE] = [88, 240];

/** The colours of an artifact: body, rim and light. Better ones have more decoration. */
interface Stuff {
  body: string;
  rim: string;
  light: string;
}

/**
 * The keys are qualities. Each quality that occurs in `kinds` needs an entry, because the shape
 * functions unpack the colours at once and would fail on undefined.
 */
const stuffs: Record<number, Stuff> = {
  3: { body: '#9db7a4', rim: '#b98d58', light: '#dff0d0' },
  4: { body: '#a98bd0', rim: '#c3a15e', light: '#eadcff' },
  5: { body: '#e2bf4e', rim: '#a8772a', light: '#fff3b8' },
  6: { body: '#e98b43', rim: '#f3d27a', light: '#ffe9b0' },
  7: { body: '#d4503f', rim: '#ffd977', light: '#fff0c0' },
};

const flame = (color: string): string =>
  filled('M44 30 C50 40 56 44 54 53 C53 60 48 63 44 63 C40 63 35 60 34 53 C33 45 42 42 44 30 Z', color) +
  path('M44 46 C47 51 49 53 48 57 C47 60 41 60 40 57 C39 53 43 52 44 46 Z', { fill: '#fffbe6' });

/** The shapes, on a field of 88 by 88. */
const shapes: Record<string, (stuff: Stuff) => Drawing> = {
  // The sword is drawn upright and reaches beyond the field, from -6 to over 90. Turning it by 40
  // degrees around the centre brings the tip from 44 -6 to about 76 6, back inside.
  sword: ({ body, rim, light }) => [
    group(
      'rotate(40 44 44)',
      form('M44 -6 L52 8 V56 H36 V8 Z', lighter(body, 0.25), 'M44 -6 L52 8 V56 H44 Z', 'M40 8 H43 V54 H40 Z'),
      pen('M44 4 V52', light, 3),
      form('M26 54 Q44 62 62 54 L60 64 Q44 70 28 64 Z', rim, 'M44 56 H64 V70 H44 Z'),
      cord('M44 68 V82', WOOD, 7),
      circle(44, 88, 5.5, { fill: light, stroke: '#2a2f3a', strokeWidth: 3 }),
      circle(44, 60, 4, { fill: light }),
    ),
  ],
  // The group is opened and closed by separate strings, so all pieces must stay between them. The
  // blades reach about 47 units from the centre, more than half the field, and the scale of 0.94
  // reduces this to about 44.6. The discs come later and cover the inner ends of the blades.
  ring: ({ body, rim, light }) => [
    '<g transform="translate(44 44) scale(0.94) translate(-44 -44)">',
    ...[0, 60, 120, 180, 240, 300].map((turn) =>
      group(
        `rotate(${turn} 44 44)`,
        form('M34 22 C36 8 48 0 66 2 C58 8 56 16 58 24 Z', lighter(rim, 0.3), 'M50 0 H68 L58 24 H50 Z'),
      ),
    ),
    circle(44, 44, 25, { fill: body, stroke: '#2a2f3a', strokeWidth: 3 }),
    circle(44, 44, 14, { fill: light, stroke: '#2a2f3a', strokeWidth: 3 }),
    circle(44, 44, 6, { fill: rim }),
    glint('M26 36 C29 29 35 25 41 24', 4),
    '</g>',
  ],
  lantern: ({ body, rim, light }) => [
    cord('M44 2 V12', rim, 4),
    form('M30 12 H58 L64 22 H24 Z', rim, 'M44 12 H60 L66 24 H44 Z'),
    filled('M24 22 H64 C72 38 72 50 64 66 H24 C16 50 16 38 24 22 Z', body, shade('M54 20 H80 V68 H56 Z', 0.2)),
    circle(44, 46, 17, { fill: light, opacity: 0.75 }),
    flame('#ffb43c'),
    form('M24 66 H64 L58 76 H30 Z', rim, 'M44 66 H66 L60 78 H44 Z'),
    cord('M44 78 V86', '#c5523f', 4),
  ],
  // The height of the studs follows the curved bottom of the drum: 58 in the middle, and 58 - 26 /
  // 6, about 53.7, at x 18 and 70.
  drum: ({ body, rim, light }) => [
    filled('M8 30 V58 C8 72 80 72 80 58 V30 Z', body, shade('M56 26 H84 V76 H58 Z', 0.22)),
    ...[18, 31, 44, 57, 70].map((x) => circle(x, 52 + 6 - Math.abs(x - 44) / 6, 3, { fill: rim })),
    `<ellipse cx="44" cy="30" rx="36" ry="15" fill="${PAPER}" stroke="#2a2f3a" stroke-width="3"/>`,
    `<ellipse cx="44" cy="30" rx="19" ry="8" fill="none" stroke="${rim}" stroke-width="3"/>`,
    `<ellipse cx="44" cy="30" rx="8" ry="3.5" fill="${light}"/>`,
    pen('M28 20 C24 12 28 8 24 2 M60 20 C64 12 60 8 64 2', light, 4),
  ],
  umbrella: ({ body, rim, light }) => [
    cord('M44 14 V80', WOOD, 4),
    filled(
      'M6 46 C8 20 28 8 44 8 C60 8 80 20 82 46 C76 40 68 40 63 46 C58 40 50 40 44 46 C38 40 30 40 25 46 C20 40 12 40 6 46 Z',
      body,
      shade('M58 6 H86 V50 H66 Z', 0.18),
      shine('M14 34 C18 22 26 16 34 14 L26 38 Z', 0.4),
    ),
    pen('M44 8 C34 18 28 30 25 44 M44 8 C54 18 60 30 63 44 M44 8 V44', rim, 2.4),
    circle(44, 7, 4.5, { fill: light, stroke: '#2a2f3a', strokeWidth: 2.5 }),
    pen('M44 80 Q44 86 50 84', rim, 5),
  ],
  // Everything is centred on 44 40 instead of 44 44, which leaves room for the cord below. `cog`
  // draws around 0 0 and has to be moved there.
  mirror: ({ body, rim, light }) => [
    group('translate(44 40)', filled(cog(12, 37, 33), rim, shade('M0 -40 H42 V42 H0 Z', 0.15))),
    circle(44, 40, 28, { fill: body, stroke: '#2a2f3a', strokeWidth: 3 }),
    circle(44, 40, 21, { fill: '#dff1f7', stroke: '#2a2f3a', strokeWidth: 2.5 }),
    path('M30 50 L52 26 L58 32 L36 56 Z', { fill: '#fff', opacity: 0.7 }),
    ...[0, 90, 180, 270].map((turn) => group(`rotate(${turn} 44 40)`, circle(44, 15, 3, { fill: light }))),
    cord('M44 74 V86', '#c5523f', 4),
  ],
  pearl: ({ body, rim, light }) => [
    form('M14 60 C22 84 66 84 74 60 C62 70 26 70 14 60 Z', rim, 'M44 66 H78 V86 H44 Z'),
    circle(44, 38, 27, { fill: body, stroke: '#2a2f3a', strokeWidth: 3 }),
    path('M44 11 A27 27 0 0 1 44 65 C60 56 60 20 44 11 Z', { fill: '#1f2a33', opacity: 0.16 }),
    path('M28 44 C32 32 42 48 50 36 C56 28 60 36 58 42 C52 56 36 56 28 44 Z', { fill: light, opacity: 0.85 }),
    circle(35, 26, 6, { fill: '#fff', opacity: 0.85 }),
  ],
  cauldron: ({ body, rim, light }) => [
    cord('M24 66 L20 82 M64 66 L68 82 M44 70 V84', rim, 7),
    form('M14 26 H4 V40 H14 M74 26 H84 V40 H74', rim),
    filled('M12 34 H76 C78 60 64 72 44 72 C24 72 10 60 12 34 Z', body, shade('M54 30 H82 V76 H54 Z', 0.2)),
    form('M8 26 H80 V36 H8 Z', rim, 'M44 26 H82 V38 H44 Z'),
    pen('M26 50 H36 V58 H30 M62 50 H52 V58 H58', light, 3.4),
    pen('M32 20 C28 13 36 10 32 3 M46 20 C42 12 50 9 46 2 M60 20 C56 13 64 10 60 3', light, 4),
  ],
};

const drawingOf = (shape: string, quality: number): string => shapes[shape](stuffs[quality]).join('');

/** A large artifact with its light. The better ones also have rays. */
function large(name: string, shape: string, quality: number): Picture {
  const { light, rim } = stuffs[quality];
  const halo = glow(light, light);
  const half = LARGE / 2;
  // Decoration grows with quality: below 5 there is just the halo, 5 adds a ring, and from 6 on
  // there are also twelve rays, one every 30 degrees. The rays start 100 units from the centre,
  // outside the ring of radius 95.
  const rays = Array.from({ length: quality >= 6 ? 12 : 0 }, (_, i) =>
    group(
      `rotate(${i * 30} ${half} ${half})`,
      path(`M${half - 4} 20 L${half} 3 L${half + 4} 20 Z`, { fill: rim, opacity: 0.7 }),
    ),
  );
  // The transform moves the centre of the shape, 44 44, to the centre of the picture, 120 120. At
  // a scale of 1.7 the field of 88 becomes about 150 wide.
  return picture(name, LARGE, LARGE, [
    halo.def,
    circle(half, half, half - 4, { fill: halo.paint }),
    ...(quality >= 5 ? [circle(half, half, 95, { fill: 'none', stroke: rim, strokeWidth: 3, opacity: 0.55 })] : []),
    ...rays,
    group(`translate(${half} ${half}) scale(1.7) translate(-44 -44)`, drawingOf(shape, quality)),
  ]);
}

/**
 * Matched with `ELEMENTS` by position, so both must keep the same order and length.
 */
const ELEMENT_COLORS = ['#dba544', '#5fa05a', '#4c8fc4', '#d9583c', '#a87f4a'];

const element = (name: string, size: number, i: number, ...more: string[]): Picture => {
  const face = fade(lighter(ELEMENT_COLORS[i], 0.35), ELEMENT_COLORS[i]);
  const half = size / 2;
  // All measures follow from the size. For 44 the disc has a radius of 19.8 and a stroke of 2.75,
  // which together reach 21.2 and stay within the half width of 22.
  return picture(name, size, size, [
    face.def,
    ...more,
    circle(half, half, half * 0.9, { fill: face.paint, stroke: '#fffaf0', strokeWidth: size / 16 }),
    brushed(ELEMENTS[i], half, half * 1.46, size * 0.62, { fill: '#fffaf0' }),
  ]);
};

/**
 * The keys are the ids of skill groups. There is no fallback, so a new group needs its character
 * here.
 */
const WORDS: Record<number, string> = {
  1: '破',
  2: '环',
  3: '引',
  4: '震',
  11: '御',
  12: '灼',
  13: '寒',
  21: '隐',
  22: '还',
  23: '护',
  24: '定',
  31: '光',
  32: '养',
  33: '威',
};

const skill = (group: number, fits: boolean): Picture => {
  const air = fits ? fade('#ffe9a8', '#c5523f') : fade('#dfe9ee', '#5d7f92');
  // The character is drawn twice. The dark copy lies 2 units lower and to the right, as a shadow
  // that keeps the light one readable on both gradients.
  return picture(`skill_artifact_${group}`, SMALL, SMALL, [
    air.def,
    box(3, 3, 82, 82, 20, { fill: air.paint, stroke: '#2a2f3a', strokeWidth: 3 }),
    brushed(WORDS[group], 46, 64, 54, { fill: '#2a2f3a', opacity: 0.5 }),
    brushed(WORDS[group], 44, 62, 54, { fill: '#fffaf0' }),
  ]);
};

/**
 * The index starts at 0 but the names start at 1, so the first element belongs to `item_seed_1`.
 * The element icons are numbered in the same way.
 */
const seed = (i: number): Picture =>
  picture(`item_seed_${i + 1}`, SMALL, SMALL, [
    filled('M44 6 C66 26 76 44 68 62 C62 76 52 82 44 82 C36 82 26 76 20 62 C12 44 22 26 44 6 Z', ELEMENT_COLORS[i]),
    shine('M30 34 C34 26 38 22 42 18 C40 30 34 42 26 50 C25 44 27 39 30 34 Z', 0.45),
    brushed(ELEMENTS[i], 44, 66, 34, { fill: '#fffaf0' }),
  ]);

/**
 * The handle is drawn before the head, which covers its upper end between 30 and 36.
 */
const hammer = picture('item_hammer', SMALL, SMALL, [
  group(
    'rotate(35 44 44)',
    cord('M44 30 V86', WOOD, 8),
    form('M18 10 H70 V36 H18 Z', '#c9d4da', 'M18 26 H70 V38 H18 Z', 'M22 13 H66 V18 H22 Z'),
    stroke('M30 10 V36 M58 10 V36', '#dba544', 5),
  ),
]);

/** Icons of artifacts, and large pictures for their window. */
export const artifactArt: Picture[] = [
  ...kinds.map(({ id, shape, quality }) => picture(`artifact_${id}`, SMALL, SMALL, drawingOf(shape, quality))),
  ...ELEMENTS.flatMap((_, i) => [element(`sbcs_bm_yuansu_${i + 1}`, 44, i), seed(i)]),
  ...groups.map(({ id, fits }) => skill(id, !!fits)),
  hammer,
  poster('chat_banner_artifact', 'scene_palace', 760, [], [460, 160]),
  picture(
    'artifact_second',
    44,
    44,
    form(
      'M22 3 L39 10 V22 C39 32 31 39 22 42 C13 39 5 32 5 22 V10 Z',
      '#7f9fb0',
      'M22 3 H41 V42 H22 Z',
      'M12 13 H17 V27 H12 Z',
    ),
  ),
  picture('element_unknown', 44, 44, [
    circle(22, 22, 20, { fill: '#b8b2a4', stroke: '#fffaf0', strokeWidth: 3 }),
    brushed('？', 22, 32, 28, { fill: '#fffaf0' }),
  ]),
];
/** Grouped by quality, so that only the needed ones are loaded. */
export const largeArtifacts: Record<string, Picture[]> = Object.fromEntries(
  QUALITIES.map((quality) => [
    `artifacts${quality}`,
    kinds
      .filter((kind) => kind.quality === quality && !kind.stars)
      .map(({ id, shape }) => large(`artifact_${id}_L`, shape, quality)),
  ]),
);
