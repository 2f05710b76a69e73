import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { tip } from '../../../core/text/words';
import { BaseActivityData } from '../BaseActivityData';
import type { SignInRow } from './rules';

const NOTHING_LEFT = 30033520; // 明天再来吧

/** Activity with a reward for each login day. `score` counts the days, `recordList` contains the claimed ones. */
export abstract class ActivitySignInData extends BaseActivityData {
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

  /** Claims the reward of the next day. `failed` is called if the server refuses or does not answer. */
  sendWeekReward(done: (() => void) | null = null, failed?: () => void): void {
    if (!this.checkActivityAvailable()) return;
    if (this.getWeekRewardReceiveDays() >= this.getWeekRewardSignInDays()) tip(NOTHING_LEFT);
    else GameModules.ActivityModel.sendActivityOperate(this.id, 0, 0, 0, done, failed);
  }
}
