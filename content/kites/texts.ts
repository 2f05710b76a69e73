/** Things, tasks and help of the kite festival, from here on. */
export const [NAME, TASK, HELP, WAY] = [30_093_290, 30_093_300, 30_093_308, 30_093_310];

const things = [
  ['风力', '完成纸鸢节的每日任务获得，托着纸鸢越飞越高'],
  ['彩线', '在不同的高度换取好物。没用完的可以留到下次纸鸢节'],
  ['金箔', '贴在鸢翼上闪闪发亮，九霄之上的宝物只认它。没用完的可以留到下次纸鸢节'],
  ['乘风客', '称号，送给把纸鸢放上九霄的人'],
];
export const tasks = ['打开30个宝箱', '打开80个宝箱', '闯关3次', '召唤2次妖王', '出售20件装备', '开箱时加快脚步10次'];

export const texts: Record<number, string> = {
  ...Object.fromEntries(
    things.flatMap(([name, says], i) => [
      [NAME + 2 * i, name],
      [NAME + 2 * i + 1, says],
    ]),
  ),
  ...Object.fromEntries(tasks.map((task, i) => [TASK + i, task])),
  30032761: '风筝还没飞到这么高',
  30033845: '乘风',
  30033846: '兑换',
  30033847: '礼包',
  30033849: '第{0}/{1}轮',
  30033850: '攒风力',
  30033851: '今日风力 <font color={0}>{1}</font>/{2}',
  30033853: '第{0}层',
  30033856: '今日风力 <font color={0}>{1}</font>/{2}',
};
