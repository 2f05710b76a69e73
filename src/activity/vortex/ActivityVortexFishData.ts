import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { tip } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { afterFight } from '../../ui/interruptions';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import { isOpen, openWindow } from '../../ui/windows';
import { type ActivityNews, type ActivityRecord, BaseActivityData } from '../base/BaseActivityData';
import type { Bottle, Catch, InHand } from './messages';
import { BOTTLE, type BottleRules, NET, Step, VORTEX, type VortexRankRow, type VortexRow } from './rows';

const APPLAUDED = 30035934; // 已经赞过这只瓶子了
/** Time in ms until the reward of an operation is shown: a thrown bottle flies first. A salvaged reward waits for its own animation. */
const SHOWN_AFTER: Partial<Record<number, number>> = { [Step.Throw]: 1300, [Step.Applaud]: 0, [Step.Return]: 1300 };

type Answer = (() => void) | undefined;

/** Temporary event in the fishing mode. `records` counts the mini games available to the player. */
export class ActivityVortexFishData extends BaseActivityData {
  static readonly MODULE_BOTTLE_THROW = Step.Throw;
  static readonly MODULE_BOTTLE_SALVAGE = Step.Salvage;
  static readonly MODULE_BOTTLE_HIT = Step.Applaud;
  static readonly MODULE_BOTTLE_REPLY = Step.Comment;
  static readonly MODULE_BOTTLE_RETURN = Step.Return;

  override activityType = VORTEX;
  declare extra: InHand | undefined;
  private _haveAddRecord = false;
  private _operateLock = false;
  /** The bottle operation that waits for its reply; -1 for none. */
  private _preOperateModule = -1;
  /** The result of the last salvage. `unread` is the bottle until its message has been opened. */
  private salvaged: { kind?: Catch; bottle?: Bottle; unread?: Bottle; reward?: RewardInfo } = {};

  /** Whether a game was added since the last call. */
  get haveAddRecord(): boolean {
    const had = this._haveAddRecord;
    this._haveAddRecord = false;
    return had;
  }

  override getConfig(): VortexRow | undefined {
    return GameModules.Config.Activity33Config?.[this.id];
  }

  override updateActvityData(record: ActivityRecord, message: ActivityNews | null): void {
    const before = this.records;
    const isKnown = this.id > 0;
    // Do not show the rewards here, since they are part of a game's result.
    super.updateActvityData(record, null);
    const reward = message?.rewardInfo;
    const after = SHOWN_AFTER[this._preOperateModule];
    if (reward && after !== undefined) {
      this._preOperateModule = -1;
      if (after) TimerManager.ins().doTimer(after, 1, () => this.showRewards(reward), this);
      else this.showRewards(reward);
    }
    if (record.extra) dispatch(MessageDef.VORTEX_ACTIVITY_DRIFT_BOTTLE_EXTRA_UPDATE);
    if (!isKnown) return;
    for (const game of new Set([...Object.keys(before), ...Object.keys(this.records)].map(Number))) {
      const change = this.getRecordsCount(game) - (before[game] ?? 0);
      if (change === 1) this._haveAddRecord = true;
      if (change !== -1) continue;
      if (reward) this.showRewards(reward);
      dispatch(`${MessageDef.VORTEX_ACTIVITY_GAME_FINISH}${game}`);
    }
  }

  // ---- configuration

  getSceneMapId(): number {
    return this.getConfig()?.sceneId ?? 0;
  }

  getKingFishKingId(): number {
    return this.getConfig()?.kingId ?? 0;
  }

  getRankConfig(): Record<number, VortexRankRow | undefined> | undefined {
    return GameModules.Config.Activity33RankConfig?.[this.id];
  }

  getBottleConfig(): BottleRules | undefined {
    return GameModules.Config.Activity33BaseConfig;
  }

  // ---- games

  /** Damage dealt to the current shark, in 1/10000 of its health. */
  getCurFightDamageData(): number {
    return this.score;
  }

