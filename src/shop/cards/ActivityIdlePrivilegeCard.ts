/*
 * Draws and sells a privilege card that has two stages, each with a list of levels that open as
 * the player's record grows. The first class holds the whole window; the second changes the stage,
 * the curio bonus and the effect text, and inherits the rest. levels() joins the config rows with
 * the player's progress, and draw, the scrolling and the tap handler all work from its result. The
 * static checks run without a window and share a per-stage storage key with OnOpen, which is how
 * opening the window clears the red dot.
 */
import type { ActivityPrivilegeData } from '../../activity/base';
import { eventWindow, Guard } from '../../activity/base/eventWindow';
import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { WindowHelpId } from '../../core/view/BaseEuiView';
import { frame, type ItemTapEvent, storage } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { type CardLevel, LevelState, levelState } from './levels';

/**
 * The numbers are used as config keys, as part of storage keys and in comparisons with the card
 * score, so they cannot be renumbered freely.
 */
enum Stage {
  Idle = 1,
  Box = 2,
}

const TYPE = 8;
const UPGRADE = 0;
const STEP = 127;
/** Curios that improve the card, with the corresponding privileges. */
const [IDLE_CURIO, MORE_COUNT, BOX_CURIO, MORE_RATE] = [130615, 40, 130609, 39];
const FIRST_DAYS = 3;

const activity = (): ActivityPrivilegeData | null => GameModules.ActivityModel.getFirstAvailableActivityByType(TYPE);
/**
 * The key starts with the user's serial info, so players sharing a device have separate marks.
 */
const openedKey = (stage: Stage): string => `${Util.getUserSerialInfo()}PrivilegeCard_${stage}`;
const levelsOf = (id: number, stage: Stage) => GameModules.Config.Activity8Config?.[id]?.[stage];

/** Bonus of an owned curio; 0 otherwise. */
export function curioBonus(curio: number, attribute: number): number {
  // Falls back to 0 at any gap: no curio model, curio not owned, or no such attribute in its
  // config.
  const { CuriosModel: curios } = GameModules;
  return curios?.isHave(curio) ? (curios.getProp(curio)?.config.passiveAttr?.[attribute] ?? 0) : 0;
}

