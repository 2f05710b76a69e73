import { LimitType } from '../../src/shop/shop/rows';
import type { Offer } from '../kit';
import { forJade } from '../shop/goods';
import { HELPERS } from './stages';

const [SMALL_PILL, LARGE_PILL] = HELPERS;

/** Pills that increase the chance of reaching the next stage. */
export const offers: Offer[] = forJade(1_000_121, 10, [
  [SMALL_PILL, 1, 60, LimitType.Weekly, 5],
  [LARGE_PILL, 1, 110, LimitType.Weekly, 3],
]);
