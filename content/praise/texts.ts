/**
 * Texts for the praise windows and the community's name.
 */
export const SYSTEM_NAME = 95_114_000;

export const texts = {
  30032759: '今日分享奖励已全部领取',
  30033785: '去点赞',
  30033786: '去加入',
  30033787: '去分享',
  [SYSTEM_NAME]: '云游社区',
};
