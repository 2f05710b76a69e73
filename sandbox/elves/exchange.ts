/*
 * Converts the surplus pieces of the requested elves into a reward. Amounts come from sparePieces
 * and the player's own item counts, so a request can choose ids but not quantities.
 */
import { sparePieces, worthOf } from '../../src/growth/elves/exchange/spare';
import { type Feature, Refusal } from '../core/Feature';
import { ids } from '../core/fields';
import { countOf, give, take } from '../items/counts';

/** Exchanges surplus pieces that no elf needs for dust. */
export const exchange: Feature['requests'] = {
  elfDecompose(context, fields) {
    const tables = context.tables;
    const chosen = new Set(ids(fields.ids));
    const spares = sparePieces(tables, context.player.elves.owned, (item) => countOf(context, item)).filter(({ id }) =>
      chosen.has(id),
    );
    if (!spares.length) throw new Refusal('没有可以分解的碎片');
    // Spares are chosen by id but paid for with the item pieceId.
    take(
      context,
      spares.map(({ pieceId: id, count }) => ({ id, count })),
    );
    return { rewardInfo: give(context, worthOf(tables, spares)) };
  },
};
