/** Stage of the game's loading → its text, and where it begins and ends on the bar. */
export const LoadingProgValues: Record<number, readonly [textId: number, start: number, end: number]> = {
  0: [30020139, 0, 0.99],
  1: [30020140, 0.99, 1],
};
