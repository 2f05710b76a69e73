import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { GetRewardView } from '../../ui/popups';
import { isOpen } from '../../ui/windows';
import { BaseActivityData } from '../base/BaseActivityData';
import type { DrawResult } from './messages';
import { type Arrangement, CLAIMED, DRAWS, GOURDS, type GourdEvent } from './rows';
import { arrangementsOf, ownColor } from './rules';

/** Gourds fall from the vine, and what they make brings rewards. */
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

  /** Draws after which the best pattern is certain; 0: the next one has it. */
  get drawsToBest(): number {
    return Math.max(0, (this.getPanelConfig()?.guaranteedTimes ?? 0) - this.score);
  }

  /** The reward for many draws: how far the next one is, and whether there is one. */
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
    if (isOpen('FuluMainPanel')) dispatch(MessageDef.ACTIVITY_FULU_DRAW_RESULT, result);
    else GetRewardView.OpenWithItems(result.rewards);
  }
}
BaseActivityData.Type(GOURDS, { gourdDraw: (data: ActivityFuluData, result) => data.showDrawn(result) })(
  ActivityFuluData,
);
