import { group, oval, path } from '../art/draw';
import { darker, INK, lighter, line, round, solid } from '../rigs/ink';

// Buildings are seen from above their front corner. The origin is the centre of their footprint. `a` goes to the lower right and `b` to the
// lower left, both in tiles; `z` goes up, in px.

const [WIDE, HIGH] = [32, 16];
const PEN = 2.2;

export type Spot = readonly [a: number, b: number, z: number];
/** The edges of a rectangle on the ground: from a1 to a2 and from b1 to b2. */
export type Sides = readonly [a1: number, b1: number, a2: number, b2: number];

export const at = (a: number, b: number, z = 0): string =>
  `${((a - b) * WIDE).toFixed(1)} ${((a + b) * HIGH - z).toFixed(1)}`;

/** Sides of a square around the middle. */
export const around = (half: number, other = half): Sides => [-half, -other, half, other];

const face = (spots: readonly Spot[]): string => `M${spots.map((spot) => at(...spot)).join(' L')} Z`;
export const flat = (spots: readonly Spot[], fill: string, opacity?: number): string =>
  path(face(spots), { fill, opacity });

/** The soft shadow of a rectangular object, to its right. */
export const shadow = ([a1, b1, a2, b2]: Sides, reach = 0.5): string =>
  flat(
    [
      [a1, b1, 0],
      [a2 + reach, b1 - reach * 0.3, 0],
      [a2 + reach, b2 - reach * 0.3, 0],
      [a2, b2, 0],
      [a1, b2, 0],
    ],
    '#24402f',
    0.22,
  );

/** A block, lit from the left. Walls below a roof have no top. */
export function block(
  [a1, b1, a2, b2]: Sides,
  low: number,
  high: number,
  color: string,
  pen = PEN,
  hasTop = true,
): string {
  const left = face([
    [a1, b2, low],
    [a2, b2, low],
    [a2, b2, high],
    [a1, b2, high],
  ]);
  const right = face([
    [a2, b2, low],
    [a2, b1, low],
    [a2, b1, high],
    [a2, b2, high],
  ]);
  const top = face([
    [a1, b1, high],
    [a2, b1, high],
    [a2, b2, high],
    [a1, b2, high],
  ]);
  return (
    solid(left, lighter(color, 0.08), '', pen) +
    solid(right, darker(color, 0.22), '', pen) +
    (hasTop ? solid(top, lighter(color, 0.32), '', pen) : '')
  );
}

/** An object on the left side of a block, such as a door or window. `x` is the distance from its left end in tiles. */
export const onLeft = ([a1, , , b2]: Sides, x: number, wide: number, low: number, high: number, fill: string): string =>
  solid(
    face([
      [a1 + x, b2, low],
      [a1 + x + wide, b2, low],
      [a1 + x + wide, b2, high],
      [a1 + x, b2, high],
    ]),
    fill,
    '',
    PEN * 0.8,
  );

/** Like `onLeft`, for the right side. `x` is the distance from the front corner in tiles. */
export const onRight = (
  [, , a2, b2]: Sides,
  x: number,
  wide: number,
  low: number,
  high: number,
  fill: string,
): string =>
  solid(
    face([
      [a2, b2 - x, low],
      [a2, b2 - x - wide, low],
      [a2, b2 - x - wide, high],
      [a2, b2 - x, high],
    ]),
    fill,
    '',
    PEN * 0.8,
  );

const xy = (a: number, b: number, z: number): [number, number] => [(a - b) * WIDE, (a + b) * HIGH - z];

