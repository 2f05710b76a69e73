/*
 * Draws the pictures of the relationship event as SVG strings: a head for each person, the cards,
 * labels and arrows around them, and a tall misty background. Small shared parts such as robe,
 * head and eyes are joined into faces, and each face takes the colour of its person. The order of
 * joining is the order of painting, so a later part covers an earlier one. The people come from
 * the chapters, and the names of their pictures come from headOf, which the config rows also use
 * for their icons.
 */
import { box, circle, fade, glow, oval, type Picture, path, picture, stroke, veil } from '../art/draw';
import { cloud, mist as haze, range } from '../art/scenes/land';
import { chapters, type Face, headOf } from './people';

const INK = '#3c3050';
/**
 * Outline shared by the parts of a face. Spread it before an own strokeWidth, because the later
 * property wins; the collar in robe gets 2.6 instead of 3.4 that way.
 */
const inked = { stroke: INK, strokeWidth: 3.4, strokeLinejoin: 'round' };
const SKIN = '#fbdcb8';

/**
 * The eyes sit at x 36 and 52, 8 to each side of the middle line at 44. Only the height varies, to
 * make room for a beard, a hat or a headband.
 */
const eyes = (y = 46): string => oval(36, y, 2.8, 4, { fill: INK }) + oval(52, y, 2.8, 4, { fill: INK });
const smile = stroke('M39 56 Q44 60 49 56', INK, 2.6);
const cheeks =
  circle(31, 53, 4, { fill: '#f0907a', opacity: 0.4 }) + circle(57, 53, 4, { fill: '#f0907a', opacity: 0.4 });
const robe = (color: string): string =>
  path('M8 88 C10 70 26 66 44 66 C62 66 78 70 80 88 Z', { fill: color, ...inked }) +
  path('M34 67 L44 80 L54 67', { fill: '#fffaf0', ...inked, strokeWidth: 2.6 });
/**
 * Reaches from 24 to 64 in both directions. Hair that is joined before it shows only outside this
 * circle, and hair joined after it lies on the forehead.
 */
const head = circle(44, 44, 20, { fill: SKIN, ...inked });
const hair = (d: string, color = '#3f3340'): string => path(d, { fill: color, ...inked });
/**
 * Starts at y 50 and covers the mouth, so the elder is drawn without a smile.
 */
const beard = path('M28 50 C28 76 36 82 44 84 C52 82 60 76 60 50 C54 60 34 60 28 50 Z', { fill: '#f4f2ee', ...inked });
const top = 'M24 42 C20 18 68 18 64 42 C56 30 34 32 24 42 Z';
/**
 * The ears are painted first, so the round face hides their inner ends. The muzzle comes last and
 * also has to bring the eyes, since nothing here adds them.
 */
const animal = (color: string, ears: string, muzzle: string): string =>
  ears + circle(44, 48, 26, { fill: color, ...inked }) + muzzle;
const nose = oval(44, 54, 5, 3.6, { fill: INK });

