/**
 * Event texts by number; {0} stands for the remaining time.
 */
export const texts: Record<number, string> = {
  30033959: '剩余时间：{0}',
  30033966: '锻造加成',
};
