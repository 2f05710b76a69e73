/** So many stars lie in a row. */
const ROW = 5;

/** The kind of each star in a row: 0 is empty, and every five stars the next kind begins to take the places of the one before. */
export function starKinds(count: number, places = ROW): number[] {
  const kind = Math.ceil(count / places);
  const lit = count - (kind - 1) * places;
  return Array.from({ length: places }, (_, i) => (kind > 0 && i < lit ? kind : Math.max(0, kind - 1)));
}
