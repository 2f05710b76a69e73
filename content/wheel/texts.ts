/**
 * Gives the wheel's texts by number, where {0} and {1} mark places for values.
 */
export const NONE_LEFT = 30_093_010;

export const texts: Record<number, string> = {
  [NONE_LEFT]: '没有转动次数了，充值可以得到更多次数',
  30033869: '还能转动 <font color="#3c9328">{0}</font> 次',
  30033871: '活动期间已充值 <font color="#ffe28a">{0}</font>\n再充值 <font color="#ffe28a">{1}</font> 可多转一次',
  30033878: '转动次数',
  30033879: '累计充值',
  30033880: '得到次数',
  30033908: '所有转动次数都已得到',
};
