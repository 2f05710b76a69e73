/*
 * Reads the general progress fields of the base class as the stages and levels of a card, and
 * registers itself as the data of kind 8. Stages below `score` are finished, and the stage equal
 * to `score` is the current one.
 */
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { BaseActivityData } from './BaseActivityData';

const TYPE = 8;

/** Privilege card bought in stages. `score` holds the reached stage, `record` what unlocks its levels. */
export class ActivityPrivilegeData extends BaseActivityData {
  override activityType = TYPE;

  getPrivilegeCardScore(): number {
    return Math.trunc(this.score);
  }

  /** Completed stages count as full. */
  getPrivilegeCardRecord(stage: number): number {
    const levels = GameModules.Config.Activity8Config?.[this.id]?.[stage];
    if (!levels) return 0;
    // `record` belongs to the current stage. With `score` 2, stage 1 gives the highest `consume`
    // of its levels, while stage 2 gives `record`.
    return stage < this.score ? Math.max(...records(levels).map(({ consume }) => consume)) : this.record;
  }

  getPrivilegeCardLv(stage: number): number {
    return this.getRecordsCount(stage);
  }

  getPrivilegeCardAddCount(stage: number): number {
    return this.getBuyRecordCount(stage);
  }

  checkStageActivation(stage: number): boolean {
    const reached = this.getPrivilegeCardScore();
    // Reaching a stage is not enough: with `score` 1, stage 1 is active once `records[1]` is above
    // 0, and stage 2 is not active.
    return stage < reached || (stage === reached && this.getPrivilegeCardLv(stage) > 0);
  }

  /**
   * If the activity is unavailable, nothing is sent and `done` is not called.
   */
  sendUpgrade(done: (() => void) | null = null): void {
    if (this.checkActivityAvailable()) GameModules.ActivityModel.sendActivityOperate(this.id, 0, 0, 0, done);
  }
}
BaseActivityData.Type(TYPE)(ActivityPrivilegeData);
