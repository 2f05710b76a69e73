/**
 * Maps text ids to recharge wording; {0} takes the day count.
 */
export const texts: Record<number, string> = {
  30020235: '元',
  30020236: '美元',
  30033563: '活动期间累计充值达到指定金额，即可领取<font color=#c5523f>丰厚奖励</font>',
  30033624: '累计{0}天',
};
