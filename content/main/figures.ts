/** Who walks on the home ground, and the treasure box. */
export const figures = ['hero', 'heroine', 'fox', 'rabbit', 'boar', 'sp_monster_boss_1', 'box'];
