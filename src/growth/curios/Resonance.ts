/*
 * Shows sets of curios and the bonuses they give: a list filtered by shop, a window for one set,
 * and a total of the active bonuses. A list row and the window for one set fill their shared
 * components through `showGroup`, and both send a tap on a member through `openMember`. Progress
 * of a set is not stored here but worked out again from the model on each refresh. The list view
 * and the window refresh when they open and when a curio message arrives.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { BaseView } from '../../core/view/BaseView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { ItemTapEvent } from '../../engine';
import { frame, ItemTapEvent as Tap } from '../../engine';
import { attrLines, type Detail, DetailPanel } from '../../ui/details';
import { openWindow } from '../../ui/windows';
import { privilegeText } from './describe';
import { type EchoStep, shownGroups, stepsOf } from './echoes';
import type { CurioEchoRow } from './rules';
import { ALL_SHOPS, shopNames } from './shops';

export interface CuriosResonanceAttrCell extends CuriosResonanceAttrCellSkin {}
/** A step of a group. */
export class CuriosResonanceAttrCell extends ItemRenderer<EchoStep> {
  protected override dataChanged(): void {
    const { desc, attrs, privileges, isActivate, isEnough } = this.data;
    this.titleLab.text = desc;
    this.attrList.updateData(attrs);
    this.privilegeLab.text = privileges.join('，');
    this.stateLab.text = isActivate ? say('生效中') : isEnough ? say('已达成') : say('未达成');
    this.stateLab.textColor = isActivate ? 0x578e4f : 0xb6633f;
    // A step that is reached but not active is dimmed just like one that is not reached. Only the
    // text of the state label tells the two apart.
    this.leftGroup.alpha = this.stateLab.alpha = isActivate ? 1 : 0.6;
  }
}

/** Shows a set in the components that cell and window have in common. */
function showGroup(
  parts: Pick<CuriosResonanceCell, 'memberList' | 'stepList' | 'countLab'>,
  group: CurioEchoRow,
): void {
  const owned = group.suit.filter((id) => GameModules.CuriosModel.isHave(id)).length;
  parts.countLab.text = `${owned}/${group.suit.length}`;
  // The list gets a copy, so nothing that happens to its data can reach the shared config row. The
  // order must stay that of `suit`, because `openMember` looks up the tapped index there.
  parts.memberList.updateData([...group.suit]);
  const steps = stepsOf(group);
  parts.stepList.updateData(steps);
  // The last active step is the one to scroll to. Without an active step the result is -1, which
  // `Math.max` below turns into 0, the top of the list.
  const active = steps.findLastIndex(({ isActivate }) => isActivate);
  // The move waits for the next rendering, since the steps were only just handed to the list.
  frame.afterRender(() => parts.stepList.moveToIndex(Math.max(0, active)), parts);
}

const openMember = (group: CurioEchoRow, { itemIndex }: ItemTapEvent): void =>
  void openWindow('CuriosLevelUpMainWin', [...group.suit], group.suit[itemIndex]);

export interface CuriosResonanceCell extends CuriosResonanceCellSkin {}
/** A set of curios and its bonus. */
export class CuriosResonanceCell extends ItemRenderer<CurioEchoRow> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // Registered once per renderer. The handler reads `this.data` at the time of the tap, so a
    // renderer that was given another set in the meantime opens the members of that one.
    this.memberList.addEventListener(Tap.ITEM_TAP, (event: ItemTapEvent) => openMember(this.data, event), this);
  }

  protected override dataChanged(): void {
    this.nameLab.text = text(this.data.name);
    showGroup(this, this.data);
  }
}

/** Total of the active set bonuses. */
export class CuriosResonanceAttr extends DetailPanel {
  protected override describe(): Detail {
    const { attrs, privileges } = GameModules.CuriosModel.getEchoTotals();
    const words = Object.entries(privileges).map(([id, value]) => privilegeText(Number(id), value));
    const groups = shownGroups();
    // A set counts once, however many of its steps are active.
    const active = groups.filter((group) => stepsOf(group).some(({ isActivate }) => isActivate)).length;
    // With no active set, the note invites the player to collect one instead of showing 0 of the
    // total. The skill part is added only if there are privileges: an empty `words` gives 0, and
    // spreading 0 adds no field.
    return {
      title: say('共鸣总览'),
      note: active
        ? say('已生效 {0}/{1} 组', active, groups.length)
        : say('集齐一组秘宝，便有共鸣加成。现有{0}组可以收集', groups.length),
      attrs: attrLines(attrs).map((line) => ({ ...line, isAdd: true, canClick: true })),
      ...(words.length && { skill: { name: say('特权'), desc: words.join('<br>') } }),
    };
  }
}

export interface CuriosResonanceView extends CuriosResonanceViewSkin {}
/** All sets by shop. */
export class CuriosResonanceView extends BaseView {
  static override NAME = 30038310; // 共鸣
  /**
   * Shop ids in the order of the tabs, so that the selected index leads to a shop.
   */
  private shops: number[] = [];

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddChange(this.shopTabs, () => this.refresh(true));
    this._AddClick(this.detailBtn, () => openWindow(CuriosResonanceAttr));
  }

  protected override OnOpen(): void {
    // The arrow function calls `refresh` without arguments. Updates while the view is open
    // therefore keep `toTop` false, whatever the message carries.
    for (const event of [MessageDef.CURIOS_PROP_UPDATE, MessageDef.CURIOS_INFO_UPDATE])
      this.observe(event, () => this.refresh());
    const tabs = shopNames();
    // Must be filled before `refresh`, which translates the tab index with it.
    this.shops = tabs.map(({ shop }) => shop);
    this.shopTabs.updateData(tabs.map(({ name }) => name));
    this.shopTabs.selectedIndex = 0;
    this.refresh(true);
  }

  private refresh(toTop = false): void {
    // An index without an entry, such as -1 for no selection, falls back to all shops.
    const shop = this.shops[this.shopTabs.selectedIndex] ?? ALL_SHOPS;
    const groups = shownGroups().filter(({ materialType }) => shop === ALL_SHOPS || materialType === shop);
    this.list.updateData(groups, toTop);
    this.emptyGroup.visible = !groups.length;
  }
}

export interface CuriosResonanceInfoPanel extends CuriosResonanceInfoPanelSkin {}
/** Details of a set: `openWindow('CuriosResonanceInfoPanel', id)`. */
export class CuriosResonanceInfoPanel extends BaseEuiView {
  private group: CurioEchoRow | undefined;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddItemClick(this.memberList, (event: ItemTapEvent) => this.group && openMember(this.group, event));
  }

  protected override OnOpen(id: number): void {
    // An id without a config row closes the window at once. The return comes before `observe`, so
    // `refresh` never runs without a group and may use `this.group!`.
    this.group = GameModules.Config.CuriosEchoConfig?.[id];
    if (!this.group) {
      this.CloseSelf();
      return;
    }
    this.observe(MessageDef.CURIOS_PROP_UPDATE, this.refresh);
    this.refresh();
  }

  private refresh(): void {
    this.commonWin.Title = text(this.group!.name);
    showGroup(this, this.group!);
  }
}
