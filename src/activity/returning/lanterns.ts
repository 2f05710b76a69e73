/** Positions of the lanterns on two strings (centre of their top edges). */
export const LANTERNS: readonly (readonly [x: number, y: number])[] = [0, 1].flatMap((row) =>
  Array.from({ length: 7 }, (_, i): [number, number] => {
    const x = 60 + i * 90;
    return [x, 24 + row * 118 + sag(x)];
  }),
);

/** Vertical sag of the string in px. */
export function sag(x: number): number {
  const share = x / 660;
  return 4 * 34 * share * (1 - share);
}

/** Length in px by which the strings extend beyond the lanterns on both sides, and height that this needs above them. */
export const [STRING_END, STRING_TOP] = [150, 40];
