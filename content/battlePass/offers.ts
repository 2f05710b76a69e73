import { passSides } from '../shop/goods';

/** The two sides of the pass that are bought. */
export const offers = passSides(19_000_101, { 灵霄战令: 30, 九天战令: 68 });