/** Heads and shoulders in 88 × 88. */
const faces: Record<Face, (color: string) => string> = {
  // The small knot of hair comes before the head and peeps out above it, while the fringe comes
  // after and covers the top of the face.
  man: (color) => robe(color) + hair('M36 24 C34 10 54 10 52 24 Z') + head + hair(top) + eyes() + smile,
  // Long hair needs two pieces: the back one lies under robe and head, the front one over the
  // face. The ornament at the right repeats the colour of the robe.
  woman: (color) =>
    hair('M20 70 C12 30 28 16 44 16 C60 16 76 30 68 70 C60 62 28 62 20 70 Z') +
    robe(color) +
    head +
    hair('M24 44 C22 20 66 20 64 44 C56 34 48 30 42 26 C38 34 32 38 24 44 Z') +
    eyes() +
    smile +
    cheeks +
    circle(62, 26, 6, { fill: color, ...inked, strokeWidth: 2.6 }),
  // The eyes are raised to 44 and painted after the beard, which would otherwise cover their lower
  // edge.
  elder: (color) =>
    robe(color) +
    hair('M36 24 C34 10 54 10 52 24 Z', '#f4f2ee') +
    head +
    hair(top, '#f4f2ee') +
    beard +
    eyes(44) +
    stroke('M31 38 L40 39 M57 38 L48 39', '#f4f2ee', 4),
  granny: (color) =>
    robe(color) +
    circle(44, 17, 11, { fill: '#d9d4da', ...inked }) +
    head +
    hair(top, '#d9d4da') +
    eyes(47) +
    smile +
    stroke('M29 55 L33 57 M59 55 L55 57', INK, 2) +
    cheeks,
  boy: (color) =>
    robe(color) +
    circle(28, 22, 8, { fill: '#3f3340', ...inked }) +
    circle(60, 22, 8, { fill: '#3f3340', ...inked }) +
    head +
    hair('M26 38 C28 24 60 24 62 38 Q44 32 26 38 Z') +
    eyes(48) +
    smile +
    cheeks,
  girl: (color) =>
    robe(color) +
    circle(24, 28, 10, { fill: '#5a3a34', ...inked }) +
    circle(64, 28, 10, { fill: '#5a3a34', ...inked }) +
    head +
    hair('M24 44 C24 22 64 22 64 44 C54 36 34 36 24 44 Z', '#5a3a34') +
    eyes(49) +
    smile +
    cheeks +
    circle(24, 36, 3.5, { fill: '#e5526a' }) +
    circle(64, 36, 3.5, { fill: '#e5526a' }),
  // The beads hang in a curve, because the height grows towards the middle one: for i from 0 to 4,
  // y is 72, 77, 82, 77 and 72.
  monk: (color) =>
    robe(color) +
    head +
    circle(38, 30, 2, { fill: '#c98a5a' }) +
    circle(44, 28, 2, { fill: '#c98a5a' }) +
    circle(50, 30, 2, { fill: '#c98a5a' }) +
    eyes() +
    smile +
    [24, 34, 44, 54, 64]
      .map((x, i) => circle(x, 72 + 5 * (2 - Math.abs(i - 2)), 4, { fill: '#8a4a2a', ...inked, strokeWidth: 2 }))
      .join(''),
  // Uses a wider face of radius 23 instead of the shared head, and the hat is painted after it to
  // cover the forehead.
  cook: (color) =>
    robe(color) +
    circle(44, 46, 23, { fill: SKIN, ...inked }) +
    path('M24 32 C10 26 18 6 34 12 C40 2 56 4 58 12 C74 8 76 28 64 32 L62 38 H26 Z', { fill: '#ffffff', ...inked }) +
    eyes(48) +
    stroke('M36 58 Q44 54 52 58', INK, 3.4) +
    cheeks,
  // The headband fills y 34 to 41, so the brows start at 43 and the eyes move down to 49. It must
  // follow the hair, or the fringe would cover it.
  warrior: (color) =>
    robe(color) +
    hair('M34 22 C34 6 62 4 64 14 C56 16 54 20 52 24 Z') +
    head +
    hair(top) +
    box(23, 34, 42, 7, 3, { fill: color, ...inked, strokeWidth: 2.4 }) +
    eyes(49) +
    stroke('M31 43 L40 46 M57 43 L48 46', INK, 3) +
    stroke('M40 58 H48', INK, 2.6),
  lord: (color) =>
    robe(color) +
    head +
    hair(top) +
    path('M34 22 L36 6 L44 14 L52 6 L54 22 Z', { fill: '#f0c04a', ...inked }) +
    eyes() +
    smile,
  // The ears have a fixed brown, so they stay visible whatever colour the person has. The light
  // snout goes under the eyes and the nose.
  dog: (color) =>
    animal(
      color,
      path('M20 40 C4 44 6 70 18 72 C24 66 24 52 26 46 Z M68 40 C84 44 82 70 70 72 C64 66 64 52 62 46 Z', {
        fill: '#7a5230',
        ...inked,
      }),
      oval(44, 60, 14, 10, { fill: '#fff6e6' }) + eyes(45) + nose + stroke('M44 58 V62 M38 64 Q44 68 50 64', INK, 2.6),
    ),
  cat: (color) =>
    animal(
      color,
      path('M20 40 L18 10 L40 26 Z M68 40 L70 10 L48 26 Z', { fill: color, ...inked }),
      eyes(46) +
        oval(44, 55, 3.5, 2.6, { fill: '#e5788a' }) +
        stroke('M38 60 Q41 63 44 59 Q47 63 50 60 M24 54 L12 51 M24 59 L12 61 M64 54 L76 51 M64 59 L76 61', INK, 2.2),
    ),
  // The crest takes the place of the ears, so its foot disappears behind the face.
  bird: (color) =>
    animal(
      color,
      path('M40 24 C34 10 44 4 50 10 C54 14 50 20 48 24 Z', { fill: color, ...inked }),
      eyes(44) + path('M36 50 H52 L44 64 Z', { fill: '#f0a04a', ...inked, strokeWidth: 2.6 }),
    ),
  // Does not use animal, because the face is long instead of round. The ears go under the face and
  // the mane over it; the two lower ovals are nostrils.
  horse: (color) =>
    path('M26 30 L22 8 L36 20 Z M62 30 L66 8 L52 20 Z', { fill: color, ...inked }) +
    path('M24 34 C24 12 64 12 64 34 L58 72 C56 86 32 86 30 72 Z', { fill: color, ...inked }) +
    path('M36 14 C38 2 54 4 52 18 L48 38 C44 42 40 38 40 32 Z', { fill: '#5a4038', ...inked, strokeWidth: 2.6 }) +
    oval(33, 42, 2.8, 4.2, { fill: INK }) +
    oval(55, 42, 2.8, 4.2, { fill: INK }) +
    oval(38, 74, 2.4, 3, { fill: INK }) +
    oval(50, 74, 2.4, 3, { fill: INK }),
};

