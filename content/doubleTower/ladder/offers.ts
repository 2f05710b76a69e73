/*
 * Offers the ticket for jade with a daily limit, tied to the ranked opening day.
 */
import { LimitType } from '../../../src/shop/shop/rows';
import { Item } from '../../kit';
import { forJade, type Offer } from '../../shop/goods';
import { RANKED_OPENS } from './tables';

export const offers: Offer[] = forJade(1_003_314, RANKED_OPENS, [[Item.DoubleTowerTicket, 1, 50, LimitType.Daily, 3]]);
