/*
 * Draws one sign of 88 × 88 for each attribute that a tower skill can raise. The shapes are built
 * first and assigned to attribute numbers in signs, from which the picture names are made. The
 * numbers are the same ten as in powers in climbing/tables.ts, so a new attribute needs an entry
 * in both.
 */
import { type Picture, picture } from '../art/draw';
import { type Drawing, form, GOLD, glint, pen, RED } from '../art/forms';

const heart = (color: string): Drawing => [
  form(
    'M44 78 C10 56 8 28 24 20 C36 14 44 26 44 32 C44 26 52 14 64 20 C80 28 78 56 44 78 Z',
    color,
    'M64 20 C80 28 78 56 44 78 C62 56 68 38 64 20 Z',
  ),
  glint('M20 42 Q18 30 27 26'),
];
const sword: Drawing = [
  form('M40 8 L48 8 L52 54 H36 Z', '#d5e2e8', 'M44 8 L48 8 L52 54 H44 Z'),
  form('M24 54 H64 V62 H24 Z', GOLD),
  form('M39 62 H49 V82 H39 Z', '#a9713f'),
];
const shield: Drawing = [
  form(
    'M44 8 L74 18 V44 C74 64 58 76 44 82 C30 76 14 64 14 44 V18 Z',
    '#7fb3d8',
    'M44 8 L74 18 V44 C74 64 58 76 44 82 Z',
  ),
  pen('M44 20 V68 M26 36 H62', '#fff3dc', 4),
];
const wind: Drawing = [
  form(
    'M10 50 C30 20 58 16 78 22 C64 26 58 32 56 40 C64 38 70 40 74 44 C60 46 54 52 50 60 C56 60 60 62 62 66 C44 70 22 66 10 50 Z',
    '#9fd9c4',
    'M50 60 C56 60 60 62 62 66 C44 70 22 66 10 50 C26 58 40 60 50 60 Z',
  ),
  glint('M26 42 Q38 30 54 28'),
];
/**
 * A four-pointed star around 44, 44 with its tips 38 away. The lines come last, on top of it;
 * those used below stay between 34 and 54 on both axes, where the body is widest.
 */
const star = (color: string, lines: string): Drawing => [
  form('M44 6 L54 34 L82 44 L54 54 L44 82 L34 54 L6 44 L34 34 Z', color, 'M44 6 L54 34 L82 44 L54 54 L44 82 Z'),
  pen(lines, '#fff3dc', 4),
];

/** Attribute → its sign. */
const signs: Record<number, Drawing> = {
  11: heart(RED),
  12: sword,
  13: shield,
  14: wind,
  101: heart('#a84c8c'),
  102: star('#7fb3d8', 'M34 44 H54 M48 38 L54 44 L48 50'),
  103: star('#e2924c', 'M36 40 H52 M36 48 H52'),
  104: star('#8fc47c', 'M36 50 Q44 34 52 50'),
  105: star('#d8483f', 'M38 38 L50 50 M50 38 L38 50'),
  5: star('#b59ae0', 'M44 34 V54 M36 42 L44 34 L52 42'),
};

/**
 * The key becomes the end of the name, so attribute 101 gives tower_skill_101.
 */
export const climbingArt: Picture[] = Object.entries(signs).map(([attr, drawing]) =>
  picture(`tower_skill_${attr}`, 88, 88, drawing),
);
