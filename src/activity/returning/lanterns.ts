/** Where the lanterns of the missed days hang on their two cords, by the middle of their tops. */
export const LANTERNS: readonly (readonly [x: number, y: number])[] = [0, 1].flatMap((row) =>
  Array.from({ length: 7 }, (_, i): [number, number] => {
    const x = 60 + i * 90;
    return [x, 24 + row * 118 + sag(x)];
  }),
);

/** The cord hangs deepest in the middle. */
export function sag(x: number): number {
  const share = x / 660;
  return 4 * 34 * share * (1 - share);
}
