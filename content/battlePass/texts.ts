/**
 * Holds texts by id; `taskText(2)` gives the id 30090003.
 */
const TEXT = 30_090_001;
export const taskText = (index: number): number => TEXT + index;

export const texts: Record<number, string> = {
  30034038: '{0}的另一种颜色',
  30033945: '剩余时间：{0}',
  30033946: '初心',
  30033947: '灵霄',
  30033948: '九天',
};
