/** Pixels per ms². */
const ACCELERATION = 0.01;

/** Duration of a movement in ms. Everything on the board accelerates as it falls. */
export const moveTime = (distance: number): number => Math.sqrt((2 * distance) / ACCELERATION);