/**
 * Chapters and people are counted from 1 in the names. The config rows call headOf with the same
 * two numbers, so a change to the counting here has to be made there too, or the icons lose their
 * pictures.
 */
export const heads = chapters.flatMap(({ people }, chapter) =>
  people.map(([, face, color], i) => picture(headOf(chapter + 1, i + 1), 88, 88, faces[face](color))),
);

/**
 * A gradient has two halves: each picture that fills with its paint also has to list its def, as
 * the pictures below do.
 */
const paper = fade('#fffdf8', '#ece2f4');
const unknown = fade('#8f7fc0', '#5f4f92');
const light = glow('#ffe9a8', '#ffd060');
/**
 * Points to the left with its tip at x 0. Mirrored and moved by 182 it points right, with the tip
 * at 182 and the base at 164; moved by 58 without mirroring, the tip is at 58 and the base at 76.
 * So the double arrow lies evenly around the middle of its 240.
 */
const arrowHead = 'M0 12 L18 2 V22 Z';

/**
 * Paints from far to near: sky, sun, a range with haze, a nearer range with haze, then the veil
 * and the clouds. The remainder of i * 337 by 860 spreads the clouds without chance: x is 80, 417,
 * 754, 231 and so on, while y goes down by 160 each time. The picture is therefore the same in
 * every build.
 */
