import { passSides } from '../shop/goods';

/** The paid sides of the passes in autumn and winter. */
export const offers = passSides(19_000_201, { 月桂礼签: 12, 嫦娥礼签: 30, 元宵礼签: 12, 鱼龙礼签: 30 });
