import { BaseActivityData } from '../../../activity/base/BaseActivityData';
import type { Rows } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { WARM_UP, type WarmUpStep } from './rules';

declare module '../../../core/config/rows' {
  interface TableColumns {
    'modes/dungeon/warmUp': { Activity53Config?: Rows<Rows<WarmUpStep>> };
  }
}

/** Beaten monsters make points, and points bring what helps on the second floor. The list has the steps that were taken. */
export class ActivityDungeonSecondWarmUpData extends BaseActivityData {
  override activityType = WARM_UP;

  get progress(): number {
    return this.score;
  }

  getRewardConfig(): Rows<WarmUpStep> {
    return GameModules.Config.Activity53Config?.[this.id] ?? {};
  }
}
BaseActivityData.Type(WARM_UP)(ActivityDungeonSecondWarmUpData);
