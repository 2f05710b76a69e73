import { LimitType } from '../../src/shop/shop/rows';
import { dayOf } from '../core/days';

const monthOf = (ms: number): string => new Date(ms + 8 * 3_600_000).toISOString().slice(0, 7);
/** Week number. Weeks start on Monday; day 0 was a Thursday. */
const weekOf = (ms: number): number => Math.floor((dayOf(ms) + 3) / 7);

const periods: { [type in LimitType]?: (ms: number) => unknown } = {
  [LimitType.Daily]: dayOf,
  [LimitType.Weekly]: weekOf,
  [LimitType.Monthly]: monthOf,
};

/** The limit period that contains a time. Limits without a reset have a single period. */
export const periodOf = (limitType: number | undefined, ms: number): unknown => periods[limitType as LimitType]?.(ms);
