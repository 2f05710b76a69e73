/*
 * Draws the paper talismans for the buffs and the altar picture that goes with them. Each group
 * supplies a paper colour, a sign and three characters, and one helper turns every character into
 * a picture whose name contains its number.
 */
import { box, brushed, circle, fade, glow, group, type Picture, path, picture, stroke } from '../art/draw';

const GOLD = '#f2c766';
/**
 * Shared by the sign, the character and the dot on a talisman, and by the strokes on the altar's
 * charms, so that all look written in the same ink.
 */
const SEAL = '#b8402f';

/** A paper talisman with its character, in the colour of its group. */
const talisman = (id: number, word: string, [light, deep]: readonly [string, string], sign: string): Picture => {
  const paper = fade(light, deep);
  // The sign's coordinates are centred on zero, so the group moves it to x 56, half the width,
  // where the character and the dot are centred too. The shadow comes first and the paper covers
  // most of it.
  return picture(`talisman_${id}`, 112, 152, [
    paper.def,
    box(12, 8, 88, 142, 8, { fill: '#2a1c3a', opacity: 0.22 }),
    path('M14 4 H98 V136 L86 146 L72 138 L56 148 L40 138 L26 146 L14 136 Z', {
      fill: paper.paint,
      stroke: '#6b4a1e',
      strokeWidth: 3,
      strokeLinejoin: 'round',
    }),
    stroke('M22 12 H90 V130 M22 12 V130', GOLD, 2, { opacity: 0.9 }),
    group('translate(56 36)', stroke(sign, SEAL, 4)),
    brushed(word, 56, 104, 52, { fill: SEAL }),
    circle(56, 122, 6, { fill: SEAL }),
  ]);
};

const groups = [
  {
    paper: ['#ffe9b4', '#f2b96a'],
    sign: 'M-22 8 C-16 -14 -6 -14 0 4 C6 -14 16 -14 22 8 M0 -16 V16',
    words: ['攻', '破', '连'],
  },
  {
    paper: ['#dff3e8', '#8fcdb4'],
    sign: 'M-20 -10 H20 V2 C20 12 8 16 0 18 C-8 16 -20 12 -20 2 Z',
    words: ['生', '守', '避'],
  },
  {
    paper: ['#e3e4fb', '#a5a8e6'],
    sign: 'M6 -18 L-10 2 H4 L-6 18 M14 -10 L22 4 M-22 -6 L-14 8',
    words: ['疾', '震', '威'],
  },
] as const;

const dusk = fade('#233a55', '#2f6a6b');
const light = glow('#ffe9a0', '#ffe9a0');
/**
 * The charms are fanned by turning them 30 degrees about (490, 128), a point inside the burner.
 * The burner is painted after them, and the glow behind has the same x, so all of these have to be
 * moved together.
 */
const altar = picture('buff_altar', 584, 132, [
  dusk.def,
  light.def,
  box(0, 0, 584, 132, 16, { fill: dusk.paint }),
  circle(490, 62, 84, { fill: light.paint, opacity: 0.55 }),
  path('M0 112 L60 92 L128 112 L210 84 L300 114 L392 96 L470 116 L584 92 V116 Q584 132 568 132 H16 Q0 132 0 116 Z', {
    fill: '#16293d',
    opacity: 0.6,
  }),
  // Three charms above an incense burner.
  ...[-30, 0, 30].map((turn) =>
    group(
      `translate(490 128) rotate(${turn})`,
      box(-13, -112, 26, 46, 3, { fill: '#ffe1a0', stroke: '#6b4a1e', strokeWidth: 2.5 }),
      stroke('M0 -102 V-78 M-6 -96 H6 M-6 -86 H6', SEAL, 2.5),
    ),
  ),
  path('M454 92 H526 L516 122 H464 Z', { fill: '#b97a2a', stroke: '#4a2f12', strokeWidth: 3, strokeLinejoin: 'round' }),
  box(448, 84, 84, 12, 6, { fill: GOLD, stroke: '#4a2f12', strokeWidth: 3 }),
]);

/**
 * The number is ten times the group, counted from 1, plus the place of the word: the second word
 * of the third group becomes talisman_32. Reordering groups or words therefore changes which
 * picture a number shows, and more than ten words would run into the next group's numbers.
 */
export const buffArt: Picture[] = [
  altar,
  ...groups.flatMap(({ paper, sign, words }, i) =>
    words.map((word, j) => talisman(10 * (i + 1) + j + 1, word, paper, sign)),
  ),
];
