/** Marks of players who win again and again. */
export const figures = ['rival_sin_1', 'rival_sin_2', 'rival_sin_3'];
