/**
 * Texts for setting and showing the player's birthday.
 */
export const texts: Record<number, string> = {
  30031573: '设置生日',
  30031575: '我的生日',
  30031577: '月',
  30031578: '日',
};