export interface ActivityIdlePrivilegeCard extends ActivityIdlePrivilegeCardSkin {}
/** The first stage of a card that grows with the player's progress: more keys each day. Shows its levels and their requirements. */
export class ActivityIdlePrivilegeCard extends eventWindow<ActivityPrivilegeData>({
  type: TYPE,
  guard: Guard.Known,
  events: [MessageDef.Recharge_Info_Update],
}) {
  protected readonly _curStage: Stage = Stage.Idle;

  /** Whether a stage can be bought and was never shown on this device. */
  static checkShowRedPoint(stage = Stage.Idle): boolean {
    const data = AppInfo.ckState ? null : activity();
    if (!data || !levelsOf(data.id, stage)) return false;
    // A score below the stage means its turn has not come: with score 1, stage 2 gets no dot. A
    // stage already bought gets none either.
    if (data.checkStageActivation(stage) || data.getPrivilegeCardScore() < stage) return false;
    return storage.getItem(openedKey(stage)) !== 'true';
  }

  /**
   * This check and the next split the same condition by server day, from day 4 on and up to day 3,
   * so at most one of the two dots is lit.
   */
  static checkShowRedPoint2 = (stage = Stage.Idle): boolean =>
    GameModules.GameServer.serverOpenDay > FIRST_DAYS && ActivityIdlePrivilegeCard.checkShowRedPoint(stage);
  static checkShowRedPoint3 = (stage = Stage.Idle): boolean =>
    GameModules.GameServer.serverOpenDay <= FIRST_DAYS && ActivityIdlePrivilegeCard.checkShowRedPoint(stage);

  constructor() {
    super();
    this.skinName = 'ActivityIdlePrivilegeCardSkin';
  }

  protected override OnOpen(): void {
    GameModules.TemporaryRecordsModel?.setSameDayRecord(`PrivilegeCard_${this._curStage}`);
    MessageCenter.ins().dispatchImmediate(MessageDef.PRIVILEGE_ACTIVITY);
    // Must be stored before the red point update is dispatched, because checkShowRedPoint reads
    // this key and would otherwise still find the stage unseen.
    storage.setItem(openedKey(this._curStage), 'true');
    dispatch(MessageDef.RED_POINT_UPDATE);
    this.popAniTarget = this.commonWin;
    super.OnOpen();
    this.AddClick(this.buyBtn, this.buy);
    this.AddItemClick(this.levelList, (event) => {
      const { itemIndex } = event as ItemTapEvent;
      // Each request opens the next level.
      this.afterReply(() => {
        // The state is read again after the reply, not at the tap, since an earlier request may
        // have opened this level meanwhile. Taps on levels that cannot be unlocked send nothing.
        if (levelState(this.levels()[itemIndex]) === LevelState.CanUnlock) this.operate(UPGRADE);
      });
    });
    this.scrollToReached();
  }

  private get rechargeId(): number {
    // Gives 0 when the stage has no recharge configured. The buy button is then hidden and buy()
    // does nothing.
    return GameModules.Config.Activity8TypeConfig?.[this.activity!.id]?.[this._curStage]?.rechargeId ?? 0;
  }

  private get isActive(): boolean {
    return this.activity!.checkStageActivation(this._curStage);
  }

  /** What an owned curio adds to the card. */
  protected bonus(): { rate: number; count: number } {
    return { rate: 0, count: curioBonus(IDLE_CURIO, MORE_COUNT) };
  }

  private levels(): CardLevel[] {
    const [data, stage] = [this.activity!, this._curStage];
    // Curio bonuses count only once the stage is bought. Before that the rows show the plain table
    // values.
    const { rate, count } = this.isActive ? this.bonus() : { rate: 0, count: 0 };
    // The rate is raised by a percentage and kept to two decimals: a rate of 7 with a bonus of 5
    // gives 7 * 105 = 735, shown as 7.35. The count is simply added to. Progress fields are the
    // same in each row.
    return records(levelsOf(data.id, stage)).map((row) => ({
      ...row,
      id: data.id,
      stage,
      rate: Math.round(row.rate * (100 + rate)) / 100,
      count: row.count + count,
      unlockLv: data.getPrivilegeCardLv(stage),
      record: data.getPrivilegeCardRecord(stage),
      isActive: this.isActive,
    }));
  }

  protected draw(): void {
    const levels = this.levels();
    if (!levels.length) return;
    this.levelList.updateData(levels);
    this.consumeList.updateData(levels);
    // Lines run between level marks, so four levels need three steps, 381 high. With three of them
    // reached the bar covers two steps, 254. The lower bound of 0 keeps the bar from going
    // negative when none is reached.
    this.ground.height = (levels.length - 1) * STEP;
    this.bar.height = Math.max(0, this.reached(levels) - 1) * STEP;
    // The record is the same in each row, so the first will do; the early return above guarantees
    // that it exists.
    this.recordLab.text = String(levels[0].record);
    // Finds no row when no level matches the unlocked one, and showWorth then displays 0.
    this.showWorth(levels.find(({ level, unlockLv }) => level === unlockLv));
    Util.setIncludeInLayoutVisible(this.buyBtn, !this.isActive && this.rechargeId > 0);
    this.heldImg.visible = this.isActive;
    if (this.rechargeId) this.buyBtn.setPriceById(this.rechargeId);
  }

  /**
   * Counts the rows whose requirement is met. The callers use the count as a position, which holds
   * as long as the rows are in rising order of consume.
   */
  private reached(levels: readonly CardLevel[]): number {
    return levels.filter(({ consume, record }) => consume <= record).length;
  }

  private scrollToReached(): void {
    const top = (this.reached(this.levels()) - 1) * STEP;
    // The content height is read after rendering, when the new rows have been laid out. The target
    // is then held between 0 and the end of the content; with no level reached, top is -127 and
    // becomes 0.
    frame.afterRender(() => {
      const { levelGroup } = this;
      levelGroup.scrollV = Math.max(0, Math.min(top, levelGroup.contentHeight - levelGroup.height));
    }, this);
  }

  /** Shows the effect of the card at its current level. */
  protected showWorth(now?: CardLevel): void {
    const count = this.isActive ? (now?.count ?? 0) : 0;
    this.worthLab.text = text(30033544, this.activity!.getPrivilegeCardAddCount(this._curStage), count); // 已多得 {0} 把钥匙 每日多得 {1} 把
    this.showTip(30038357, this.bonus().count); // 秘宝加成：每日钥匙 +{0}
  }

  protected showTip(wording: number, bonus: number): void {
    this.tipLab.text = text(wording, bonus);
    Util.setIncludeInLayoutVisible(this.tipLab, this.isActive && bonus > 0);
  }

  /** The stages must be bought in order. */
  private buy(): void {
    // Equality is stricter than the red dot's check: with score 2 the first stage cannot be
    // ordered again, and with score 1 the second cannot be ordered yet.
    if (this.activity!.getPrivilegeCardScore() === this._curStage && this.rechargeId)
      GameModules.RechargeModel.sendRecharge(this.rechargeId);
  }
}
WindowHelpId(48)(ActivityIdlePrivilegeCard);

/** The second stage: more from boxes. */
export class ActivityBoxPrivilegeCard extends ActivityIdlePrivilegeCard {
  /**
   * A subclass field is assigned after the base constructor has finished, so code run from that
   * constructor would still see the first stage.
   */
  protected override readonly _curStage = Stage.Box;

  /**
   * Fixes the stage, so an argument passed by a caller has no effect here.
   */
  static override checkShowRedPoint = (): boolean => ActivityIdlePrivilegeCard.checkShowRedPoint(Stage.Box);

  protected override bonus(): { rate: number; count: number } {
    // Turns the curio's value into whole percent: 1500 becomes 15, and levels() then raises a rate
    // of 20 to 23.
    return { rate: Math.round(curioBonus(BOX_CURIO, MORE_RATE) / 100), count: 0 };
  }

  protected override showWorth(now?: CardLevel): void {
    const isActive = this.activity!.checkStageActivation(this._curStage);
    this.worthLab.text = text(30033549, isActive ? (now?.rate ?? 0) : 0); // 开箱修为 +{0}%
    this.showTip(30038358, this.bonus().rate); // 秘宝加成：提升 {0}%
  }
}
WindowHelpId(49)(ActivityBoxPrivilegeCard);
