/*
 * Draws the still pictures of the New Year fair as SVG and gathers them in one list. Small
 * drawings are arrays of shapes on a field of 88 by 88, kept apart from the picture calls so that
 * they can be used again: the firecracker is an item, a page icon, part of the banner and, shrunk,
 * the drawing on an entry plate. The lantern, the banner and the cells are functions that first
 * make their colour fades. In each drawing later shapes cover earlier ones, so the order of the
 * shapes matters.
 */
import { box, brushed, circle, fade, glow, group, type Picture, path, picture, stroke } from '../art/draw';
import { plate } from '../art/entries';
import { cord, filled, form, glint, PAPER, pen, RED, WOOD } from '../art/forms';
import { frame } from '../art/people';
import { round } from '../rigs/ink';
import { qualityTones } from '../theme/palette';
import { burst, card, rope, stage, title, town } from './scenes';

/**
 * The rigs of the fair hold their own copy of this colour, so change both to keep pictures and
 * animations alike.
 */
const GOLD = '#f2c765';

/** A firecracker with a burning fuse. */
const cracker = [
  pen('M58 22 C64 8 76 12 78 4', '#6b5a3a', 4),
  path('M78 4 L82 -4 L84 4 L92 6 L85 10 L86 18 L79 13 L72 16 L74 8 L68 3 Z', { fill: '#ffb43c' }),
  group(
    'rotate(24 44 46)',
    form('M28 18 H60 V74 H28 Z', '#d8432f', 'M48 16 H62 V76 H44 Z'),
    box(28, 28, 32, 6, 0, { fill: GOLD }),
    box(28, 58, 32, 6, 0, { fill: GOLD }),
    brushed('福', 44, 54, 20, { fill: '#ffe9b0' }),
    glint('M34 38 V54', 4),
  ),
];
/**
 * The head comes after the handle and hides its upper end. It is a circle around 64, 24 with a
 * radius of 15, while the handle runs on to 58, 30.
 */
const stick = [
  cord('M18 76 L58 30', WOOD, 8),
  pen('M22 72 L30 63', '#7a4a26', 4),
  form(round(64, 24, 15), '#e0503f', 'M66 6 H84 V42 H58 Q74 26 66 6 Z'),
  pen('M22 80 C14 92 30 92 24 84', '#cf5b46', 4),
  glint('M56 18 Q60 13 66 13', 4),
];
/**
 * The four pieces share one outline, built around each pair of coordinates. The curves pass
 * halfway to their control points, so the piece at 32, 42 runs from x 22 to 42 and from y 35 to
 * 45. They come after the bowl and its pale filling so that they lie on top.
 */
const flavour = [
  form('M14 46 H74 Q72 74 52 78 H36 Q16 74 14 46 Z', '#d8432f', 'M50 46 H78 V80 H44 Q66 72 50 46 Z'),
  form('M14 46 Q14 36 44 36 Q74 36 74 46 Q74 54 44 54 Q14 54 14 46 Z', PAPER),
  ...[
    [32, 42],
    [48, 38],
    [56, 46],
    [40, 48],
  ].map(([x, y]) => form(`M${x - 10} ${y} Q${x} ${y - 14} ${x + 10} ${y} Q${x} ${y + 6} ${x - 10} ${y} Z`, '#fff6e2')),
  pen('M34 26 C28 20 38 16 32 8 M52 26 C46 20 56 16 50 8', '#d9c8a2', 4),
  brushed('年', 44, 72, 17, { fill: GOLD }),
];
/**
 * The ticket, its border and its lettering sit in one group, so they tilt together by 10 degrees
 * around the middle of the field. The curves in the two side edges cut notches 4 units deep.
 */
const coupon = [
  group(
    'rotate(-10 44 44)',
    form('M8 24 H80 V36 Q72 44 80 52 V64 H8 V52 Q16 44 8 36 Z', '#e05a42', 'M60 22 H82 V66 H52 Q70 44 60 22 Z'),
    path('M15 30 H73 V58 H15 Z', { fill: 'none', stroke: GOLD, strokeWidth: 2.4 }),
    brushed('年货', 44, 54, 27, { fill: '#ffe9b0' }),
  ),
];
/** The beast's torn-off bell. */
const merit = [
  pen('M26 18 Q44 4 62 18', RED, 6),
  form('M22 56 C22 26 30 18 44 18 C58 18 66 26 66 56 L72 64 H16 Z', GOLD, 'M50 16 H74 V66 H46 Q62 44 50 16 Z'),
  form(round(44, 70, 8), '#b5803a'),
  pen('M24 50 H64', '#a9741f', 4),
  glint('M32 30 Q28 38 28 46', 4),
];
/**
 * Both squares are turned by 45 degrees and become diamonds, while the character stays outside the
 * groups and so remains upright. A side of 60 gives a diagonal of about 85, which just fits the
 * field of 88.
 */
