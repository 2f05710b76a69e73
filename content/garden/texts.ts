/** Start ids of the texts: items and fields, tasks, sources and rules. */
export const [NAME, TASK, WAY, HELP] = [30_093_100, 30_093_115, 30_093_140, 30_093_142];

/** The targets of the tasks by group. The next task of a group appears when the reward of the previous one was claimed. */
export const tasks = {
  boxes: [40, 120, 240, 400, 600],
  fights: [3, 10, 20, 35],
  bosses: [2, 6, 12, 20],
  sales: [30, 100, 200, 320],
};

export const texts: Record<number, string> = {
  20073204: '田里的收获',
  20073205: '长到第{0}截',
  20073206: '这块地已经丰收了',
  30099207: '未长成',
};
