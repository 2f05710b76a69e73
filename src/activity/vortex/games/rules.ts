/** Result of a hit. */
export enum Grade {
  Best = 0,
  Good = 1,
  Miss = 2,
}

const FULL = 10_000;

/** All positions and widths are in 1/10000 of the track. */
export function gradeAt(cursor: number, middle: number, [best, good]: readonly number[]): Grade {
  const off = Math.abs(cursor - middle);
  return off <= best / 2 ? Grade.Best : off <= good / 2 ? Grade.Good : Grade.Miss;
}

/** Random centre of the zones that keeps both inside the track. */
export function middleOf(good: number, random: () => number = Math.random): number {
  const least = Math.ceil(good / 2);
  return least + Math.floor((FULL - 2 * least + 1) * random());
}

/** Cursor speed in px/s for the shark's health. */
export const speedAt = (speeds: readonly (readonly [health: number, speed: number])[], health: number): number =>
  (speeds.find(([upTo]) => upTo >= health) ?? speeds.at(-1))?.[1] ?? 0;

const SWAPS = 9;

/** Position of each shell after each step. Every step swaps two shells. */
export function shuffle(random: () => number = Math.random): number[][] {
  const rows = [[0, 1, 2]];
  for (let i = 0; i < SWAPS; i++) {
    const row = [...rows[i]];
    const one = Math.floor(3 * random());
    const other = (one + 1 + Math.floor(2 * random())) % 3;
    [row[one], row[other]] = [row[other], row[one]];
    rows.push(row);
  }
  return rows;
}
