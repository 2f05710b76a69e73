/*
 * Holds the ladder's window texts and gives each robot name an id.
 */
import { ROBOT, robotNames } from './tables';

export const texts = {
  ...Object.fromEntries(robotNames.map((name, i) => [ROBOT + i, name])),
  30036505: '还没有达到这个名次',
  30036506: '登高成就',
  30036507: '天梯排行',
  30036508: '历史最高名次：',
  30036520: '天梯正在休整，周一凌晨2点重新开放',
};
