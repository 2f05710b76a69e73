import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import type { PushId, PushOf } from '../../net/protocol/messages';
import { itemName } from '../../ui/details';
import { whenFree } from '../../ui/interruptions';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import { isOpen, openWindow } from '../../ui/windows';
import { type ActivityNews, type ActivityRecord, BaseActivityData } from '../base/BaseActivityData';
import type { Winner } from './messages';
import { type EventRow, Find, KNIFE, KNIVES, type LevelRow, LevelType, Step } from './rows';
import { after, type Board, type Hit, levelAt, levelsOf, poolOdds, poolSize } from './rules';

const IN_FLIGHT = 30020146; // 正在进行中，请稍候
const IS_OVER = 30033713; // 活动未开启

/** Knife throwing event. `score` counts completed levels, `recordList` contains the targets hit in the current one. */
export class ActivityKnifeRewardData extends BaseActivityData {
  override activityType = KNIVES;
  static readonly MODULE_DRAW = Step.Throw;
  /** Index of the next winner in the ticker. */
  playIdx = 0;
  private _blockFlag = false;
  private _hitIndex = -1;
  /** The player's contribution to the pool since the last update by the server. */
  private _fakePoolCount = 0;
  /** Whether the server has sent the pool since the last throw began. Then it includes the player's contribution. */
  private isPoolNew = false;
  private pool = 0;
  /** Undefined until the server has sent the pool. */
  private winners: Winner[] | undefined;
  private hit: Hit | undefined;
  /** Target of a throw whose result is not known yet; -1 for none. */
  private aimedAt = -1;
  private won: Stack[] = [];
  /** Whether the last rewards are unshown, and an unshown win of the pool. */
  private isUntold = false;
  private poolWon = 0;

  static getData(): ActivityKnifeRewardData | null {
    return ActivityKnifeRewardData.getActivityData();
  }

  override updateActvityData(record: ActivityRecord, message: ActivityNews | null): void {
    const { score: passed, recordList: hits, records, startTime } = this;
    super.updateActvityData(record, message);
    // The event can return with another pool.
    if (startTime !== this.startTime)
      Object.assign(this, { winners: undefined, pool: 0, _fakePoolCount: 0, hit: undefined, _hitIndex: -1 });
    if (!message || startTime !== this.startTime) return;
    // Knives in boxes are shown with the other contents.
    const more = [Find.Fights, Find.Bosses].map((where) => this.getRecordsCount(where) - (records[where] ?? 0));
    const found = more.reduce((sum, count) => sum + Math.max(0, count), 0);
    if (found) tip(say('捡到了{0}×{1}', itemName(KNIFE), found));
    // A level ends when the boss is hit.
    const isBoss = this.score > passed;
    if (this.aimedAt < 0 || (!isBoss && this.recordList.length === hits.length)) return;
    this.hit = { passed, hits, slot: this.aimedAt, isBoss };
    this._hitIndex = this.aimedAt;
    this.aimedAt = -1;
  }

  /** Shown after the targets have fallen. */
  protected override showRewards({ items = [] }: RewardInfo): void {
    GetRewardView.OpenWithItems(this.takeRewards());
    this.won = items.map(({ id, count }) => ({ id, count }));
    this.isUntold = true;
  }

  // ---- tables

  override getConfig(): EventRow | undefined {
    return GameModules.Config.Activity27Config?.[this.id];
  }

  getRewardConfig(): LevelRow[] {
    return levelsOf(GameModules.Config, this.id);
  }

  // ---- targets, now or at the time of the last throw

  private board(isNow: boolean): Board {
    return (!isNow && this.hit) || { passed: this.score, hits: this.recordList };
  }

  private levelRow(isNow: boolean): LevelRow | undefined {
    return levelAt(this.getRewardConfig(), this.board(isNow).passed);
  }

  getLevel(isNow: boolean): number {
    return this.levelRow(isNow)?.index ?? 0;
  }

  getLevelType(isNow: boolean): LevelType {
    return this.levelRow(isNow)?.type ?? LevelType.Seven;
  }

  getHitIndexes(isNow: boolean): readonly number[] {
    return this.board(isNow).hits;
  }

  /** −1 for none. */
  getHitIndex(): number {
    return this._hitIndex;
  }

