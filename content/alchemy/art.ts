/*
 * Draws the pictures for alchemy: a pill and a written formula for each entry of formulaList, the
 * herbs and other items in things, and the scenery around the cauldron. Each drawing is a list of
 * shapes that picture() turns into a named picture, and later shapes cover earlier ones. A formula
 * reuses the drawing of its pill at a smaller scale, so a change to the pill shows in both. The
 * names are built from formula ids and the keys of things, and the icon fields in formulas.ts and
 * tables.ts must spell them the same way.
 */
import { PillKind } from '../../src/growth/alchemy/rules';
import { box, circle, fade, glow, group, oval, type Picture, path, picture } from '../art/draw';
import { cord, type Drawing, filled, form, GOLD, GOLD_DARK, glint, INK, PAPER, pen, RED, WOOD } from '../art/forms';
import { darker, lighter, round, shade, shine } from '../rigs/ink';
import { type Formula, formulaList } from './formulas';

/**
 * The side of the square canvas for pills, formulas and items. Their coordinates are written for
 * this size, with the middle at 44, so another value would not scale the shapes along with the
 * canvas.
 */
const SIZE = 88;

/** The mark on a pill, by kind. */
const marks: Record<PillKind, string> = {
  [PillKind.Experience]: 'M30 48 C30 34 50 32 50 46 C50 56 37 55 39 47 M50 46 C58 40 64 46 62 54',
  [PillKind.Energy]: 'M46 30 L36 48 H48 L42 62',
  [PillKind.Elixir]: 'M44 32 V60 M32 40 Q44 50 56 40 M34 54 Q44 46 54 54',
  [PillKind.Rate]: 'M30 56 L44 34 L58 56 M38 58 L44 48 L50 58',
  [PillKind.Other]: '',
};

/** A pill in its colour, on a leaf. */
const pill = ({ color, kind }: Pick<Formula, 'color' | 'kind'>): Drawing => [
  form(
    'M6 66 Q30 50 60 58 Q78 62 84 74 Q58 88 30 82 Q12 78 6 66 Z',
    '#7fb069',
    'M20 84 Q50 70 86 76 V90 H20 Z',
    'M14 67 Q32 57 50 60 Q30 62 18 70 Z',
  ),
  filled(
    round(44, 42, 31),
    color,
    shade('M62 12 C78 44 54 72 20 64 C30 82 66 84 80 56 C86 36 76 18 62 12 Z', 0.2),
    shine('M22 34 Q26 20 42 18 Q48 18 46 22 Q34 24 28 38 Q22 42 22 34 Z', 0.7),
  ),
  pen(marks[kind], darker(color, 0.45), 4.4),
];

/** A formula: the pill, written down. */
const formula = (of: Formula): Drawing => [
  filled('M16 14 H72 V74 H16 Z', PAPER, shade('M16 12 H72 V22 H16 Z', 0.12), shade('M60 12 H74 V76 H60 Z', 0.07)),
  group('translate(20 20) scale(0.55)', ...pill(of)),
  ...[12, 76].map((y) => form(`M6 ${y - 6} H82 V${y + 6} H6 Z`, of.color, `M6 ${y} H82 V${y + 7} H6 Z`)),
];

/**
 * The petal is drawn upright, with its foot at 44 62 and its tip at 44 12, and then turned around
 * its foot. Petals with different angles therefore spread like a fan from one point.
 */
const petal = (turn: number, color: string): string =>
  group(`rotate(${turn} 44 62)`, form('M44 62 C30 46 32 24 44 12 C56 24 58 46 44 62 Z', color, 'M46 10 H62 V64 H46 Z'));

/**
 * Each key becomes part of a picture name: grass gives item_alchemy_grass, the icon of the first
 * herb. Renaming a key means renaming that icon too. Where parts are turned, the order of the
 * angles matters: the lotus lists -62 and 62 first and 0 last, so the upright petal lies in front,
 * and the five colours are matched to the angles by position. The grass uses the same order, with
 * the lighter colour for its last two blades.
 */
