const TEXT = 30_090_201;
export const [NAME, HELP] = [TEXT + 50, 30_093_390];
export const taskText = (index: number): number => TEXT + index;

export const texts: Record<number, string> = {
  30033531: '已完成{0}/{1}轮',
  30033533: '任务',
  30033523: '礼包',
  30033534: '排行',
  30033535: '奖励',
  30033536: '积分',
  30033539: '剩余{0}',
  30033576: '活动期间渔获加成{0}%',
  30033555: '开箱数',
  // The score of other ranking types is defined by the operator.
  30033556: '积分',
  30033558: '积分',
  30033559: '积分',
  30033781: '积分',
  30033575: '渔获总重',
  30033722: '{0}斤',
};
