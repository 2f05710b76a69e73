const TEXT = 30_090_201;
export const NAME = TEXT + 50;
export const taskText = (index: number): number => TEXT + index;

const tasks = ['打开100个宝箱', '打开300个宝箱', '闯关5次', '召唤3次妖王', '出售60件装备'];

export const texts: Record<number, string> = {
  ...Object.fromEntries(tasks.map((text, i) => [taskText(i), text])),
  [NAME]: '开箱大会',
  30033531: '第{0}/{1}轮',
  30033533: '任务',
  30033523: '礼包',
  30033534: '排行',
  30033535: '奖励',
  30033536: '积分',
  30033555: '开箱数',
};
