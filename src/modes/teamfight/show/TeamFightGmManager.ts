/*
 * Gives developers console output that stays silent unless AppInfo.testMode is set. The public
 * logging methods check that flag themselves, so callers need no check of their own. The random
 * test draws from the generator held by the battle manager, and the line-up export turns the data
 * manager's records into JSON.
 */
import { BaseClass } from '../../../core/modules/BaseClass';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { TeamFightBattleManager } from '../fight/TeamFightBattleManager';
import { TeamFightDataManager } from '../fight/TeamFightDataManager';

/** Logs for developers. */
export class TeamFightGmManager extends BaseClass {
  isTest(): boolean {
    return AppInfo.testMode;
  }

  error(...words: unknown[]): void {
    if (this.isTest()) console.error(...words);
  }

  warn(...words: unknown[]): void {
    if (this.isTest()) console.warn(...words);
  }

  /** Logs the distribution of random numbers. */
  randomTest(low: number, high: number, count: number, threshold?: number): void {
    if (!this.isTest()) return;
    const { random } = TeamFightBattleManager.ins();
    const values = Array.from({ length: count }, () => random.nextVal(low, high));
    // The limit itself counts: for the values 3, 5 and 7 with a threshold of 5, the result is 2.
    // It is printed only if a threshold was given.
    const within = values.filter((value) => value <= (threshold ?? high)).length;
    console.warn(values.join() + (threshold === undefined ? '' : ` 不大于${threshold}的数量为${within}`));
  }

  /** Copies both line-ups as text for test fights. */
  copyBattleData(): void {
    if (!this.isTest()) return;
    const data = TeamFightDataManager.ins();
    const equip = (isSelf: boolean) => data.getBagEquipDataList(isSelf).map(({ id, lv }) => ({ id, lv }));
    // A record whose uid has no hero in the bag yields an empty array, which flatMap drops, so the
    // exported list has no gaps.
    const own = data.readyRecordDataList.flatMap(({ uid, row, col }) => {
      const hero = data.getBagHeroData(uid);
      return hero ? [{ id: hero.id, lv: hero.lv, starLv: hero.starLv, row, col }] : [];
    });
    const enemy = data.getSetHeroDataList(false).map(({ id, lv, starLv, pos: { row, col } }) => ({
      id,
      lv,
      starLv,
      row,
      col,
    }));
    const sides = [
      { hero: own, equip: equip(true) },
      { hero: enemy, equip: equip(false) },
    ];
    console.warn(`双方阵容数据->${JSON.stringify(sides)}`);
  }
}
