import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { PendingRequests } from '../../../core/records/PendingRequests';
import { tip } from '../../../core/text/words';
import { BaseActivityData } from '../BaseActivityData';
import type { SignInRow } from './rules';

const NOTHING_LEFT = 30033520; // 明天再来吧
const CLAIM = 0;

/** Activity with a reward for each login day. `score` counts the days, `recordList` contains the claimed ones. */
export abstract class ActivitySignInData extends BaseActivityData {
  private readonly pending = new PendingRequests();

  /** In the order of the days. */
  getSignInRows(): SignInRow[] {
    return records(this.getConfig() as Record<number, SignInRow> | undefined);
  }

  getWeekRewardSignInDays(): number {
    return this.score;
  }

  getWeekRewardReceiveDays(): number {
    return this.recordList.length;
  }

  canSign(): boolean {
    const taken = this.getWeekRewardReceiveDays();
    return taken < this.getWeekRewardSignInDays() && taken < this.getSignInRows().length;
  }

  /** Claims the reward of the next day. If several days are open, quick taps claim one after the other. */
  sendWeekReward(done: (() => void) | null = null): void {
    const { pending } = this;
    if (!this.checkActivityAvailable()) return;
    if (this.getWeekRewardReceiveDays() >= this.getWeekRewardSignInDays()) tip(NOTHING_LEFT);
    else
      pending.runAfter(CLAIM, () => {
        if (!this.canSign()) return;
        pending.add(CLAIM);
        GameModules.ActivityModel.sendActivityOperate(
          this.id,
          0,
          0,
          0,
          () => pending.finish(CLAIM, () => done?.()),
          () => pending.drop(CLAIM),
        );
      });
  }
}
