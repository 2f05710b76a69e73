import { passSides } from '../shop/goods';

/** The two sides of the snowmen's pass that are bought. */
export const offers = passSides(19_000_301, { 凌霜战令: 30, 隆冬战令: 68 });
