/** Shop entries of the horse race. */
export const [VIP_CARD, FIRST_PACK] = [13_328_001, 13_328_011];
export const FIRST_TASK = 328_001;
/** Player level that unlocks the horse race. */
export const LEVEL = 30;