/** A roof with upturned corners that ends in a ridge or, on a square building, in a point. */
export function roof([a1, b1, a2, b2]: Sides, low: number, rise: number, color: string): string {
  const [wide, deep] = [a2 - a1, b2 - b1];
  const ridge = Math.abs(wide - deep) / 2;
  const [ma, mb] = [(a1 + a2) / 2, (b1 + b2) / 2];
  const [da, db] = wide > deep ? [ridge, 0] : [0, ridge];
  const start = xy(ma - da, mb - db, low + rise);
  const end = xy(ma + da, mb + db, low + rise);
  const tip = Math.min(9, 4 + rise * 0.1);
  const leftCorner = xy(a1, b2, low + tip);
  const front = xy(a2, b2, low + tip * 0.6);
  const rightCorner = xy(a2, b1, low + tip);
  // The eaves curve down between the corners, and the slopes are concave.
  const bend = (from: readonly number[], to: readonly number[], sag: number): string =>
    `Q${((from[0] + to[0]) / 2).toFixed(1)} ${((from[1] + to[1]) / 2 + sag).toFixed(1)} ${to[0].toFixed(1)} ${to[1].toFixed(1)}`;
  const nearLeft = wide > deep ? start : end;
  const d = (from: readonly number[], ...rest: string[]): string =>
    `M${from[0].toFixed(1)} ${from[1].toFixed(1)} ${rest.join(' ')} Z`;
  const sag = rise * 0.2;
  // On a long roof, one slope is a triangle and the other one ends in the ridge.
  const left = d(
    leftCorner,
    bend(leftCorner, front, 5),
    bend(front, end, sag),
    wide > deep ? `L${start.join(' ')}` : '',
    bend(nearLeft, leftCorner, sag),
  );
  const rightEnd = wide > deep ? end : start;
  const right = d(
    front,
    bend(front, rightCorner, 5),
    bend(rightCorner, rightEnd, sag),
    wide > deep ? '' : `L${end.join(' ')}`,
    bend(end, front, sag),
  );
  const ribs = [0.25, 0.5, 0.75].flatMap((share) => {
    const on = (from: readonly number[], to: readonly number[]) => [
      from[0] + (to[0] - from[0]) * share,
      from[1] + (to[1] - from[1]) * share + 4,
    ];
    const up = (from: readonly number[], to: readonly number[]) =>
      line(`M${from.map((v) => v.toFixed(1)).join(' ')} ${bend(from, to, sag)}`, darker(color, 0.3), 1.4, {
        opacity: 0.55,
      });
    const along = (s: readonly number[], e: readonly number[]) => [
      s[0] + (e[0] - s[0]) * share,
      s[1] + (e[1] - s[1]) * share,
    ];
    return [up(on(leftCorner, front), along(nearLeft, end)), up(on(front, rightCorner), along(end, rightEnd))];
  });
  const knob =
    start[0] === end[0]
      ? solid(round(start[0], start[1] - 4, 4.5, 6), '#f2cf7a', '', PEN)
      : line(`M${start.join(' ')} L${end.join(' ')}`, darker(color, 0.35), 5);
  return solid(left, lighter(color, 0.12), '', PEN) + solid(right, darker(color, 0.14), '', PEN) + ribs.join('') + knob;
}

/** A post. */
export const post = (a: number, b: number, low: number, high: number, color: string, wide = 6): string => {
  const [x, y] = xy(a, b, low);
  return (
    line(`M${x} ${y} V${y - (high - low)}`, INK, wide + 3, { strokeLinecap: 'butt' }) +
    line(`M${x} ${y} V${y - (high - low)}`, color, wide, { strokeLinecap: 'butt' })
  );
};

/** Places a front-view drawing on the ground. */
export const stand = (a: number, b: number, z: number, size: number, ...drawing: string[]): string => {
  const [x, y] = xy(a, b, z);
  return group(`translate(${x.toFixed(1)} ${y.toFixed(1)}) scale(${size})`, ...drawing);
};

/** A round shadow below a single object. */
export const spot = (r: number, x = 4, y = 2): string => oval(x, y, r, r * 0.46, { fill: '#24402f', opacity: 0.24 });

export const walls = (sides: Sides, low: number, high: number, color: string): string =>
  block(sides, low, high, color, PEN, false);
