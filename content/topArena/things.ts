export const [TICKET, CHIP, ARENA_COIN] = [180, 181, 182];
/** The minimum level for the arena. */
export const LEVEL = 36;
