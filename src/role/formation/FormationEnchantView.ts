/*
 * Shows the enchantments of the wings and sends attempts to raise one of them or all. The list
 * from slots() joins the configured attributes with the player's levels, and both the page and its
 * red point compute it afresh instead of keeping a copy. A tap on a row changes the selection,
 * from which refresh rebuilds the rows, the cost and the state of the page. Attempts go through
 * FormationModel, whose refresh event brings the page up to date after a reply.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { DateUtils } from '../../core/dates/DateUtils';
import { Item, System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { RedTrees } from '../../core/red/trees';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { BaseView } from '../../core/view/BaseView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { type DisplayObject, type ItemTapEvent, storage } from '../../engine';
import { GameServer } from '../../net/clock/GameServer';
import { RequestId } from '../../net/protocol/messages';
import { CostType } from '../../ui/currency/CostItem';
import { UserWarn } from '../../ui/popups/warn/UserWarn';
import { playOnce, showStanding } from '../../ui/spine';
import { GameUtil } from '../../ui/values/GameUtil';
import { percent } from '../../ui/values/percent';
import type { EnchantRow } from './rules';

const SYSTEM = System.Enchantment;
const ALL_HIGHEST = 30032749; // 符文已圆满，无需再铭刻
const TOO_LITTLE = 30032750; // 材料不足
const ASK = 30032751; // 将依次铭刻所有材料充足的符文，是否继续？
const ASK_TITLE = 30032726; // 提示
const KEY = 'openFormationEnchant';

interface Slot {
  index: number;
  attr: number;
  level: number;
  value: number;
  isSelect: boolean;
  isMax: boolean;
  probability?: number;
}

const enchantRow = (level: number): EnchantRow | undefined => GameModules.Config.FormationEnchantConfig?.[level];
/**
 * A missing row counts as not affordable, so an enchantment at its highest level never lights a
 * red point.
 */
const canPay = (row: EnchantRow | undefined): boolean =>
  !!row && GameModules.ItemModel.checkItemsEnough(row.upgradeCost, false);

/**
 * Joins by position: an index in formationEnchantType is also the index in the player's levels and
 * the one sent with an attempt. A place without a stored level counts as level 0. The default −1
 * matches no index and so selects nothing, for callers that need only the levels.
 */
function slots(selected = -1): Slot[] {
  const levels = GameModules.FormationModel.getFormationEnchantList() ?? [];
  return (GameModules.Config.FormationBaseConfig?.formationEnchantType ?? []).map((attr, index) => {
    const level = levels[index] ?? 0;
    // Two rows matter for each slot. At level 3, row 3 gives the value in force, and row 4 gives
    // the chance of the next attempt; without a row 4 the slot is at its maximum.
    const next = enchantRow(level + 1);
    const value = enchantRow(level)?.attributeParam ?? 0;
    return { index, attr, level, value, isSelect: index === selected, isMax: !next, probability: next?.probability };
  });
}

/**
 * The row that the next attempt pays for, or undefined at the highest level.
 */
const nextOf = ({ level }: Slot): EnchantRow | undefined => enchantRow(level + 1);

export interface FormationEnchantItem extends FormationEnchantItemSkin {}
/** Row of an enchantment. */
export class FormationEnchantItem extends ItemRenderer<Slot> {
  protected override dataChanged(): void {
    const { index, attr, level, value, isSelect, isMax, probability } = this.data;
    this.levelLab.text = String(level);
    // Pictures count from 1, so index 0 shows ui_xy_icon1.
    this.icon.source = `ui_xy_icon${index + 1}`;
    this.nameLab.text = Util.parseAttrName(attr);
    this.valueLab.text = `+${GameUtil.formatAttrValue(attr, value)}`;
    this.selectImg.visible = isSelect;
    this.maxImg.visible = isMax;
    // At the highest level there is no next row and hence no chance to show.
    this.chanceLab.text = probability === undefined ? '' : percent(probability);
    Util.setGray(this.icon, isMax);
  }

  play(): void {
    this.effect.res = `sp_ui_faxiang_fl_${this.data.attr}`;
    void playOnce(this.effect);
  }
}

export interface FormationEnchantView extends FormationEnchantViewSkin {}
/** Enchantments of the wings. Attempts can fail. */
export class FormationEnchantView extends BaseView {
  static override readonly NAME = () => say('铭刻');
  private selected = 0;

  static openCheck(showTip = true): boolean {
    return GameModules.UnlockSystem.isSystemUnlockTip(SYSTEM, showTip);
  }

