import { LimitType } from '../../src/shop/shop/rows';
import type { Offer } from '../shop/goods';

const [JADE, PLAN] = [1, 1201];
/** A purchase that a window offers by itself. */
const ELSEWHERE = -9;

/** The second plan of talents. */
export const offers: Offer[] = [
  { id: PLAN, tab: ELSEWHERE, gives: { [PLAN]: 1 }, costs: { [JADE]: 300 }, limit: 1, limitType: LimitType.Once },
];
