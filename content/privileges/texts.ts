/**
 * Sets the help number, 30_091_811, and one partly coloured text.
 */
const PRIVILEGE = 30_091_801;
export const HELP = PRIVILEGE + 10;

export const texts: Record<number, string> = {
  30033791: '解锁祝福，已到日期的赠礼<font color=#c5523f>立即可领</font>',
};
