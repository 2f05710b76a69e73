/** The lantern flower, which is earned on the square and spent in its shop. */
export const FLOWER = 136;
export const MAP = 30_001;
export const LEVEL = 24;
export const SHOP_PAGE = 24;
