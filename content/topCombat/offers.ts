/*
 * Sells the ladder's ticket for jade, with a daily limit.
 */
import { LimitType } from '../../src/shop/shop/rows';
import { forJade } from '../shop/goods';
import { TICKET } from './tables';

export const offers = forJade(1_000_191, 25, [[TICKET, 1, 40, LimitType.Daily, 5]]);
