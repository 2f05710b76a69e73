/*
 * Lists both arena tickets for sale with daily limits; the second has its own opening level,
 * CROSS_OPENS.
 */
import { LimitType } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import { forJade, type Offer } from '../shop/goods';
import { CROSS_OPENS, CROSS_TICKET, OPENS } from './tables';

export const offers: Offer[] = forJade(1_000_981, OPENS, [
  [Item.ArenaTicket, 1, 30, LimitType.Daily, 5],
  [CROSS_TICKET, 1, 50, LimitType.Daily, 3, CROSS_OPENS],
]);
