import { TEXT, taskTexts } from './tables';

export const texts = {
  ...taskTexts,
  [TEXT + 20]: '神殿赐福',
  [TEXT + 21]: '神殿之战中，本盟成员造成的伤害提高10%',
  [TEXT + 22]: '盟务',
  [TEXT + 23]: '全盟一起积攒，每日清零。攒得够多，人人有奖',
  30030753: '仙盟任务',
  30030757: '仙盟{0}级解锁',
};
