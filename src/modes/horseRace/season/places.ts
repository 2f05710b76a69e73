/** Ranks by the players' levels, best first. All players at the highest level share rank 1, and the others follow. */
export function placesOf(levels: readonly number[], top: number): number[] {
  const first = levels.filter((level) => level === top).length;
  return levels.map((level, i) => (level === top ? 1 : i + (first ? 2 - first : 1)));
}
