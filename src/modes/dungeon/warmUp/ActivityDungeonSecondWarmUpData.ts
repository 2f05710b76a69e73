import { BaseActivityData } from '../../../activity/base/BaseActivityData';
import type { Rows } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { WARM_UP, type WarmUpStep } from './rules';

declare module '../../../core/config/rows' {
  interface TableColumns {
    'modes/dungeon/warmUp': { Activity53Config?: Rows<Rows<WarmUpStep>> };
  }
}

/**
 * Data of the event before the second floor opens: defeated monsters give points, which unlock useful items. The list contains the claimed
 * steps.
 */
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
