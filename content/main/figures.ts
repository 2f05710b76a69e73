/** The figures on the home map, and the treasure box. */
export const figures = ['hero', 'heroine', 'fox', 'rabbit', 'boar', 'sp_monster_boss_1', 'box'];
