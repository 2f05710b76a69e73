import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { text, tip } from '../../core/text/words';
import { RequestId } from '../../net/protocol/messages';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import { type ActivityNews, type ActivityRecord, BaseActivityData } from '../base/BaseActivityData';
import { ActivityPassData } from '../base/passes';
import type { PassSettings } from '../base/passes/rules';
import { type FestivalLook, looks } from './looks';
import type { Attempt, MakeReply } from './messages';
import {
  costOf,
  type FestivalRow,
  type Formula,
  faultOf,
  isKnown,
  Made,
  MOONCAKES,
  mooncakePassOf,
  REFUNDS,
  REVEALS,
  Step,
  type StyleRow,
  withStyle,
} from './rules';

const WRONG_AMOUNT = 30034167; // 馅料份数不合要求
const WRONG_FILLINGS = 30034217; // 请按提示放入每种馅料，不要多放别的
const BUSY = 30020146; // 正在进行中，请稍候
/** Number of usable bits of a number. */
const BITS = 53;
/** Results that the pass refunds. */
const FAILED: readonly number[] = [Made.Nearly, Made.Badly];

/**
 * Event in which the player discovers the formulas of mooncakes, with a pass. The bits of `record` are the known styles, `records` also counts
 * the used refunds and revealed formulas, and `extra` contains the attempts.
 */
export class ActivityMooncakeMakeData extends ActivityPassData {
  static readonly MODULE_UNLOCK = Step.Reveal;
  static readonly RECORD_REDESS_INDEX = REFUNDS;
  static readonly RECORD_UNLOCK_INDEX = REVEALS;
  static readonly Help_Local_Key = 'Help_Local_Key';

  override activityType = MOONCAKES;
  override extra: { list: Attempt[] } = { list: [] };
  /** Newly discovered styles whose animation the player has not seen. */
  unlockRecord: number[] = [];
  private isMaking = false;

  /** The icon of a product. Special ones are hidden until their formula is known. */
  static getIconRes(skin: number, shape: number, isSpecial: boolean, isUnlocked: boolean): string {
    return `${looks[skin].iconPrefix}0${shape}${isSpecial && !isUnlocked ? '_2' : ''}`;
  }

  get pass(): PassSettings | undefined {
    return mooncakePassOf(GameModules.Config, this.id);
  }

  get look(): FestivalLook {
    return looks[this.getConfig().skin];
  }

  get name(): string {
    return text(GameModules.Config.RuleConfig?.[this.look.helpId]?.name ?? 0);
  }

  override updateActvityData(record: ActivityRecord, message: ActivityNews | null): void {
    const { record: found = 0 } = record;
    const isNews = (style: number): boolean => isKnown(found, style) && !this.checkStyleIsUnlock(style);
    if (this.isNewRun(record)) this.unlockRecord = [];
    else this.unlockRecord.push(...Array.from({ length: BITS }, (_, style) => style).filter(isNews));
    super.updateActvityData(record, message);
    // Servers may leave out the zero of a success.
    const attempts: (Omit<Attempt, 'result'> & { result?: Made })[] = record.extra?.list ?? [];
    this.extra = { ...record.extra, list: attempts.map((one) => ({ result: Made.Well, ...one })) };
  }

  // ---- styles

  override getConfig(): FestivalRow {
    return GameModules.Config.Activity51Config![this.id]!;
  }

  getRewardConfig() {
    return GameModules.Config.Activity51RewardConfig?.[this.id] ?? null;
  }

  getRewardConfigById(style: number): StyleRow | null {
    return this.getRewardConfig()?.[style] ?? null;
  }

  getTypeConfig() {
    return GameModules.Config.Activity51TypeConfig?.[this.id]?.[this.getDay()];
  }

  /** The styles of this day. */
  getStyleIdList(): readonly number[] {
    return this.getTypeConfig()?.styleId ?? [];
  }