  getIsHitBoss(): boolean {
    return !!this.hit?.isBoss;
  }

  getHit(): Hit | undefined {
    return this._hitIndex < 0 ? undefined : this.hit;
  }

  checkEnterNextLevel(): boolean {
    return !!this.hit && after(this.getLevelType(false), this.hit).passed > this.hit.passed;
  }

  getShowRewards(): Stack[] {
    return this.won;
  }

  /** Returns unshown rewards to a caller who shows them. */
  takeRewards(): Stack[] {
    const rewards = this.isUntold ? this.won : [];
    this.isUntold = false;
    return rewards;
  }

  /** Shows all unshown rewards. */
  tellRewards(): void {
    GetRewardView.OpenWithItems(this.takeRewards());
    const count = this.poolWon;
    this.poolWon = 0;
    if (count) whenFree(() => openWindow('KnifeGetSpRewardPanel', count));
  }

  /** By `Find`: number of knives found today. */
  getDropItemRecords(): Record<number, number> {
    return this.records;
  }

  // ---- the pool

  getDrawPool(): number {
    return Math.min(this.getConfig()?.count ?? 0, this.pool + this._fakePoolCount);
  }

  getDrawPoolRate(): [number, number] {
    return poolOdds(this.getDrawPool(), this.getConfig()?.count ?? 1);
  }

  getDrawPoolResType(): number {
    return poolSize(this.getDrawPool(), this.getConfig()?.count ?? 1);
  }

  get isPoolKnown(): boolean {
    return !!this.winners;
  }

  getDrawWinnerList(): string[] {
    const jade = text(GameModules.Config.AssetsConfig?.[1]?.name ?? 0);
    return (this.winners ?? []).map(({ name, count }) => say('{0} 赢得{1}{2}', name, count, jade));
  }

  onActivitySowrdDrawInfo({ pool, winners }: PushOf<typeof PushId.knifeInfo>): void {
    this.pool = pool;
    this._fakePoolCount = 0;
    this.isPoolNew = true;
    this.winners = winners;
    dispatch(MessageDef.ACTIVITY_KNIFEREWARD_DRAW_INFO_UPDATE);
  }

  onActivitySowrdDrawWin({ count }: PushOf<typeof PushId.knifeWin>): void {
    this.poolWon += count;
  }

  sendGetDrawInfo(): void {
    GameModules.ActivityModel.sendActivityOperate(this.id, Step.Pool, 0, 0);
  }

  // ---- throwing

  get isThrowing(): boolean {
    return this._blockFlag;
  }

  /** Call this when a window opens: replies to earlier requests do not concern it. */
  resetBlockFlag(): void {
    this._blockFlag = false;
  }

  /** Throws a knife. Returns false with a message if this is not possible. */
  sendHitWood(slot: number): boolean {
    if (!this.checkActivityAvailable(true)) return false;
    if (this.getActivityTimeRemaining() <= 0) {
      tip(IS_OVER);
      return false;
    }
    if (!GameModules.ItemModel.checkItemEnough(KNIFE, 1, true, 1, 0, 0, false)) {
      this.offer(KNIFE);
      return false;
    }
    if (this._blockFlag) {
      tip(IN_FLIGHT);
      return false;
    }
    this._blockFlag = true;
    this._hitIndex = -1;
    this.aimedAt = slot;
    this.isPoolNew = false;
    const ended = (): void => {
      this._blockFlag = false;
      this.aimedAt = -1;
      dispatch(MessageDef.ACTIVITY_KNIFEREWARD_DRAW_UPDATE);
      if (!isOpen('KnifeRewardMainPanel')) this.tellRewards();
    };
    const done = (): void => {
      if (!this.isPoolNew) this._fakePoolCount += this.getConfig()?.diamondAward ?? 0;
      ended();
    };
    GameModules.ActivityModel.sendActivityOperate(
      this.id,
      ActivityKnifeRewardData.MODULE_DRAW,
      slot,
      null,
      done,
      ended,
    );
    return true;
  }
}
BaseActivityData.Type<ActivityKnifeRewardData>(KNIVES, {
  knifeInfo: (data, message) => data.onActivitySowrdDrawInfo(message),
  knifeWin: (data, message) => data.onActivitySowrdDrawWin(message),
})(ActivityKnifeRewardData);
