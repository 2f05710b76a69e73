/** Start ids of the texts of the kite festival: items, tasks, help and sources. */
export const [NAME, TASK, HELP, WAY] = [30_093_290, 30_093_300, 30_093_308, 30_093_310];

export const tasks = ['打开30个宝箱', '打开80个宝箱', '闯关3次', '召唤2次妖王', '出售20件装备', '开箱时加快脚步10次'];

export const texts: Record<number, string> = {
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
