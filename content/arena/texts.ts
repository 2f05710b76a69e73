/**
 * Maps a text id to the question confirming a revenge fight.
 */
export const texts = {
  30020326: '消耗一枚令牌，向对方复仇？',
};
