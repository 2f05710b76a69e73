import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { GetRewardView } from '../../ui/popups';
import { isOpen } from '../../ui/windows';
import { BaseActivityData } from '../base/BaseActivityData';
import type { DrawResult } from './messages';
import { type Arrangement, CLAIMED, DRAWS, GOURDS, type GourdEvent } from './rows';
import { arrangementsOf, ownColor } from './rules';

/**
 * Gourds fall from the vine. Their combinations give rewards. `record` is the player's colour, `score` counts the draws since the best
 * combination, `records` all draws and the claimed rewards for them.
 */
export class ActivityFuluData extends BaseActivityData {
  override activityType = GOURDS;
  declare extra: { currentMultiple?: number } | undefined;

  getPanelConfig(): GourdEvent | null {
    return GameModules.Config.Activity52Config?.[this.id] ?? null;
  }

  /** Combinations with their rewards. */
  get arrangements(): Arrangement[] {
    return arrangementsOf(GameModules.Config, this.id);
  }

  get color(): number {
    return ownColor(this.record);
  }

  /** Number of draws until the best combination is guaranteed; 0: in the next one. */
  get drawsToBest(): number {
    return Math.max(0, (this.getPanelConfig()?.guaranteedTimes ?? 0) - this.score);
  }

  /** Progress towards the next reward for the number of draws, and whether one is available. */
  get drawReward(): { done: number; of: number; isWaiting: boolean; isOver: boolean } {
    const { times: of = 0, triggerTimes } = this.getPanelConfig() ?? {};
    const claimed = this.getRecordsCount(CLAIMED);
    const isOver = claimed >= (triggerTimes || 1);
    const done = isOver ? of : Math.max(0, this.getRecordsCount(DRAWS) - claimed * of);
    return { done, of, isOver, isWaiting: !isOver && of > 0 && done >= of };
  }

  /** If the window is open, it plays the animation; otherwise shows the rewards directly. */
  showDrawn(result: DrawResult): void {
    Object.assign(this, { score: result.score, records: result.records });
    if (isOpen('FuluMainPanel')) MessageCenter.ins().dispatchImmediate(MessageDef.ACTIVITY_FULU_DRAW_RESULT, result);
    else GetRewardView.OpenWithItems(result.rewards);
  }
}
BaseActivityData.Type(GOURDS, { gourdDraw: (data: ActivityFuluData, result) => data.showDrawn(result) })(
  ActivityFuluData,
);
