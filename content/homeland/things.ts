/*
 * Draws the bag pictures of the homeland: materials, packs, the any-piece, and two tokens for each
 * building design. Parts are SVG strings laid over each other in order, so a later one covers an
 * earlier one. The prefix home_ plus the given name forms the picture's name, which has to match
 * the icon fields in the homeland tables.
 */
import { group, type Picture, picture } from '../art/draw';
import { signs } from '../art/signs';
import { lighter, line, round, shine, solid } from '../rigs/ink';
import { designs, frameOf } from './buildings';

/** An item for the bag, 88 × 88. */
const thing = (name: string, ...parts: string[]): Picture => picture(`home_${name}`, 88, 88, parts);

/**
 * The point is the upper left end of the bark. The pale cut face is drawn after the bark so that
 * it covers the bark's left edge, and the ring goes on last.
 */
const log = (x: number, y: number): string =>
  solid(`M${x} ${y} L${x + 38} ${y - 18} Q${x + 48} ${y - 8} ${x + 42} ${y + 2} L${x + 4} ${y + 20} Z`, '#b07a50') +
  solid(round(x + 2, y + 10, 10, 11), '#f0cf9c') +
  line(round(x + 2, y + 10, 4.5, 5), '#b07a50', 2);

/**
 * The lower edge repeats the curve of the upper one 30 further down, so tiles of the same shape
 * overlap neatly when drawn in turn.
 */
const roofTile = (x: number, y: number, color: string): string =>
  solid(
    `M${x} ${y} Q${x + 16} ${y - 16} ${x + 32} ${y} L${x + 32} ${y + 30} Q${x + 16} ${y + 16} ${x} ${y + 30} Z`,
    color,
    shine(`M${x + 5} ${y} Q${x + 10} ${y - 7} ${x + 15} ${y - 8} V${y + 20} L${x + 5} ${y + 26} Z`, 0.3),
  );

/**
 * The marks are joined on after the sheet, so they lie on top of it. Their coordinates are those
 * of the whole 88 × 88 picture, not of the sheet.
 */
const paper = (color: string, ...on: string[]): string =>
  solid('M16 20 Q30 12 44 18 Q58 24 72 15 L70 68 Q58 76 44 70 Q30 64 18 74 Z', color) + on.join('');

const materials = [
  thing('wood', log(18, 52), log(26, 32), log(34, 58)),
  thing(
    'stone',
    solid('M12 58 L24 34 L50 28 L76 44 L72 66 L36 76 Z', '#a9b6b4', shine('M24 34 L50 28 L76 44 L46 50 Z', 0.4)),
    line('M46 50 L38 75 M46 50 L74 45', '#7d8b8a', 2.6),
  ),
  thing('tile', roofTile(10, 28, '#3e9e8c'), roofTile(44, 24, '#55b3a0'), roofTile(28, 44, '#6cc4b0')),
  thing(
    'silk',
    solid('M14 32 Q44 18 74 32 V62 Q44 76 14 62 Z', '#f2a3b6', shine('M20 32 Q44 21 68 32 L68 38 Q44 28 20 38 Z')),
    solid(round(14, 47, 7, 15), '#f9cdd7'),
    line('M30 46 q8 -8 14 0 t14 0 M30 56 q8 -8 14 0 t14 0', '#fff3d0', 3),
  ),
  thing(
    'shell',
    solid(
      'M44 76 C14 66 8 36 22 20 Q34 8 44 14 Q54 8 66 20 C80 36 74 66 44 76 Z',
      '#f7d9a4',
      shine('M22 28 Q28 16 38 20 Q28 34 30 56 Q20 44 22 28 Z'),
    ),
    line('M44 72 V18 M44 72 Q26 50 28 22 M44 72 Q62 50 60 22', '#c98f58', 3),
  ),
  thing(
    'brush',
    line('M66 12 L36 50', '#3a332a', 13),
    line('M66 12 L36 50', '#4f9a8a', 8),
    solid('M40 44 L30 36 Q16 50 14 74 Q36 70 42 56 Z', '#fff3dc'),
    solid('M14 74 Q16 62 22 56 Q28 62 32 66 Q24 73 14 74 Z', '#6a5a9a'),
    solid(round(64, 62, 6, 6), '#f2c75c', '', 2),
    solid(round(52, 74, 4, 4), '#f08aa0', '', 2),
  ),
  thing(
    'deed',
    paper('#fff0cc', line('M28 32 H60 M28 42 H56 M28 52 H48', '#a0764f', 3.4), solid(round(58, 58, 10, 10), '#d9533f')),
  ),
  thing(
    'clue',
    paper(
      '#e7d2a0',
      line('M26 62 L38 40 L50 52 L62 28', '#9a6a48', 3.4, { strokeDasharray: '6 5' }),
      line('M58 24 l8 8 M66 24 l-8 8', '#c9453a', 4),
    ),
  ),
  thing(
    'scroll',
    solid('M20 24 H68 V66 H20 Z', '#f7e3b4'),
    solid('M12 18 H26 V72 H12 Z', '#7a5a9a'),
    solid('M62 18 H76 V72 H62 Z', '#7a5a9a'),
    line('M32 56 L40 40 L46 50 L54 34', '#4f8f7a', 3.6),
  ),
  thing('map', signs.map[1]),
];

