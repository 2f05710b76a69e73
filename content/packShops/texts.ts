/**
 * Maps text ids to the wording of the pack shops, with {0} as the place for a value.
 */
export const HELP = 30_092_540;
export const POINTS = 30_092_550;

export const texts: Record<number, string> = {
  30033719: '特惠集市',
  30020264: '{0}级',
  30033935: '每次购买有<font color=#c5523f>{0}%</font>的机会双倍获得',
  30033936: '会心等级',
  30033937: '双倍机会',
  30033938: '会心一览',
  30036348: '已至顶级',
};
