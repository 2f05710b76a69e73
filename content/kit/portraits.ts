/** Figure of a boss → its portrait. */
export const portraits: Record<string, string> = {
  wolf: 'head_wolf_png',
  tiger: 'head_tiger_png',
  phoenix: 'head_phoenix_png',
  qilin: 'head_11_png',
  nian: 'head_boss_png',
  sp_monster_boss_1: 'head_boss_png',
};