const things: Record<string, Drawing> = {
  grass: [
    ...[-34, 34, -12, 16].map((turn, i) =>
      group(
        `rotate(${turn} 44 80)`,
        form('M44 80 C34 58 36 30 44 8 C52 30 54 58 44 80 Z', i > 1 ? '#8fce86' : '#5fa867', 'M45 6 H58 V82 H45 Z'),
        pen('M44 70 V26', '#dff3cf', 2.4),
      ),
    ),
    circle(28, 30, 5, { fill: '#e8fbff', stroke: INK, strokeWidth: 2 }),
  ],
  root: [
    cord('M44 26 C40 16 30 12 22 12 M44 26 C50 14 58 12 68 14', '#6fa55e', 4),
    form('M14 14 Q22 2 32 12 Q24 22 14 14 Z M60 14 Q70 2 78 14 Q68 24 60 14 Z', '#8fce86'),
    cord('M36 62 C30 72 22 74 16 82 M54 62 C58 72 66 74 72 82 M45 64 V84', '#a583c4', 5),
    form('M30 30 Q44 18 58 30 Q68 48 56 64 Q44 72 32 64 Q20 48 30 30 Z', '#b79ae0', 'M48 22 H70 V72 H48 Z'),
    pen('M32 42 Q40 46 46 42 M42 54 Q50 58 56 53', '#7a5ca8', 3),
    glint('M32 36 Q34 30 40 28'),
  ],
  fruit: [
    cord('M44 30 Q46 16 58 8', WOOD, 5),
    form('M52 18 Q70 6 82 20 Q66 32 52 18 Z', '#7fb069', 'M52 18 Q70 22 82 20 Q66 34 52 18 Z'),
    form(
      'M44 32 C56 20 80 28 76 52 C72 74 54 84 44 80 C34 84 16 74 12 52 C8 28 32 20 44 32 Z',
      '#ee7b4a',
      'M50 30 H84 V84 H40 C66 72 66 46 50 30 Z',
    ),
    glint('M22 50 Q22 38 32 36', 5),
  ],
  lotus: [
    oval(44, 74, 38, 9, { fill: '#8fc6d8', stroke: INK, strokeWidth: 3 }),
    ...[-62, 62, -34, 34, 0].map((turn, i) => petal(turn, ['#b9dcf0', '#b9dcf0', '#d8eef8', '#d8eef8', '#f6fcff'][i])),
    circle(44, 60, 8, { fill: GOLD, stroke: INK, strokeWidth: 3 }),
  ],
  basket: [
    cord('M16 44 C16 6 72 6 72 44', '#b98046', 6),
    group('translate(6 0) scale(0.5)', form('M44 80 C34 58 36 30 44 8 C52 30 54 58 44 80 Z', '#5fa867')),
    form('M38 42 Q40 18 54 14 Q60 30 50 44 Z', '#8fce86', 'M48 14 H62 V46 H48 Z'),
    circle(62, 36, 10, { fill: '#ee7b4a', stroke: INK, strokeWidth: 3 }),
    form('M8 42 H80 L70 80 Q44 86 18 80 Z', '#d8a55e', 'M52 40 H84 V86 H44 Z'),
    pen('M12 54 H76 M15 66 H73 M30 44 L34 80 M44 44 V82 M58 44 L54 80', GOLD_DARK, 3),
  ],
  lesson: [
    form(
      'M44 6 C60 26 74 38 70 58 C66 76 54 82 44 82 C34 82 22 76 18 58 C14 42 32 34 44 6 Z',
      '#f0913c',
      'M48 8 H80 V84 H44 C62 70 62 40 48 8 Z',
    ),
    path('M44 38 C54 50 60 58 56 68 C52 76 36 76 32 68 C28 58 40 52 44 38 Z', { fill: '#ffe08a' }),
    pen('M38 64 Q44 56 50 64', RED, 3),
  ],
  ember: [
    form('M44 8 L76 44 L44 80 L12 44 Z', '#d8552f', 'M46 8 L78 44 L44 82 L40 78 L66 44 Z'),
    path('M44 22 L62 44 L44 66 L26 44 Z', { fill: '#ffb648' }),
    path('M44 32 C50 40 52 46 48 52 Q44 56 40 52 C36 46 42 42 44 32 Z', { fill: '#fff1b8' }),
    glint('M24 40 L36 26', 4),
  ],
};

/**
 * The canvas of the room. The shapes below use fixed numbers, with the window and the stand
 * centred on 230, half the width.
 */
const [WIDE, HIGH] = [460, 460];

