/** Start ids of the texts of the celebration: items, tasks and help. */
export const [NAME, TASK, HELP] = [30_093_250, 30_093_260, 30_093_280];

export const tasks = [
  '打开50个宝箱',
  '闯关3次',
  '召唤2次妖王',
  '出售20件装备',
  '达到12级',
  '达到20级',
  '达到30级',
  '累计打开300个宝箱',
  '累计打开1000个宝箱',
  '累计打开3000个宝箱',
  '通过第15关',
  '通过第40关',
  '孵化3只灵宠',
  '加入一个仙盟',
];

export const texts: Record<number, string> = {
  30032754: '还没到开放的日子',
  30033521: '兑换',
  30033522: '任务',
  30033525: '庆典值不足',
  30033526: '兑换次数不足',
};
