const [FROM_LEVEL, LAST_DAY] = [11, 21];

/** The gift of the lucky dog waits for new players of a new world. */
export const isLucky = (level: number, openDay: number): boolean => level >= FROM_LEVEL && openDay <= LAST_DAY;
