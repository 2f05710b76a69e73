/*
 * Lets the player use an owned item, with a layout picked by the type of its use row. OnOpen
 * stores the item first and then fills the part for that type, and playerChanged later refreshes
 * counts and limits from the models. Choice boxes gather the numbers of their cells into selects,
 * whereas the other types take one number from numInput. Both ways end in send, which passes the
 * request to ItemModel and closes the dialog. The button checks the limits again, because the
 * counts can change while the dialog is open.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text, tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { evenColumns, showInColumns } from '../../../ui/columns';
import { UserWarn } from '../../../ui/popups/warn/UserWarn';
import type { AssetsRow, Stack } from '../../../ui/rows';
import { ENOUGH, SHORT } from '../colors';
import { UseKind, type UseRow } from '../rows';
import { itemRow } from '../tables';
import { ChooseItemIcon } from './ChooseItemIcon';
import { type Choice, choicesOf, selectsOf, totalOf } from './choices';
import { packYield } from './homelandPack';

const TITLE = 30020051; // 使用道具
const CHOOSE_ONE = 30020233; // 以下道具任选其一
const YIELD = 30107122; // 可获得{0}
const WRONG_NUMBER = 30020117; // 数量不对或次数已用完
const BOX_IS_FULL = 30020310; // 已达可选上限
const TOO_MANY = 30031807; // 选得太多了，匣子不够
const NOTHING_CHOSEN = 30031808; // 请先选择
const CURIO_IS_AWAKE = 30020303; // 所选秘宝已满星，再次获得将化为碎片，确定要选吗？
const BUILDING_IS_COMPLETE = 30107154; // 所选建筑已满级，再次获得将化为材料，确定要选吗？
const BY_PRIVILEGE = 30060016; // （含特权加成）
const SPENT = 0xc73c38;
const MOST_IN_ROW = 5;

/**
 * A use type without an entry here has no layout, and OnOpen closes the dialog for it.
 */
const STATES: { [kind in UseKind]?: string } = {
  [UseKind.ChoiceBox]: 'chooseBox',
  [UseKind.DropBox]: 'dropBox',
  [UseKind.Pill]: 'pill',
  [UseKind.HomelandPack]: 'homelandPack',
};

interface PillFacts {
  effValStr?: string;
  useCnt: number;
  maxUseCnt: number;
  isPrivilege?: boolean;
}

