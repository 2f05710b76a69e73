/*
 * `progress.record` sums up what the player has spent here in `LETTER`, and `checkOffer` opens a
 * layer of goods once the sum reaches its `from`.
 */
import { EXCHANGE, LETTER } from '../../../src/activity/season/rows';
import { layersOf } from '../../../src/activity/season/rules';
import { Refusal } from '../../core/Feature';
import type { Kind } from '../Kind';

/** A shop that unlocks more goods as the player spends more there. */
export const seasonExchange: Kind = {
  type: EXCHANGE,
  checkOffer({ context, row, progress }, shopId) {
    const layer = layersOf(context.tables, row.id).find(({ shopIds }) => shopIds.includes(shopId));
    // Goods that belong to no layer are refused as well.
    if (!layer || layer.from > progress.record) throw new Refusal('这件商品还没有开放');
  },
  bought({ context, progress }, { shopId, count }) {
    const { cost = [] } = context.row('ShopConfig', shopId) ?? {};
    // Other currencies add nothing. Two goods at 30 each add 60.
    const price = cost.find(({ id }) => id === LETTER)?.count ?? 0;
    progress.record += price * count;
    return price > 0;
  },
};
