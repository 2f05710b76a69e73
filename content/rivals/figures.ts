/** Marks of players with many victories in a row. */
export const figures = ['rival_sin_1', 'rival_sin_2', 'rival_sin_3'];