const mist = (): Picture => {
  const air = fade('#4b4a86', '#8a6fae', '#c59ac0', '#8a78b4');
  const low = veil('#f6e6f4', 0, 0.5, 0.1);
  return picture('relation_mist', 960, 1700, [
    air.def,
    box(0, 0, 960, 1700, 0, { fill: air.paint }),
    circle(700, 330, 90, { fill: '#fff2dc', opacity: 0.85 }),
    range(5, 760, 420, 5, '#6a5f9e', '#a98cc0'),
    haze(560, 300, '#c2a2cc', 1),
    range(9, 1060, 380, 4, '#5a5592', '#b294c4'),
    haze(860, 320, '#cbaed2', 1),
    low.def,
    box(0, 500, 960, 900, 0, { fill: low.paint }),
    ...[0, 1, 2, 3, 4, 5, 6].map((i) =>
      cloud(80 + ((i * 337) % 860), 380 + i * 160, 0.9 + (i % 3) * 0.3, 0.34, '#fdeefa', '#d9b8dc'),
    ),
  ]);
};

/**
 * The heads, the small parts and the large background are separate groups. Where a picture ends
 * with four numbers, they mark an inner area as x, y, width and height: the label leaves 18 at
 * each side and 12 above and below, and the arrows keep their heads outside it.
 */
export const art: Record<string, Picture[]> = {
  relationHeads: heads,
  relation: [
    picture('relation_card', 108, 134, [
      paper.def,
      box(3, 5, 102, 127, 16, { fill: INK, opacity: 0.3 }),
      box(3, 2, 102, 127, 16, { fill: paper.paint, stroke: '#8f7fc0', strokeWidth: 4 }),
    ]),
    picture('relation_hidden', 108, 134, [
      unknown.def,
      box(3, 5, 102, 127, 16, { fill: INK, opacity: 0.3 }),
      box(3, 2, 102, 127, 16, { fill: unknown.paint, stroke: '#e6d8ff', strokeWidth: 4, strokeDasharray: '12 7' }),
      path('M26 94 C26 76 36 72 54 72 C72 72 82 76 82 94 Z', { fill: '#e6d8ff', opacity: 0.35 }),
      circle(54, 50, 19, { fill: '#e6d8ff', opacity: 0.35 }),
      `<text x="54" y="66" font-size="44" font-weight="bold" text-anchor="middle" fill="#fff8ff" font-family="Brush">?</text>`,
    ]),
    picture('relation_light', 176, 200, [light.def, oval(88, 100, 86, 98, { fill: light.paint })]),
    picture(
      'relation_label',
      60,
      34,
      box(1, 1, 58, 32, 15, { fill: '#c5526a', stroke: '#fff0dc', strokeWidth: 2 }),
      [18, 12, 24, 10],
    ),
    picture(
      'relation_clock',
      120,
      64,
      [
        box(2, 2, 116, 60, 30, { fill: '#3c3050', opacity: 0.75 }),
        circle(32, 32, 17, { fill: '#fff6e0', stroke: '#f0b43c', strokeWidth: 5 }),
        stroke('M32 22 V32 L39 36', INK, 3.4),
      ],
      [62, 20, 24, 24],
    ),
    picture(
      'relation_shelf',
      96,
      96,
      [box(0, 6, 96, 90, 0, { fill: '#463a6c' }), box(0, 0, 96, 8, 0, { fill: '#f0c46a' })],
      [20, 20, 56, 56],
    ),
    // The people stand on the ends, so the heads of the arrows are drawn a little before them.
    picture(
      'relation_arrow',
      240,
      24,
      [
        stroke('M2 12 H162', '#ffd9a0', 6),
        `<g transform="translate(182 0) scale(-1 1)">${path(arrowHead, { fill: '#ffd9a0' })}</g>`,
      ],
      [80, 0, 40, 24],
    ),
    picture(
      'relation_arrows',
      240,
      24,
      [
        stroke('M76 12 H164', '#ffb0c0', 6),
        `<g transform="translate(182 0) scale(-1 1)">${path(arrowHead, { fill: '#ffb0c0' })}</g><g transform="translate(58 0)">${path(arrowHead, { fill: '#ffb0c0' })}</g>`,
      ],
      [110, 0, 20, 24],
    ),
  ],
  relationMist: [mist()],
};
