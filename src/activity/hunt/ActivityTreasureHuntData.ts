import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import type { Stack } from '../../ui/rows';
import { isOpen } from '../../ui/windows';
import { type ActivityRecord, BaseActivityData } from '../base/BaseActivityData';
import type { HuntNews } from './messages';
import { HUNT, type HuntRow, Step, Times } from './rows';
import { boxId, refreshCost } from './rules';

const MANY = 'multiple';

/** Event with a board of shells: `recordList` contains their rewards (`entryOf`). `score` counts today's changes of the board. */
export class ActivityTreasureHuntData extends BaseActivityData {
  static MODULE_DRAW = Step.Draw;
  static MODULE_REFRESH = Step.Refresh;
  override activityType = HUNT;

  override getConfig(): HuntRow | undefined {
    return GameModules.Config.Activity41Config?.[this.id];
  }

  /** Content by position. The list ends before the first empty one. */
  get boxIds(): number[] {
    const end = this.recordList.findIndex((entry) => !entry);
    return this.recordList.slice(0, end < 0 ? undefined : end).map(boxId);
  }

  /** Price of a new board; undefined if it is free. */
  get refreshCost(): Stack | undefined {
    const row = this.getConfig();
    return row && refreshCost(row, this.score);
  }

  getMultipleSummon(): boolean {
    return this.getActivitySetting(MANY, '') === '1';
  }

  setMultipleSummon(isMany: boolean): void {
    this.setActivitySetting(MANY, isMany ? '1' : '0');
  }

  get times(): Times {
    return this.getMultipleSummon() ? Times.Many : Times.Once;
  }

  /** If the window is open, it plays the animation; otherwise shows the rewards directly. */
  override updateActvityData(record: ActivityRecord, message: HuntNews | null): void {
    const { slots, rewardInfo } = message ?? {};
    super.updateActvityData(record, slots ? null : message);
    if (!slots || !rewardInfo) return;
    if (isOpen('TreasureHuntMainView'))
      MessageCenter.ins().dispatchImmediate(MessageDef.TREASURE_HUNT_DRAW_UPDATE, slots, rewardInfo);
    else GetRewardView.Open(rewardInfo, null, false);
  }
}
BaseActivityData.Type(HUNT)(ActivityTreasureHuntData);