  /** Whether an enchantment is affordable and the player has not visited the page today. */
  static checkShowRedPoint(): boolean {
    // Without the player's data each level would read as 0 and could look affordable, so the check
    // ends here.
    const { UnlockSystem: unlock, FormationModel: model } = GameModules;
    if (!unlock.isSystemUnlock(SYSTEM) || !model.formationInfo) return false;
    // A missing entry becomes 0, which counts as not visited. The key has to match the one that
    // OnOpen writes.
    const seen = Number(storage.getItem(Util.getUserSerialInfo() + KEY) ?? 0);
    const isNew = !seen || !DateUtils.isSameDay(seen, GameServer.serverTimeMilli);
    // One affordable slot is enough; those at their highest level have no next row and drop out in
    // canPay.
    return isNew && slots().some((slot) => canPay(nextOf(slot)));
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddItemClick(this.slotList, (event) => {
      this.selected = (event as ItemTapEvent).itemIndex;
      this.refresh();
    });
    this._AddStep(this.enchantBtn, RequestId.formationEnchant, this.enchant);
    this._AddClick(this.autoEnchantBtn, this.enchantAll);
  }

  protected override OnOpen(): void {
    // The visit is stored before the event goes out, so that a red point check it triggers already
    // finds today's time and returns false.
    storage.setItem(Util.getUserSerialInfo() + KEY, String(GameServer.serverTimeMilli));
    dispatch(`${MessageDef.RED_POINT_UPDATE}${SYSTEM}`);
    this.selected = 0;
    const { equippedId = 0 } = GameModules.FormationModel.formationInfo ?? {};
    showStanding(this.wings, GameModules.Config.FormationConfig?.[equippedId]?.appearId);
    this.purseList.updateData([{ itemId: Item.WingScroll }, { itemId: Item.Gold }]);
    this.observe(MessageDef.FORMATION_INFO_REFRESH, this.refresh);
    // Item changes can alter what is affordable, which the red point on the button depends on.
    this.observe(`${MessageDef.ITEM_UPDATE_TYPE}1`, this.refresh);
    this.refresh();
  }

  protected override initRedTarget(): void {
    // This node lights up for any affordable slot and therefore sits on the button for all of
    // them. The button for a single slot gets its own point in refresh.
    this.bindRedNode(RedTrees.YangchengTree, 'FormationEnchant', this.autoEnchantBtn);
  }

  private refresh(): void {
    const list = slots(this.selected);
    this.slotList.updateData(list);
    // The list is empty while the configuration has no attributes, so the slot is checked before
    // nextOf reads its level.
    const next = list[this.selected] && nextOf(list[this.selected]);
    this.currentState = next ? 'normal' : 'max';
    // Without a next row this is empty, which also clears the cost of a slot selected earlier.
    const costs = (next?.upgradeCost ?? []).map(({ id, count }) => ({
      costType: CostType.Prop,
      costId: id,
      costCount: count,
    }));
    this.costList.updateData(costs);
    UIUtils.ShowRedPoint(this.enchantBtn, canPay(next));
  }

  private cellOf(index: number): FormationEnchantItem | undefined {
    return this.slotList.getElementAt(index) as FormationEnchantItem | undefined;
  }

  private enchant(): void {
    // Kept from the moment of the tap, because the selection can change before the reply; the
    // effect then still plays on the row that was attempted.
    const { selected } = this;
    const next = nextOf(slots()[selected]);
    if (next && canPay(next))
      GameModules.FormationModel.sendFormationEnchant(selected, () => this.cellOf(selected)?.play());
    else tip(next ? TOO_LITTLE : ALL_HIGHEST);
  }

  private enchantAll(): void {
    // Leaves only the slots that can still rise. An empty list thus means that all are at their
    // highest level, while a filled one without an affordable row means too little material.
    const open = slots().map(nextOf).filter(Boolean);
    if (!open.some(canPay)) {
      tip(open.length ? TOO_LITTLE : ALL_HIGHEST);
      return;
    }
    const all = () =>
      GameModules.FormationModel.sendFormationEnchant(-1, () => {
        // The callback does not say which slots rose, so the effect plays on each row that has a
        // cell.
        for (const { index } of slots()) this.cellOf(index)?.play();
      });
    const title = text(ASK_TITLE);
    UserWarn.ins().showCheckBox('FormationAutoEnchant', text(ASK), { func: all }, null, 'checkBox', {
      title,
    });
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.enchantBtn, 2: this.autoEnchantBtn };
  }
}
