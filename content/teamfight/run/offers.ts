import { LimitType } from '../../../src/shop/shop/rows';
import { forJade, type Offer } from '../../shop/goods';
import { EXTRA_TICKET, OPENS, SEVERAL_OPENS, TICKET } from './tables';

export const offers: Offer[] = forJade(1_003_211, OPENS, [
  [TICKET, 1, 60, LimitType.Daily, 2],
  [EXTRA_TICKET, 1, 80, LimitType.Daily, 2, SEVERAL_OPENS],
]);