/**
 * One outline for both the building pieces and the any-piece, so they read as the same kind of
 * thing in the bag.
 */
const SHARD = 'M12 26 L30 10 L58 8 L78 30 L72 62 L48 80 L20 72 Z';

/**
 * Fits a design into a room centred on x and y; an unknown id gives an empty string. Of the width,
 * 40 is not counted, so wide art may reach past the room: a frame of 240 × 200 in a room of 84
 * gets scale 84 / 200 = 0.42 and is 100.8 wide. SVG applies the transforms from right to left:
 * first the shift by the anchor, then the scale, then the move into place.
 */
const scaled = (id: number, room: number, x: number, y: number): string => {
  const design = designs.find((one) => one.id === id);
  if (!design) return '';
  const { width, height, anchor } = frameOf(design);
  const scale = room / Math.max(width - 40, height);
  return group(
    `translate(${x - (width * scale) / 2} ${y - (height * scale) / 2}) scale(${scale}) translate(${anchor.join(' ')})`,
    design.svg,
  );
};

/** A small picture of a building, and the same on a broken piece of jade. */
const tokens = designs.flatMap(({ id }) => [
  picture(`home_icon_${id}`, 88, 88, scaled(id, 84, 44, 44)),
  picture(`home_piece_${id}`, 88, 88, [
    solid(SHARD, '#bfe3cf', shine('M16 28 L32 14 L56 12 L40 24 L26 60 L22 66 Z', 0.5)),
    scaled(id, 58, 44, 43),
  ]),
]);

/**
 * Uses the shard without a building on it; the star takes the place of the design.
 */
const any = thing(
  'any',
  solid(SHARD, '#d9c5f0', shine('M16 28 L32 14 L56 12 L40 24 L26 60 L22 66 Z', 0.5)),
  solid('M44 22 L50 37 L66 38 L53 48 L58 64 L44 55 L30 64 L35 48 L22 38 L38 37 Z', lighter('#f2c75c', 0.2)),
);

/** A tied bundle in the colour of what is in it. */
const packs = Object.entries({ wood: '#b07a50', stone: '#a9b6b4', tile: '#55b3a0', silk: '#f2a3b6' }).map(
  ([name, color]) =>
    thing(
      `pack_${name}`,
      solid('M30 30 L22 12 L36 18 L44 8 L52 18 L66 12 L58 30 Z', lighter(color, 0.25)),
      solid(
        'M30 32 Q8 46 12 66 Q16 80 44 80 Q72 80 76 66 Q80 46 58 32 Z',
        color,
        shine('M30 36 Q14 48 17 64 L26 62 Q24 48 34 38 Z', 0.35),
      ),
      line('M28 32 H60', '#f2c75c', 7),
      solid(round(44, 57, 12, 12), '#fff0cc', '', 2),
      line('M44 50 V57 L49 61', '#a0764f', 3),
    ),
);

/**
 * The packs reuse the main colours of the materials above, and their names, such as
 * home_pack_wood, are the ones the pack items ask for.
 */
export const bag: Picture[] = [...materials, ...packs, any, ...tokens];