export interface ItemUseView extends ItemUseViewSkin {}
/** Dialog for using an item: choice of the content, or number of uses. */
export class ItemUseView extends BaseEuiView {
  private item!: Stack;
  /**
   * Numbers by index in the box, as selectsOf builds them. Replaced as a whole on each accepted
   * change.
   */
  private selects: Record<number, number> = {};

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.useBtn, this.use);
  }

  protected override OnOpen(item: Stack, isPreview = false): void {
    this.commonWin.Title = text(TITLE);
    // Must be set before useRow, owned or usesLeft is read, since all three look up the id of this
    // item.
    this.item = item;
    const row = itemRow(item.id);
    const use = this.useRow;
    if (!row || !use || !STATES[use.type]) {
      this.CloseSelf();
      return;
    }
    this.currentState = STATES[use.type]!;
    this.itemIcon.data = { id: item.id, blockClick: true };
    this.useDescLabel.text = text(CHOOSE_ONE);
    Util.setIncludeInLayoutVisible(this.useDescLabel, use.type === UseKind.ChoiceBox && isPreview);
    for (const part of [this.chosenLabel, this.useBtn]) Util.setIncludeInLayoutVisible(part, !isPreview);
    if (use.type === UseKind.ChoiceBox) this.showChoices(isPreview);
    else if (use.type === UseKind.Pill) {
      this.showPill();
      this.askNumber();
    } else {
      const { rewards = [] } = use;
      if (use.type === UseKind.DropBox)
        showInColumns(this.contentList, rewards, evenColumns(rewards.length, MOST_IN_ROW));
      // Has to come before showYield, which multiplies by the number set here.
      this.askNumber();
      if (use.type === UseKind.HomelandPack) this.showYield(row);
    }
  }

  /**
   * Moves the limits without calling askNumber, which would set the number back to its starting
   * value. A choice box only gets a new total, so its list is not rebuilt and the chosen numbers
   * stay.
   */
  protected override playerChanged(): void {
    const { useRow: use, numInput } = this;
    if (use?.type === UseKind.ChoiceBox) {
      this.showTotal();
      return;
    }
    numInput.minNum = this.least;
    numInput.maxNum = Math.max(1, this.usable);
    if (use?.type === UseKind.Pill) this.showPill();
  }

  protected override OnResume(item: Stack, isPreview = false): void {
    this.OnOpen(item, isPreview);
  }

  private get useRow(): UseRow | undefined {
    return GameModules.Config.AssetsUseConfig?.[this.item.id];
  }

  private get owned(): number {
    return GameModules.ItemModel.GetItemCount(this.item.id);
  }

  private get usesLeft(): number {
    return GameModules.ItemModel.getUsesLeft(this.item.id);
  }

  // ---- box with a choice

  private showChoices(isPreview: boolean): void {
    this.selects = {};
    this.chooseList.dataProvider = choicesOf(this.item.id, this.owned, isPreview);
    this.showTotal();
    // Create all cells, since each one counts towards the total.
    this.chooseList.validateNow();
    // The listeners need the cells created just above. Each one closes over its own cell, so a
    // change is stored with the right option.
    for (const cell of this.cells) cell.numInput.setNumChangeEvent(() => this.choose(cell));
  }

  private get cells(): ChooseItemIcon[] {
    return this.chooseList.children.filter((cell) => cell instanceof ChooseItemIcon);
  }

  private get choices(): Choice[] {
    return this.cells.map(({ data }) => data);
  }

  /**
   * Stores the new number and cuts it back when all options together exceed the owned boxes. With
   * 5 boxes, 3 chosen elsewhere and 4 entered here, the excess is 2, so the input drops to 2 and
   * the second pass accepts a total of 5.
   */
  private choose({ data, numInput }: ChooseItemIcon): void {
    data.nowNum = numInput.nowNum;
    const excess = totalOf(selectsOf(this.choices)) - this.owned;
    // The test for a positive number ends the repetition: at 0 there is nothing left to cut, even
    // if the other options alone exceed the count.
    if (excess > 0 && numInput.nowNum > 0) {
      tip(BOX_IS_FULL);
      // This triggers the listener again with the lower number.
      numInput.nowNum = Math.max(0, numInput.nowNum - excess);
      return;
    }
    this.selects = selectsOf(this.choices);
    this.showTotal();
  }

  private showTotal(): void {
    const total = totalOf(this.selects);
    this.chosenLabel.text = `${total}/${this.owned}`;
    this.chosenLabel.textColor = total <= this.owned ? ENOUGH : SHORT;
  }

  // ---- number of items

  private get least(): number {
    return this.usable < 1 ? 0 : 1;
  }

  private askNumber(): void {
    const { usable, least } = this;
    // The upper bound is 1 even when nothing is usable. The range is then 0 to 1, so use has to
    // check the count itself.
    this.numInput.data = { initNum: least, minNum: least, maxNum: Math.max(1, usable), isDark: true };
  }

  /** Number that can be used now. */
  private get usable(): number {
    const { owned, usesLeft } = this;
    // -1 means no limit on uses. With 8 owned and 3 uses left the result is 3, with -1 it is 8.
    return usesLeft === -1 ? owned : Math.min(owned, usesLeft);
  }

  private showPill(): void {
    const alchemy = GameModules.AlchemyModel;
    const conditions: string | null | undefined = alchemy?.getPillConditionsDesc(this.item.id);
    const pill: PillFacts = alchemy?.getPillDesc(this.item.id) ?? this.pillUses;
    Util.setIncludeInLayoutVisible(this.conditionGroup, !!conditions);
    this.conditionLabel.text = conditions ?? '';
    const { effValStr = '', useCnt, maxUseCnt, isPrivilege } = pill;
    Util.setIncludeInLayoutVisible(this.effectLabel, !!effValStr);
    this.effectLabel.text = effValStr;
    Util.setIncludeInLayoutVisible(this.useCountGroup, maxUseCnt > 0);
    this.useCountLabel.text = `${useCnt}/${maxUseCnt}${isPrivilege ? text(BY_PRIVILEGE) : ''}`;
    this.useCountLabel.textColor = useCnt >= maxUseCnt ? SPENT : ENOUGH;
  }

  /** Data of a pill if alchemy has been removed. */
  private get pillUses(): PillFacts {
    const useCnt = GameModules.ItemModel.GetItemUseRecord(this.item.id);
    // The maximum is rebuilt from both counts: 2 recorded uses and 3 left give 2/5. Unlimited uses
    // give 0, for which showPill hides the counter.
    return { useCnt, maxUseCnt: this.usesLeft === -1 ? 0 : useCnt + this.usesLeft };
  }

  /**
   * Shows what the chosen number of packs yields: at 120 per pack, 3 packs give 360. Without a
   * yield the group is hidden and no listener is set.
   */
  private showYield(row: AssetsRow): void {
    const one = packYield(row);
    this.yieldGroup.visible = !!one;
    if (!one) return;
    this.yieldLabel.text = text(YIELD, ResDataPath.GetItemNameById(one.id));
    const show = () => {
      this.yieldCountLabel.text = String(one.count * this.numInput.nowNum);
    };
    this.numInput.setNumChangeEvent(show);
    show();
  }

  // ---- use

  private use(): void {
    const use = this.useRow;
    if (!use) return;
    const { UnlockSystem: unlocks } = GameModules;
    if (use.conditions?.length && !unlocks.checkConditions(use.conditions))
      tip(unlocks.getConditionsTip(use.conditions));
    else if (use.type === UseKind.ChoiceBox) this.useChoices();
    else {
      const count = this.numInput.nowNum;
      if (count <= 0 || count > this.usable) tip(WRONG_NUMBER);
      else this.send(count, null);
    }
  }

  private useChoices(): void {
    const total = totalOf(this.selects);
    const { usesLeft } = this;
    // Uses left need their own check, since choose limits the total only by the owned count.
    if (usesLeft !== -1 && total > usesLeft) tip(WRONG_NUMBER);
    else if (total > this.owned) tip(TOO_MANY);
    else if (!total) tip(NOTHING_CHOSEN);
    else {
      // Options that are already complete need a confirmation before sending. If both kinds are
      // chosen, only the question about the curio is asked.
      const chosen = this.choices.filter(({ nowNum }) => nowNum);
      const send = () => this.send(total, this.selects);
      const ask = (id: number) => UserWarn.ins().showWarnLabel(text(id), { func: send, thisObj: this }, null, 'sure');
      if (chosen.some(({ isShowAwake }) => isShowAwake)) ask(CURIO_IS_AWAKE);
      else if (chosen.some(({ isShowMaxStar }) => isShowMaxStar)) ask(BUILDING_IS_COMPLETE);
      else send();
    }
  }

  private send(count: number, selects: Record<number, number> | null): void {
    GameModules.ItemModel.sendUseItem(this.item.id, count, selects);
    this.CloseSelf();
  }
}
