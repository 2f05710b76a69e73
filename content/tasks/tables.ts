/*
 * Joins the story and daily rows into one object of tables; where ids are equal, the daily row
 * wins.
 */
import { dailyReward, dailyRows, dailySystems, pointsRow } from './daily';
import { GuideConfig } from './guides';
import { systemRows, taskRows } from './story';

export const tables = {
  TaskConfig: { ...taskRows, ...dailyRows },
  SystemConfig: { ...systemRows, ...dailySystems },
  AssetsConfig: pointsRow,
  GuideConfig,
  ConstConfig: { dailyReward },
};
