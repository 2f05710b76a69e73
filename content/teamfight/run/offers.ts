/*
 * Offers the team fight ticket and the multiplier for jade under daily limits; the multiplier also
 * passes SEVERAL_OPENS.
 */
import { LimitType } from '../../../src/shop/shop/rows';
import { Item } from '../../kit';
import { forJade, type Offer } from '../../shop/goods';
import { OPENS, SEVERAL_OPENS } from './tables';

export const offers: Offer[] = forJade(1_003_211, OPENS, [
  [Item.TeamFightTicket, 1, 60, LimitType.Daily, 2],
  [Item.Multiplier, 1, 80, LimitType.Daily, 2, SEVERAL_OPENS],
]);
