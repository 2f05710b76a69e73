const TEXT = 30_090_001;
export const taskText = (index: number): number => TEXT + index;

const tasks = ['打开50个宝箱', '闯关3次', '召唤2次妖王', '打开1000个宝箱', '闯关60次', '出售500件装备'];

export const texts: Record<number, string> = {
  ...Object.fromEntries(tasks.map((text, i) => [taskText(i), text])),
  30034038: '{0}的另一种颜色',
  30033945: '云游战令',
  30033946: '初心',
  30033947: '灵霄',
  30033948: '九天',
};
