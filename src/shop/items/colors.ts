/** Of counts that are enough, and of those that are not. */
export const ENOUGH = 0x0ca53b;
export const SHORT = 0xd64e4e;
