import { Refusal } from '../core/Feature';
import type { Stack } from '../items/counts';
import type { Kind, Run } from './Kind';

/** Refuses a claim if there is nothing to give. */
export function orRefuse(goods: Stack[]): Stack[] {
  if (!goods.length) throw new Refusal('暂时无法领取');
  return goods;
}

/** The `bought` member of an activity with a single payment, which is remembered in `recordList`. */
export const boughtOnce =
  (payOf: (run: Run) => number | undefined): NonNullable<Kind['bought']> =>
  (run, { shopId }) => {
    const { recordList } = run.progress;
    if (payOf(run) !== shopId || recordList.includes(shopId)) return false;
    recordList.push(shopId);
    return true;
  };
