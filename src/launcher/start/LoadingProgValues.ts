/** Loading stage → text, and start and end of its section on the progress bar. */
export const LoadingProgValues: Record<number, readonly [textId: number, start: number, end: number]> = {
  0: [30020139, 0, 0.99],
  1: [30020140, 0.99, 1],
};
