import type { CuriosBaseRow } from './rules';

/** The free boxes according to the last update by the server. */
export interface BoxStock {
  resCount: number;
  /** Start of the current regeneration in ms. */
  resLastTime: number;
}

type Boxes = Pick<CuriosBaseRow, 'freeResCD' | 'freeResStockLim' | 'freeResContent' | 'freeResMax'>;

/** Available boxes at a time in ms, and the time of the next one in seconds (0 if the stock is full). */
export function boxesAt(
  { resCount, resLastTime }: BoxStock,
  base: Boxes,
  now: number,
): { ready: number; next: number } {
  const from = Math.floor(resLastTime / 1000);
  const passed = Math.max(0, Math.floor((Math.floor(now / 1000) - from) / base.freeResCD));
  const ready = Math.min(resCount + passed, base.freeResStockLim);
  return { ready, next: ready < base.freeResStockLim ? from + (passed + 1) * base.freeResCD : 0 };
}

/** Number of boxes that can be opened before the limit in the bag is reached. */
export const openable = (ready: number, base: Boxes, held: number): number =>
  Math.min(ready, Math.max(0, Math.ceil((base.freeResMax - held) / base.freeResContent)));

/** Parses the stored order of the boxes. Falls back to the normal order if it is invalid. */
export function boxOrder(stored: string | null, count: number): number[] {
  const places = Array.from({ length: count }, (_, place) => place);
  const order = stored ? stored.split(',').map(Number) : [];
  return order.length === count && places.every((place) => order.includes(place)) ? order : places;
}

/** Puts the tapped box first and moves opened ones to the end in random order. */
export function reorderBoxes(order: readonly number[], tapped: number, count: number, random = Math.random): number[] {
  const list = [...order];
  const at = list.indexOf(tapped);
  if (at > 0) [list[0], list[at]] = [list[at], list[0]];
  const taken = list.splice(0, count);
  while (taken.length) list.push(...taken.splice(Math.floor(random() * taken.length), 1));
  return list;
}
