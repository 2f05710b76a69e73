/**
 * Supplies one Chinese label, for today's ranking, under its numeric key.
 */
export const texts = {
  30020035: '今日排行',
};
