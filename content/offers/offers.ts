/*
 * Joins the first offers and the chain offers into one list.
 */
import { chainOffers } from './chains';
import { firstOffers } from './firsts';

/**
 * The order is kept, with the first offers in front.
 */
export const offers = [...firstOffers, ...chainOffers];
