import { passSides } from '../shop/goods';

/** The two paid sides of the snowman pass. */
export const offers = passSides(19_000_301, { 凌霜战令: 30, 隆冬战令: 68 });