  /** Reports the result of a mini game to the server. */
  playGame(game: number, param: number, done?: Answer, failed?: Answer): void {
    GameModules.ActivityModel.sendActivityOperate(this.id, Step.Game, game, param, done, failed);
  }

  // ---- bottles

  /** True while a bottle operation waits for its reply. */
  contentCheck(): boolean {
    return this._operateLock;
  }

  /** Result of the last salvage. */
  getSalvageCacheDataCacheData(): { kind?: Catch; bottle?: Bottle; reward?: RewardInfo } {
    return this.salvaged;
  }

  checkExtraApplaud(): boolean {
    return !!this.extra?.applaud;
  }

  checkExtraComment(): boolean {
    return !!this.extra?.comment;
  }

  /** Sends a bottle operation. Returns false if it was not sent; otherwise calls `done` or `failed` later. */
  sendOperate(step: number, content?: string, done?: Answer, failed?: Answer): boolean {
    if (this._operateLock || !this.checkActivityAvailable(true) || !this.mayOperate(step)) return false;
    this._operateLock = true;
    this._preOperateModule = step;
    if (step === Step.Salvage) this.salvaged = {};
    const release = (next: Answer) => () => {
      this._operateLock = false;
      this._preOperateModule = -1;
      next?.();
    };
    GameModules.ActivityModel.sendActivityOperate(this.id, step, 0, 0, release(done), release(failed), content);
    return true;
  }

  private mayOperate(step: number): boolean {
    const items = GameModules.ItemModel;
    if (step === Step.Throw) return items.checkItemEnough(BOTTLE, 1);
    if (step === Step.Salvage) {
      const { netShopId } = this.getBottleConfig() ?? {};
      const hasNet = items.checkItemEnough(NET, 1, true, 1, 0, 0, !netShopId);
      if (!hasNet && netShopId) this.offer(netShopId);
      return hasNet;
    }
    // A bottle that was neither liked nor commented on may have no `extra`.
    if (step === Step.Applaud && (this.checkExtraApplaud() || !(this.extra || this.salvaged.bottle))) {
      tip(APPLAUDED);
      return false;
    }
    return true;
  }

  onActivityFishSceneBottleContent(bottle: Bottle): void {
    Object.assign(this.salvaged, { bottle, unread: bottle });
    // The content of a bottle can arrive after the result of the cast.
    if (!isOpen('DriftBottleMainPanel')) this.showSalvaged();
  }

  /** Opens the salvaged message. Returns false if there is none. */
  read(closed?: (isThrown: boolean) => void): boolean {
    const { unread: bottle } = this.salvaged;
    this.salvaged.unread = undefined;
    return !!bottle && openWindow('DriftBottleCommentPanel', bottle, closed);
  }

  onActivityFishSceneSalvageResult(kind: Catch, reward?: RewardInfo): void {
    Object.assign(this.salvaged, { kind, reward });
    if (isOpen('DriftBottleMainPanel')) dispatch(MessageDef.VORTEX_BOTTLE_SALVAGED, kind);
    else this.showSalvaged();
  }

  /** Shows a salvaged reward or message once: after its animation, or when the player leaves before. */
  showSalvaged(): void {
    const { reward } = this.salvaged;
    this.salvaged.reward = undefined;
    if (reward) this.showRewards(reward);
    if (this.salvaged.kind !== undefined && this.salvaged.unread) afterFight(() => this.read());
  }
}
BaseActivityData.Type<ActivityVortexFishData>(VORTEX, {
  vortexWinners: (_data, { names }) => dispatch(MessageDef.VORTEX_ACTIVITY_POP_UPDATE, names),
  bottleContent: (data, { bottle }) => data.onActivityFishSceneBottleContent(bottle),
  bottleSalvaged: (data, { kind, rewardInfo }) => data.onActivityFishSceneSalvageResult(kind, rewardInfo),
  fishKingRank: (_data, ranking) => dispatch(MessageDef.FISHKING_RANK_UPDATE, ranking),
})(ActivityVortexFishData);