const fortune = [
  group('rotate(45 44 44)', form('M14 14 H74 V74 H14 Z', '#d8432f', 'M50 12 H76 V76 H12 V60 Q60 64 50 12 Z')),
  group('rotate(45 44 44)', path('M20 20 H68 V68 H20 Z', { fill: 'none', stroke: GOLD, strokeWidth: 3 })),
  brushed('福', 44, 62, 46, { fill: '#ffe9b0' }),
];

/** A lion's head as it dances at new year. */
const lion = group(
  'translate(70 22) scale(0.42)',
  form('M-44 10 C-56 -30 -20 -44 0 -30 C20 -44 56 -30 44 10 C50 36 20 48 0 46 C-20 48 -50 36 -44 10 Z', '#e0503f'),
  form(round(-18, 2, 12), '#fffaf0'),
  form(round(18, 2, 12), '#fffaf0'),
  circle(-16, 4, 5, { fill: '#3a332a' }),
  circle(16, 4, 5, { fill: '#3a332a' }),
  form('M-26 28 Q0 18 26 28 Q18 44 0 44 Q-18 44 -26 28 Z', GOLD),
  form(round(0, -22, 9), GOLD),
);

/** A round lantern with space for an icon. */
function lantern(): Picture {
  // Each fade or glow comes as a pair: def has to go into the picture, and paint is the fill that
  // belongs to it. Using one without the other would leave the shape without its colours.
  const skin = fade('#f0654a', '#d8402f', '#a8271f');
  // The light is painted after the ribs, so its circle with a radius of 58 lies over the inner
  // ones and leaves a bright ground for the icon.
  const light = glow('#fff2c8', '#ffc46a');
  // The halo is the lowest layer. With a radius of 104 around 105, 104 it fills almost the full
  // width of 210, so a larger one would be cut off at the sides.
  const halo = glow('#ffb35a', '#ff8a3c');
  return picture('new_year_lantern', 210, 236, [
    skin.def,
    light.def,
    halo.def,
    circle(105, 104, 104, { fill: halo.paint, opacity: 0.75 }),
    stroke('M105 0 V26', GOLD, 5),
    box(70, 20, 70, 14, 6, { fill: GOLD }),
    path('M72 34 H138 C196 56 196 152 138 174 H72 C14 152 14 56 72 34 Z', { fill: skin.paint }),
    stroke(
      'M78 36 C44 66 44 142 78 172 M132 36 C166 66 166 142 132 172 M54 44 C22 80 22 128 54 164 M156 44 C188 80 188 128 156 164',
      '#8c1f1a',
      3,
      { opacity: 0.45 },
    ),
    circle(105, 104, 58, { fill: light.paint }),
    box(70, 174, 70, 12, 6, { fill: GOLD }),
    ...[92, 105, 118].map((x, i) => stroke(`M${x} 186 V${i === 1 ? 234 : 226}`, '#f0a13c', 4)),
  ]);
}

/** A place around the drum. */
const cell = (name: string, tones: [string, string], rim: string, more = ''): Picture => {
  // Serves the plain place, the great prize and the backgrounds by quality. The layers go from
  // shadow to rim to paper, and the extra drawing comes last so that it lies on the paper. The
  // shadow sits 4 units lower than the rim and shows only below it, and the paper is inset by 4 on
  // each side.
  const paper = fade(...tones);
  return picture(name, 124, 124, [
    paper.def,
    box(2, 6, 120, 116, 20, { fill: '#2a0c14', opacity: 0.35 }),
    box(2, 2, 120, 116, 20, { fill: rim }),
    box(6, 6, 112, 108, 16, { fill: paper.paint }),
    more,
  ]);
};

/**
 * Shrinks a drawing from 88 to about 58 units and moves it to 19, 18 for use on an entry plate.
 */
const small = (drawing: string[]): string => group('translate(19 18) scale(0.66)', ...drawing);

