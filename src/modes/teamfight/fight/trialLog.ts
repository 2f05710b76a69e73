import { AppInfo } from '../../../launcher/app/AppInfo';
import type { TeamFightDataManager } from './TeamFightDataManager';

/** Logs the input data of a fight, in the format of the window for test fights. */
export function tellFight(seed: number, data: TeamFightDataManager): void {
  if (!AppInfo.testMode) return;
  const sides = [true, false].map((isSelf) => ({
    hero: data
      .getSetHeroDataList(isSelf)
      .map(({ id, lv, starLv, pos: { row, col } }) => ({ id, lv, starLv, row, col })),
    equip: data.getBagEquipDataList(isSelf).map(({ id, lv }) => ({ id, lv })),
  }));
  console.warn(`获取到战斗随机数种子->${seed}`);
  console.warn(`双方阵容数据->${JSON.stringify(sides)}`);
}
