/*
 * Makes the pass offers that the tables link to their activity.
 */
import { passSides } from '../shop/goods';

export const offers = passSides(19_000_411, { 活跃通行证: 18 });
