/** Things, tasks and help of the celebration, from here on. */
export const [NAME, TASK, HELP] = [30_093_250, 30_093_260, 30_093_280];

const things = [
  ['庆典值', '完成庆典任务获得。可以换取好礼，累计的庆典值还会带来额外奖励'],
  ['同庆头像框', '开服庆典里换得的信物'],
  ['开服元老', '称号，送给从第一天起就在这里的人'],
];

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
  ...Object.fromEntries(
    things.flatMap(([name, says], i) => [
      [NAME + 2 * i, name],
      [NAME + 2 * i + 1, says],
    ]),
  ),
  ...Object.fromEntries(tasks.map((task, i) => [TASK + i, task])),
  30032754: '还没到开放的日子',
  30033521: '兑换',
  30033522: '任务',
  30033525: '庆典值不足',
  30033526: '兑换次数不足',
};
