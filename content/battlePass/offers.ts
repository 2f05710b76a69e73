import { passSides } from '../shop/goods';

/** The two paid sides of the pass. */
export const offers = passSides(19_000_101, { 灵霄战令: 30, 九天战令: 68 });
