/*
 * Sells batches of random rewards from a limited stock, for keys or for jade. The operation checks
 * price, batch size and stock, takes the payment, counts the batch and then opens the doors one
 * after another. `progress.record` holds the doors opened so far, `progress.records` the wins of
 * each extra reward by its key.
 */
import { OPEN, Payment, TIMES, TREASURY, type TreasuryRow, tiersOf } from '../../../src/activity/treasury/rules';
import { Refusal } from '../../core/Feature';
import { pick } from '../../core/pick';
import { type Stack, take } from '../../items/counts';
import { findsIn } from '../finds';
import type { Kind, Run } from '../Kind';

const ALL = 10_000;

const rowOf = ({ context, row }: Run): TreasuryRow => context.row('Activity16Config', row.id)!;

/** Opens a door with the probabilities shown to the player. Sometimes also gives keys. */
function openDoor({ context, progress }: Run, row: TreasuryRow): Stack[] {
  const { random } = context;
  const { id, count } = pick(random, pick(random, tiersOf(row), ({ weight }) => weight).reward);
  const extras = Object.entries(row.extraRewards).flatMap(([key, extra]) => {
    const won = progress.records[+key] ?? 0;
    // `weight` is a share of 10000: with 500, draws below 0.05 win. Wins are stored at once, so a
    // cap reached by one door binds the next door of the same batch.
    if (!extra || won >= extra.maxNum || random() * ALL >= extra.weight) return [];
    progress.records[+key] = won + 1;
    return [{ id: row.cost.id, count: extra.count }];
  });
  return [{ id, count }, ...extras];
}

/** Doors that the player opens with keys until all rewards are taken. */
export const treasury: Kind = {
  type: TREASURY,
  operate: {
    [OPEN](run, times, payment) {
      const { context, progress } = run;
      const row = rowOf(run);
      const price = payment === Payment.Jade ? row.diamondCost : row.cost;
      if (!price || !TIMES.some((one) => one === times)) throw new Refusal('参数错误');
      const left = row.count - progress.record;
      // A batch is never cut down: with 5 left, 10 are refused.
      if (times > left) throw new Refusal(left > 0 ? `宝库里只剩${left}份宝贝了` : '宝库里的宝贝已经取完');
      take(context, [{ id: price.id, count: price.count * times }]);
      progress.record += times;
      return Array.from({ length: times }, () => openDoor(run, row)).flat();
    },
  },
  finds: (run, chests) => findsIn(run, chests, rowOf(run).finds),
};
