import type { DisplayObject } from '../../../engine';

export interface CardFace extends DisplayObject {
  init(card: { num: number; type: number }): void;
}

/** Rotation of fanned cards in degrees, by combination. */
const ANGLES: Readonly<Record<number, readonly number[]>> = {
  2: [-12, 12],
  3: [-15, 0, 15],
  4: [-20, -7, 7, 20],
  5: [-20, -7, 7, 20],
  6: [-22, -11, 0, 11, 22],
  7: [-24, -14.4, -4.8, 4.8, 14.4, 24],
  8: [-24, -16, -8, 0, 8, 16, 24],
  9: [-28, -20, -12, -4, 4, 12, 20, 28],
};
/** First combination that is shown as a row, with its groups at two heights. */
const FIRST_ROW = 10;
const ROWS: Readonly<Record<number, readonly number[]>> = {
  10: [14, 14, 0, 0],
  11: [0, 0, 14, 14, 0, 0],
  12: [0, 0, 14, 14, 0, 0, 14, 14],
  13: [14, 14, 14, 0, 0, 0],
  14: [14, 14, 14, 0, 0],
};
const STEP = 20;
/** Distance in px between small cards, whose corners must be visible. */
export const WIDE_STEP = 34;

/** Arranges the cards of a combination, starting at the position of the first one. */
export const CardLayout = {
  layout<Item extends CardFace>(
    id: number,
    type: number,
    numbers: readonly number[],
    items: readonly Item[],
    step = STEP,
  ): Item[] {
    const { x = 0, y = 0 } = items[0] ?? {};
    const isRow = id >= FIRST_ROW;
    const first = x - (step * (items.length - 1)) / 2;
    for (const [i, item] of items.entries()) {
      item.init({ num: numbers[i], type });
      if (type) continue;
      item.x = isRow ? first + step * i : x;
      item.y = isRow ? y + (ROWS[id]?.[i] ?? 0) : y;
      item.rotation = isRow ? 0 : (ANGLES[id]?.[i] ?? 0);
    }
    return [...items];
  },
};
