/** Item id of the lantern flower, the currency of the square's shop. */
export const FLOWER = 136;
export const MAP = 30_001;
export const LEVEL = 24;
export const SHOP_PAGE = 24;
