import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { type ActivityNews, type ActivityRecord, BaseActivityData } from '../base/BaseActivityData';

const TYPE = 33;

/** Temporary event in the fishing mode. `records` counts the mini games available to the player. */
export class ActivityVortexFishData extends BaseActivityData {
  override activityType = TYPE;
  private _haveAddRecord = false;

  /** Whether a game was added since the last call. */
  get haveAddRecord(): boolean {
    const had = this._haveAddRecord;
    this._haveAddRecord = false;
    return had;
  }

  override updateActvityData(record: ActivityRecord, message: ActivityNews | null): void {
    const before = this.records;
    const isKnown = this.id > 0;
    // Do not show the rewards here, since they are part of a game's result.
    super.updateActvityData(record, null);
    if (!isKnown) return;
    for (const [game, count] of Object.entries(this.records)) {
      const change = count - (before[Number(game)] ?? 0);
      if (change === 1) this._haveAddRecord = true;
      if (change !== -1) continue;
      if (message?.rewardInfo) this.showRewards(message.rewardInfo);
      dispatch(MessageDef.VORTEX_ACTIVITY_GAME_FINISH + game);
    }
    if (record.extra) dispatch(MessageDef.VORTEX_ACTIVITY_DRIFT_BOTTLE_EXTRA_UPDATE);
  }
}
BaseActivityData.Type(TYPE)(ActivityVortexFishData);
