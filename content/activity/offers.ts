/*
 * Passes the offers of the activities on under the name offers.
 */
import { eventOffers } from './events';

export const offers = eventOffers;