  checkStyleIsUnlock(style: number): boolean {
    return isKnown(this.record, style);
  }

  updateRecord(style: number): void {
    if (this.checkStyleIsUnlock(style)) return;
    this.unlockRecord.push(style);
    this.record = withStyle(this.record, style);
  }

  // ---- benefits of the paid sides of the pass

  getRecordRedessCount(): number {
    return this.getRecordsCount(REFUNDS);
  }

  getRecordUnlockCount(): number {
    return this.getRecordsCount(REVEALS);
  }

  /** Remaining refunds for failures. */
  get refundsLeft(): number {
    return this.IsUnlockSuperWarOrder() ? this.getConfig().redressTimes - this.getRecordRedessCount() : 0;
  }

  get revealsLeft(): number {
    return this.IsUnlockTopWarOrder() ? this.getConfig().quickUnlockTimes - this.getRecordUnlockCount() : 0;
  }

  updateRecordRedessCount(): void {
    if (this.refundsLeft > 0) this.records[REFUNDS] = this.getRecordRedessCount() + 1;
  }

  /** Reveals the formula of a style. */
  sendUnlock(style: number, failed?: () => void): void {
    if (!this.IsUnlockTopWarOrder()) return;
    const done = (): void => dispatch(MessageDef.MOONCAKE_MAKE_RECORD_UPDATE);
    GameModules.ActivityModel.sendActivityOperate(this.id, Step.Reveal, style, 0, done, failed);
  }

  // ---- making

  addMakeRecord(style: number, count: number, result: Made, consumes: Formula | null): void {
    this.extra.list = [...this.extra.list, { style, count, result, consumes }];
  }

  resetBlockFlag(): void {
    this.isMaking = false;
  }

  /** Tries a guess, or makes a known style. Returns false with a message if nothing was sent. */
  sendMakeMooncake(styleId: number, count: number, consumes: Formula | null): boolean {
    const style = this.getRewardConfigById(styleId);
    if (!style) return false;
    const guess = this.checkStyleIsUnlock(styleId) ? null : (consumes ?? {});
    const fault = guess && faultOf(style, guess);
    if (fault) {
      tip(fault === 'amount' ? WRONG_AMOUNT : WRONG_FILLINGS);
      return false;
    }
    if (!GameModules.ItemModel.checkItemsEnough(costOf(style, guess ?? style.consume, count), true)) return false;
    if (this.isMaking) {
      tip(BUSY);
      return false;
    }
    this.isMaking = true;
    // The server may send the update before the reply, which then contains nothing new.
    const before = { made: this.extra.list.length, refunds: this.getRecordRedessCount() };
    GameModules.ActivityModel.ask(
      RequestId.makeMooncake,
      { id: this.id, index: styleId, count, consumes: guess },
      null,
      (reply) => {
        this.resetBlockFlag();
        const isTold = this.extra.list.length > before.made;
        if (reply.result === Made.Well) this.updateRecord(styleId);
        else if (FAILED.includes(reply.result) && this.getRecordRedessCount() === before.refunds)
          this.updateRecordRedessCount();
        if (!isTold) this.addMakeRecord(styleId, count, reply.result, guess);
        this.showMade(reply);
        MessageCenter.ins().dispatchImmediate(MessageDef.MOONCAKE_MAKE_RESULT_UPDATE, styleId, guess, reply);
      },
      () => this.resetBlockFlag(),
    );
    return true;
  }

  /** The crafting window shows the product first, then the rewards. */
  private showMade({ result, rewardInfo }: MakeReply): void {
    const table = registry.get('MooncakeMakingPanel');
    const isAtTable = !!table && GameModules.ViewManager.isShow(table);
    if (result === Made.Well && rewardInfo && !isAtTable) GetRewardView.Open(rewardInfo);
  }
}
BaseActivityData.Type(MOONCAKES)(ActivityMooncakeMakeData);
