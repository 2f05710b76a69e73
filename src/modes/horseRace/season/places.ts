/** Places by the riders' levels, best first. All who have reached the top level share the first place; the others count on from there. */
export function placesOf(levels: readonly number[], top: number): number[] {
  const first = levels.filter((level) => level === top).length;
  return levels.map((level, i) => (level === top ? 1 : i + (first ? 2 - first : 1)));
}
