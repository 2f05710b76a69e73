interface Place {
  x: number;
  y: number;
}

/** Basis vectors of the slanted grid: right and down. */
const A = { x: 80 * Math.cos(Math.PI / 6), y: 40 };
const B = { x: -30, y: 60 * Math.cos(Math.PI / 6) };
const DIRECTIONS = [
  [0, -1],
  [1, 0],
  [0, 1],
  [-1, 0],
] as const;

/** Positions around a centre as an outward spiral, with sides of 1, 1, 2, 2, 3, 3 … steps. */
export function GetMatrixPos(count: number): Place[] {
  const places: Place[] = [{ x: 0, y: 0 }];
  for (let run = 0; places.length < count; run++) {
    const [right, down] = DIRECTIONS[run % 4];
    for (let step = 0; step <= run >> 1; step++) {
      const { x, y } = places.at(-1)!;
      places.push({ x: x + right * A.x + down * B.x, y: y + right * A.y + down * B.y });
    }
  }
  return places.slice(0, count);
}
