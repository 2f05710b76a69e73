export const [TICKET, CHIP, ARENA_COIN] = [180, 181, 182];
/** The level from which players are let in. */
export const LEVEL = 36;
