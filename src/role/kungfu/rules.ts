/** Additional strength of a skill for each level after the first. */
const A_LEVEL = 0.04;

/** Factor for the strength of a skill. The first level is 1. */
export const strengthAt = (level: number): number => 1 + (level - 1) * A_LEVEL;