/** The background of the cauldron: a round window with the moon, shelves with jars and the stand. */
function room(): Picture {
  // The glow comes in two parts: def has to be among the shapes, and paint is the fill that refers
  // to it. Without def the fill would have no definition.
  const moon = glow('#fffaf0', '#fff0c8', 0.95);
  // Here x is the middle of the jar and y its foot, so a jar stands on a shelf with the same y.
  // The body reaches up to y - 36 and the lid down to y - 35; this overlap of 1 leaves no gap
  // between them.
  const jar = (x: number, y: number, color: string): string =>
    path(`M${x - 15} ${y} Q${x - 22} ${y - 30} ${x - 9} ${y - 36} H${x + 9} Q${x + 22} ${y - 30} ${x + 15} ${y} Z`, {
      fill: color,
    }) + box(x - 10, y - 45, 20, 10, 4, { fill: lighter(color, 0.4) });
  // Here x is the left end and y the upper edge. At 104 wide, the shelf at -8 ends at 96 and the
  // one at 364 ends at 468, so both run past the side of the picture.
  const shelf = (x: number, y: number): string => box(x, y, 104, 9, 4, { fill: '#a97e50' });
  // Painted from back to front. The frame of the window comes after the hills and has no fill, so
  // it covers their edge without hiding the view. The stand is built from its shadow upwards, with
  // ovals that narrow from 196 to 150.
  return picture('alchemy_room', WIDE, HIGH, [
    moon.def,
    circle(230, 186, 158, { fill: '#f7e6bd' }),
    circle(230, 186, 150, { fill: moon.paint }),
    path('M82 210 Q140 160 190 196 Q240 226 292 180 Q340 150 378 206 A158 158 0 0 1 82 210 Z', {
      fill: '#a9cdb9',
      opacity: 0.75,
    }),
    circle(230, 186, 158, { fill: 'none', stroke: '#a97e50', strokeWidth: 9 }),
    shelf(-8, 150),
    jar(26, 150, '#8fb7a6'),
    jar(66, 150, '#d99a6c'),
    shelf(364, 196),
    jar(394, 196, '#b79ac8'),
    jar(434, 196, '#8fb7a6'),
    oval(230, 384, 196, 36, { fill: '#8a6a48', opacity: 0.35 }),
    oval(230, 374, 190, 33, { fill: '#c9a678' }),
    oval(230, 370, 168, 26, { fill: '#e6cda0' }),
    oval(230, 370, 150, 21, { fill: 'none', stroke: '#a97e50', strokeWidth: 2, opacity: 0.6 }),
  ]);
}

/** A bubble around items that float above the chests. */
function bubble(): Picture {
  const light = glow('#ffffff', '#bfe6dc', 0.55);
  // The circle and half of its line reach 49.5 from the middle at 52, which leaves 2.5 free on
  // each side. A larger radius or a thicker line could be cut off at the edge.
  return picture('alchemy_bubble', 104, 104, [
    light.def,
    circle(52, 52, 48, { fill: light.paint, stroke: '#ffffff', strokeWidth: 3, opacity: 0.9 }),
    path('M18 40 Q26 18 48 13', { fill: 'none', stroke: '#ffffff', strokeWidth: 6, 'stroke-linecap': 'round' }),
    circle(80, 78, 5, { fill: '#ffffff' }),
  ]);
}

function wall(): Picture {
  const paint = fade('#f3dfb6', '#ecd2a4', '#dcb98a');
  // The last argument is the area that leaves 20 free on each side: 96 - 40 = 56 wide and 240 - 40
  // = 200 high. The corners, with their radius of 16, stay outside it, so it has to follow any
  // change of the size or the radius.
  return picture(
    'alchemy_wall',
    96,
    240,
    [paint.def, box(0, 0, 96, 240, 16, { fill: paint.paint })],
    [20, 20, 56, 200],
  );
}

/** Pictures of pills, formulas and herbs, and the room with the cauldron. */
export const alchemyArt: Picture[] = [
  ...formulaList.flatMap((one) => [
    picture(`pill_${one.id}`, SIZE, SIZE, pill(one)),
    picture(`formula_${one.id}`, SIZE, SIZE, formula(one)),
  ]),
  ...Object.entries(things).map(([name, shapes]) => picture(`item_alchemy_${name}`, SIZE, SIZE, shapes)),
  room(),
  wall(),
  bubble(),
];
