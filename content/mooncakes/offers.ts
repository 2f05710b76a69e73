import { passSides } from '../shop/goods';

/** The two sides of the pass that are bought, in autumn and in winter. */
export const offers = passSides(19_000_201, { 月桂礼签: 12, 嫦娥礼签: 30, 元宵礼签: 12, 鱼龙礼签: 30 });
