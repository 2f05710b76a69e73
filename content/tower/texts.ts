/*
 * Names the demons by position from NAME on, beside the window's fixed texts.
 */
import { demons, NAME } from './tables';

export const texts = {
  ...Object.fromEntries(demons.map(([name], i) => [NAME + i, name])),
  30031601: '妖王试炼',
  30031600: '今日 {0}/{1}',
  30031603: '方可挑战',
  30020052: '扫荡',
  30020134: '免费扫荡',
  30020058: '今天的次数已经用完',
};
