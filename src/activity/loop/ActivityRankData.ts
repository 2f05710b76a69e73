import { GameModules } from '../../core/modules/GameModules';
import { BaseActivityData } from '../base';

const TYPE = 6;
const [ROUND, RANKING] = [0, 1];
/** Ranking type → help page. */
const HELP: Record<number, number> = { 1: 30, 2: 7, 4: 27, 5: 28, 6: 29, 7: 43, 8: 44 };

type Done = (() => void) | null;

/** Tasks that restart when all are completed, and a ranking. `score` counts the rounds. */
export class ActivityRankData extends BaseActivityData {
  override activityType = TYPE;

  /** Whether an activity with this ranking type is running. */
  static checkOpenActivityByType = (kind: number): boolean =>
    (GameModules.ActivityModel.getActivityDataByType(TYPE) as ActivityRankData[]).some(
      (data) => data.checkActivityAvailable() && data.getActivityTimeRemaining() > 0 && data.getConfig()?.type === kind,
    );

  override getConfig(): { type: number } | undefined {
    return super.getConfig() as { type: number } | undefined;
  }

  /** Requests the ranking, which arrives as a push. */
  getOrdinaryLoopRankList(done: Done = null): void {
    GameModules.ActivityModel.sendActivityOperate(this.id, RANKING, 0, 0, done);
  }

  /** Claims the reward of a round. */
  sendGetRoundRecord(done: Done = null): void {
    if (this.checkActivityAvailable()) GameModules.ActivityModel.sendActivityOperate(this.id, ROUND, 0, 0, done);
  }

  getOrdinaryLoopRecord(): number {
    return this.record;
  }

  getOrdinaryLoopScore(): number {
    return this.score;
  }

  getOrdinaryLoopRuleType(): number {
    return HELP[ActivityRankData.getActivityData() ? (this.getConfig()?.type ?? 0) : 0] ?? 0;
  }
}
BaseActivityData.Type(TYPE)(ActivityRankData);
