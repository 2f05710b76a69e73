/** Stars per row. */
const ROW = 5;

/** Star types of a row. 0 is empty; after every five stars, the next type replaces the previous one from the left. */
export function starKinds(count: number, places = ROW): number[] {
  const kind = Math.ceil(count / places);
  const lit = count - (kind - 1) * places;
  return Array.from({ length: places }, (_, i) => (kind > 0 && i < lit ? kind : Math.max(0, kind - 1)));
}
