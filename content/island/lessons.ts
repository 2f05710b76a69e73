/*
 * Composes the four help pictures from the map's own pictures, so a change to a tile or building
 * shows up here as well. A scene lays land tiles, then camp marks, then its things, all in map
 * coordinates, and scales the whole down once. Everything is drawn at load.
 */
import { CoordinateUtil } from '../../src/battle/map/tiles/CoordinateUtil';
import { box, fade, group, type Picture, picture, stroke } from '../art/draw';
import { INK, round, solid } from '../rigs/ink';
import { ground } from './ground';
import { places } from './places';

/** Pictures of the help page about the war. They show the map itself, drawn smaller. */
const [WIDE, HIGH, SIZE] = [536, 304, 0.5];
/**
 * Half the width and half the height of a tile's surface, 180 × 156; they must agree with the
 * tiles or gaps appear.
 */
const [OUTER, INNER] = [90, 78];

const known = new Map([...ground, ...places].map((one) => [one.name, one]));

type Spot = readonly [column: number, row: number];
const middleOf = ([col, row]: Spot) => CoordinateUtil.oddqToPoint({ col, row }, OUTER, INNER);

/** A picture with the middle of its lower edge at a cell. */
function on(name: string, spot: Spot, { scale = 1, up = 0 } = {}): string {
  // Looked up by name, so a renamed picture stops the load with the error below instead of leaving
  // a hole in a scene.
  const drawn = known.get(name);
  if (!drawn) throw new Error(`There is no picture ${name}`);
  const { x, y } = middleOf(spot);
  // For qi_1, 64 × 88, at scale 1.6 and up 30, the top left corner is x - 51.2, y - 140.8 - 30. A
  // negative up moves a picture down.
  return group(
    `translate(${x - (drawn.width * scale) / 2} ${y - drawn.height * scale - up}) scale(${scale})`,
    drawn.svg,
  );
}

interface Scene {
  /** Cells of the first and of the second camp. */
  own?: readonly Spot[];
  others?: readonly Spot[];
  things: string[];
}

const columns = 8;
const rows = 6;
const sea = fade('#7cc8e4', '#4f9fcb');

const scene = (name: string, { own = [], others = [], things }: Scene): Picture => {
  // Counts row by row: index 10 becomes column 2, row 1.
  const cells = Array.from({ length: columns * rows }, (_, i): Spot => [i % columns, Math.floor(i / columns)]);
  // Tiles cover the edges of those behind them.
  cells.sort((a, b) => middleOf(a).y - middleOf(b).y);
  // Cuts off three corners, 10 of the 48 cells, and leaves the sea visible there.
  const isLand = ([x, y]: Spot): boolean => !(x + y < 2 || (x > 4 && y > 4) || (x > 5 && y < 2));
  // Lowers a picture by half a surface so that its centre, not its lower edge, is at the cell. The
  // tile caodi also has an edge of 36 px: its top is at y - 192 + 114 = y - 78, the same as for a
  // mark, y - 156 + 78.
  const flat = (picture: string, spots: readonly Spot[]): string[] =>
    spots.map((spot) => on(picture, spot, { up: -INNER - (picture === 'caodi' ? 36 : 0) }));
  // The clip is named after the scene to keep its id distinct. Its group is opened here by hand
  // and closed by the last part, so what lies between must stay in order.
  return picture(name, WIDE, HIGH, [
    sea.def,
    `<clipPath id="${name}"><rect width="${WIDE}" height="${HIGH}" rx="12"/></clipPath><g clip-path="url(#${name})">`,
    box(0, 0, WIDE, HIGH, 0, { fill: sea.paint }),
    group(
      `translate(-14 -74) scale(${SIZE})`,
      ...flat('caodi', cells.filter(isLand)),
      ...flat('wdbh_zjm_bm_dik1', own),
      ...flat('wdbh_zjm_bm_dik2', others),
      ...things,
    ),
    '</g>',
  ]);
};

/** Path of a march from one cell to another. */
const way = (from: Spot, to: Spot): string => {
  const [a, b] = [middleOf(from), middleOf(to)];
  const line = `M${a.x} ${a.y} L${b.x} ${b.y}`;
  // Both lines share one dash pattern, so each orange dash sits on a white one with a rim of 3 px.
  return (
    stroke(line, '#ffffff', 18, { strokeDasharray: '2 32' }) + stroke(line, '#ffb52e', 12, { strokeDasharray: '2 32' })
  );
};

/** The player's head in the frame of his camp. */
const player = (spot: Spot, up = 0): string => {
  const { x, y } = middleOf(spot);
  const face =
    solid(round(0, 2, 22, 22), '#f6d5ae', '', 3) +
    solid('M-25 -2 C-24 -34 24 -34 25 -2 C10 -12 -10 -12 -25 -2 Z', '#3b3440', '', 3) +
    solid(round(0, -30, 8, 8), '#3b3440', '', 3) +
    stroke('M-8 4 V8 M8 4 V8 M-5 15 Q0 18 5 15', INK, 3);
  // The frame is 96 high with its ring centred 42 below its top, hence 96 - 42 = 54. It follows
  // the face so that the ring, 31 inside, covers the rim of the disc of radius 32.
  return (
    group(`translate(${x} ${y - up - 54})`, solid(round(0, 0, 32, 32), '#8fd3e8', '', 0), face) +
    on('wdbh_zjm_bm_tx1', spot, { up })
  );
};

/**
 * Shares no cell with field, so the marks of two camps don't overlap. Both lists hold land cells
 * only; scene doesn't check that.
 */
const home: Spot[] = [
  [0, 2],
  [1, 1],
  [1, 2],
  [2, 1],
  [2, 2],
  [2, 3],
  [1, 3],
];
const field: Spot[] = [
  [4, 1],
  [5, 1],
  [5, 2],
  [6, 2],
  [4, 2],
  [5, 3],
  [4, 3],
  [6, 3],
  [3, 2],
  [3, 1],
];

const fort = on('island_fort_1_2', [1, 3], { scale: 0.82 });
const mine = on('island_mine2_1', [5, 3], { up: -30 });

/**
 * Things are drawn in the order listed, so a way comes first and runs beneath the buildings. The
 * last lesson reverses the way of the first: the march comes from the field to the fort.
 */
export const lessons: Picture[] = [
  scene('island_lesson_1', {
    own: home,
    things: [way([1, 3], [5, 3]), fort, mine, on('wdbh_team', [3, 3], { up: -10 }), player([3, 3], 46)],
  }),
  scene('island_lesson_2', {
    own: [...home, ...field],
    things: [fort, mine, on('qi_1', [5, 2], { up: 30, scale: 1.6 }), player([4, 3], -30)],
  }),
  scene('island_lesson_3', {
    own: [...home, ...field],
    things: [
      on('island_altar1_1', [1, 3]),
      on('island_mine4_1', [5, 3], { up: -30 }),
      on('qi_1', [3, 2], { scale: 1.4 }),
    ],
  }),
  scene('island_lesson_4', {
    own: home,
    others: field,
    things: [way([5, 3], [1, 3]), fort, mine, on('qi_2', [5, 2], { up: 30, scale: 1.6 }), player([3, 3], 0)],
  }),
];
