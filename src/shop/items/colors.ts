/** Colours of sufficient and insufficient numbers. */
export const ENOUGH = 0x0ca53b;
export const SHORT = 0xd64e4e;
