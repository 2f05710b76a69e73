import { LimitType } from '../../src/shop/shop/rows';
import { forJade, type Offer } from '../shop/goods';
import { CROSS_OPENS, CROSS_TICKET, OPENS, TICKET } from './tables';

export const offers: Offer[] = forJade(1_000_981, OPENS, [
  [TICKET, 1, 30, LimitType.Daily, 5],
  [CROSS_TICKET, 1, 50, LimitType.Daily, 3, CROSS_OPENS],
]);
