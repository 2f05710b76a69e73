import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { activityRow, BaseActivityData } from '../base/BaseActivityData';
import { FUND, FundKind, type FundRow, type FundTier, isFundReached, openTiers } from './rules';

/** Current value of what a fund measures; undefined if the fund counts it itself. */
const measures: { readonly [kind in FundKind]?: () => number | undefined } = {
  [FundKind.Level]: () => GameModules.PlayerInfoModel.playerInfo?.level,
  [FundKind.Chapter]: () => GameModules.RaidInfoModel.getChapterInfo()?.id,
  [FundKind.BoxLevel]: () => GameModules.BoxLayerModel.getBoxLevel(),
};

/** Growth fund: rewards for the player's progress, with more after a purchase. `record` is the stage. */
export class ActivityFundData extends BaseActivityData {
  override activityType = FUND;

  get row(): FundRow | undefined {
    return GameModules.Config.Activity1TypeConfig?.[this.id]?.[this.record];
  }

  get tiers(): FundTier[] {
    return records(GameModules.Config.Activity1Config?.[this.id]?.[this.record]);
  }

  GetFundExp(): number {
    const { row } = this;
    if (!row) return 0;
    const measure = measures[row.type];
    return measure ? (measure() ?? 0) : this.score;
  }

  CheckFundRewardActive(need: number): boolean {
    return !!this.row && isFundReached(this.row.type, need, this.GetFundExp());
  }

  IsFundActiveExtra(): boolean {
    return this.recordList.length > 0;
  }

  CheckFundUnlock(): boolean {
    const row = activityRow(this.id);
    return !!row && GameModules.UnlockSystem.checkConditions(row.conditions);
  }

  /** Whether a reward can be claimed. */
  checkReceive(): boolean {
    const state = { now: this.GetFundExp(), records: this.records, isBought: this.IsFundActiveExtra() };
    return openTiers(this.tiers, state).length > 0;
  }
}
BaseActivityData.Type(FUND)(ActivityFundData);