const peace = (): Picture => {
  const face = fade('#f0654a', '#b92d24');
  // The corner radius of 19 is half the height of 38, so the bar ends in half circles. The gold
  // discs are centred on those ends, at x 18 and 162.
  return picture('title_peace', 180, 56, [
    face.def,
    box(18, 9, 144, 38, 19, { fill: face.paint, stroke: GOLD, strokeWidth: 3 }),
    ...[18, 162].map((x) => circle(x, 28, 11, { fill: GOLD }) + circle(x, 28, 6, { fill: '#d8432f' })),
    brushed('岁岁平安', 90, 38, 28, { fill: '#ffeec0' }),
  ]);
};

/** A flying rocket. */
const rocket = (name: string, sticks: number): Picture =>
  picture(name, 140, 140, [
    ...Array.from({ length: sticks }, (_, i) => {
      // Spreads the rockets evenly around upright in steps of 24 degrees: three of them get -24, 0
      // and 24.
      const turn = sticks > 1 ? (i - (sticks - 1) / 2) * 24 : 0;
      // All turn around 70, 120 near their tails, so the tips spread like a fan. At 24 degrees a
      // tip moves about 46 units sideways, which still fits the width of 140.
      return group(
        `rotate(${turn} 70 120)`,
        form('M56 34 H84 V104 H56 Z', i % 2 ? '#f0a13c' : '#d8432f', 'M72 32 H86 V106 H70 Z'),
        form('M54 34 L70 8 L86 34 Z', GOLD),
        box(56, 50, 28, 7, 0, { fill: '#ffe9b0' }),
        box(56, 84, 28, 7, 0, { fill: '#ffe9b0' }),
        path('M60 106 L70 136 L80 106 Z', { fill: '#ffd071' }),
      );
    }),
  ]);

/**
 * The first string opens a group and the last one closes it. Shapes placed between them are cut to
 * the rounded field; a shape after the closing string would not be, and losing either string
 * breaks the markup. The id of the clip path has to match the one in the group's url.
 */
function banner(): Picture {
  // This ground has square corners, since the clip path does the rounding. The title is brushed
  // twice: a dark copy with a wide outline, then a light one 2 units higher, which leaves a dark
  // edge that is heavier below.
  const night = fade('#2b2558', '#8e3a5c', '#eb8a5c');
  return picture('new_year_packs', 600, 170, [
    `<clipPath id="fairField">${box(0, 0, 600, 170, 20)}</clipPath><g clip-path="url(#fairField)">`,
    night.def,
    box(0, 0, 600, 170, 0, { fill: night.paint }),
    burst(470, 60, 66, '#ffd071'),
    burst(560, 110, 40, '#ff9a8c', 12),
    burst(60, 40, 40, '#9fe0e6', 12),
    group('translate(392 62) scale(1.1)', ...cracker),
    group('translate(468 78) scale(0.94)', ...stick),
    path('M0 160 Q300 136 600 160 V170 H0 Z', { fill: '#f6e9ea' }),
    brushed('庙会礼包', 200, 104, 62, { fill: '#5c141a', stroke: '#5c141a', strokeWidth: 12, strokeLinejoin: 'round' }),
    brushed('庙会礼包', 200, 102, 62, { fill: '#ffeec0' }),
    '</g>',
  ]);
}

/**
 * The three bars stand on the same line at y 78 and are 30, 48 and 22 high, so the middle one
 * wins. The lower points of the star touch its top at y 30.
 */
const rank = [
  form('M10 48 H32 V78 H10 Z', '#f0a13c'),
  form('M33 30 H55 V78 H33 Z', GOLD),
  form('M56 56 H78 V78 H56 Z', '#e05a42'),
  form('M44 4 L48 14 L58 15 L50 21 L53 30 L44 25 L35 30 L38 21 L30 15 L40 14 Z', '#ffe08a'),
];
/**
 * The fruits come last and overlap the basket's rim at y 40; the first one reaches down to 32 + 11
 * = 43.
 */
const basket = [
  form('M16 40 H72 L64 78 H24 Z', '#c98a4a', 'M52 38 H74 L66 80 H46 Z'),
  pen('M20 52 H68 M22 64 H66 M34 42 L38 76 M54 42 L50 76', '#8a5a2c', 3),
  pen('M20 40 C20 4 68 4 68 40', '#8a5a2c', 6),
  form(round(36, 32, 11), '#f0a13c'),
  form(round(54, 32, 10), '#e0503f'),
];
/**
 * The studs follow the curve of the skin's front edge. The middle one is at y 46, and the outer
 * ones, 26 units to the side, are raised by 26 / 8 to 42.75.
 */
