const [FROM_LEVEL, LAST_DAY] = [11, 21];

/** Whether a player can get the lucky dog gift: only new players on new servers. */
export const isLucky = (level: number, openDay: number): boolean => level >= FROM_LEVEL && openDay <= LAST_DAY;
