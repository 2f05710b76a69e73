/**
 * Exports two ids for the race and its Chinese texts.
 */
export const [TASK, HELP] = [30_091_861, 30_091_871];

export const texts: Record<number, string> = {
  30020036: '奖励',
  30033725: '排行',
  30033726: '闯关榜',
  30033727: '任务',
  30033736: '已通过：',
};