const drum = [
  form('M12 28 Q44 14 76 28 V62 Q44 78 12 62 Z', '#d8432f', 'M54 18 H78 V74 H48 Z'),
  form('M12 28 Q12 16 44 16 Q76 16 76 28 Q76 40 44 40 Q12 40 12 28 Z', PAPER),
  ...[18, 31, 44, 57, 70].map((x) => circle(x, 46 - Math.abs(x - 44) / 8, 2.6, { fill: GOLD })),
  pen('M54 22 L80 2 M40 24 L20 2', WOOD, 5),
];
/**
 * The two halves mirror each other around x 44, so matching points add up to 88, such as 20 and 68
 * for the outer corners of the eyes. Move both sides together.
 */
const face = [
  form(
    'M14 30 C2 10 10 2 18 4 C20 14 28 18 34 18 H54 C60 18 68 14 70 4 C78 2 86 10 74 30 C84 58 66 80 44 80 C22 80 4 58 14 30 Z',
    '#4b5fae',
  ),
  form('M20 36 L38 42 L34 52 Q22 50 20 36 Z M68 36 L50 42 L54 52 Q66 50 68 36 Z', '#ffe08a'),
  filled(
    'M24 60 Q44 54 64 60 Q58 76 44 76 Q30 76 24 60 Z',
    '#7a1f24',
    path('M28 58 L33 68 L38 58 Z M50 58 L55 68 L60 58 Z', { fill: '#fff' }),
  ),
];
/**
 * The third line of writing stops at x 48 to make room for the seal, which begins at 49. As the
 * first of the page icons this drawing becomes new_year_icon_1.
 */
const sheet = [
  form('M18 10 H70 V78 H18 Z', PAPER, 'M54 8 H72 V80 H46 Z'),
  pen('M27 24 H61 M27 38 H61 M27 52 H48', '#a5392b', 5),
  form(round(60, 66, 11), '#d8432f'),
];

/** Pictures of the New Year fair: street, drum, beast and items. */
export const newYearArt: Picture[] = [
  town(),
  stage(),
  title,
  rope,
  lantern(),
  banner(),
  card(),
  peace(),
  picture('item_firecracker', 88, 88, cracker),
  picture('item_drumstick', 88, 88, stick),
  picture('item_new_year_flavour', 88, 88, flavour),
  picture('item_fair_coupon', 88, 88, coupon),
  picture('item_beast_merit', 88, 88, merit),
  picture('item_peace_title', 88, 88, fortune),
  frame('head_frame_lion', ['#f9b08a', '#d8432f', '#7a1f1a'], lion),
  // The pages behind the lanterns, in order.
  ...[sheet, drum, face, cracker, rank, basket].map((drawing, i) => picture(`new_year_icon_${i + 1}`, 88, 88, drawing)),
  cell('new_year_cell', ['#fff6e2', '#f6dcae'], '#d9a24a'),
  cell(
    'new_year_great',
    ['#e8503c', '#9c1f1e'],
    GOLD,
    path('M62 14 L72 46 L106 46 L79 66 L89 98 L62 78 L35 98 L45 66 L18 46 L52 46 Z', {
      fill: '#ffcf6a',
      opacity: 0.25,
    }) +
      brushed('鸿运', 62, 62, 42, { fill: '#ffe9b0' }) +
      brushed('当头', 62, 102, 42, { fill: '#ffe9b0' }),
  ),
  // Backgrounds of great prizes, by quality.
  ...qualityTones.map(([light, middle, dark], i) => cell(`xccj_frame_${i + 1}`, [light, middle], dark)),
  rocket('new_year_rocket', 1),
  rocket('new_year_rockets', 3),
  picture('paper_scrap', 14, 10, box(1, 1, 12, 7, 1, { fill: '#e0503f' })),
  plate('entry_new_year', ['#ffe2c4', '#f08a6a'], small(fortune)),
  plate('entry_fair_great', ['#fff3d6', '#f3c667'], small(fortune)),
  plate('entry_fair_chances', ['#f1e8f9', '#c9b2e2'], small(sheet)),
  plate('entry_fair_packs', ['#fdeae2', '#f0ab98'], small(cracker)),
  plate('entry_fair_rank', ['#e2eff8', '#a9cbe3'], small(rank)),
];
