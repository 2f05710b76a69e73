/** Offers of the race's shop. */
export const [VIP_CARD, FIRST_PACK] = [13_328_001, 13_328_011];
export const FIRST_TASK = 328_001;
/** The level at which the race opens. */
export const LEVEL = 30;
