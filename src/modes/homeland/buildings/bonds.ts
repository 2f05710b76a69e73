/*
 * Shows the bonds between buildings and lets the player activate those whose buildings are all
 * unlocked. The window combines each config row with its state in the model, sorts the result and
 * gives it to the list, whose items look up the remaining details by id. A tap sends a request
 * only. The new state appears when one of the observed messages makes the window build its rows
 * again.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text, tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { Stack } from '../../../ui/rows';
import { GameUtil } from '../../../ui/values/GameUtil';

const NOT_COMPLETE = 30107103; // 羁绊尚未集齐
const [GREEN, RED] = [0x2ca04e, 0xd64e4e];
const model = () => GameModules.HomelandModel;

interface Bond {
  id: number;
  isActivate: boolean;
  /**
   * True while the bond is complete but not yet activated.
   */
  isRed: boolean;
}

const bonds = () => records(GameModules.Config.HomelandBondConfig);
/**
 * An empty list of buildings counts as complete, because every() is true for it. The red point of
 * the window therefore asks for at least one building as well.
 */
const isComplete = ({ buildings }: { buildings: number[] }): boolean =>
  buildings.every((id) => model().isBuildingUnlock(id));

export interface HomelandResonanceBuildingIcon extends HomelandResonanceBuildingIconSkin {}
/** A building in a bond. */
export class HomelandResonanceBuildingIcon extends ItemRenderer<{ id: number; isLock: boolean }> {
  protected override dataChanged(): void {
    const { id, isLock } = this.data;
    this.itemIcon.data = { id, count: 0, blockClick: true };
    this.nameLab.text = ResDataPath.GetItemNameById(id);
    this.itemIcon.tint = isLock ? 0x9a9a9a : 0xffffff;
    this.lockImg.visible = isLock;
  }
}

export interface HomelandBondReward extends HomelandBondRewardSkin {}
export class HomelandBondReward extends ItemRenderer<Stack> {
  protected override dataChanged(): void {
    this.itemIcon.data = this.data;
  }
}

export interface HomelandResonanceItem extends HomelandResonanceItemSkin {}
/** A bond, which is a group of buildings with additional attributes. */
export class HomelandResonanceItem extends ItemRenderer<Bond> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.activateBtn.addClickEvent(() => {
      const row = GameModules.Config.HomelandBondConfig?.[this.data.id];
      // One tap activates all bonds that are ready, not just the tapped one. If bonds 2 and 5 are
      // complete and inactive, a tap on either sends both ids. The list is built at the tap, so it
      // follows the current state of the model.
      const ready = bonds().filter((bond) => !model().isResonaceActivate(bond.id) && isComplete(bond));
      if (row && isComplete(row)) model().sendActivateResonance(ready.map(({ id }) => id));
      else tip(NOT_COMPLETE);
    });
  }

  protected override dataChanged(): void {
    const { id, isActivate, isRed } = this.data;
    const row = GameModules.Config.HomelandBondConfig?.[id];
    // Without a config row the item keeps its previous content.
    if (!row) return;
    // The number of unlocked members decides the progress text, its colour and the grey button.
    // With 2 of 3 unlocked, the text is (2/3) in red and the button is grey; with 3 of 3, it is
    // green and the button has its normal look.
    const own = row.buildings.filter((building) => model().isBuildingUnlock(building)).length;
    this.nameLab.text = text(row.name);
    this.attrLab.text = Object.entries(row.attrs)
      .map(([key, value]) => `${Util.parseAttrName(Number(key))}+${GameUtil.formatAttrValue(key, value)}`)
      .join('  ');
    this.progressLab.text = `(${own}/${row.buildings.length})`;
    this.progressLab.textColor = own < row.buildings.length ? RED : GREEN;
    this.list.updateData(
      row.buildings.map((building) => ({ id: building, isLock: !model().isBuildingUnlock(building) })),
    );
    this.rewardList.updateData(row.rewards);
    Util.setGray(this.activateBtn, own < row.buildings.length);
    this.activateBtn.visible = !isActivate;
    this.doneImg.visible = isActivate;
    this.redImg.visible = isRed;
  }
}

export interface HomelandResonanceView extends HomelandResonanceViewSkin {}
export class HomelandResonanceView extends BaseEuiView {
  /**
   * An arrow function that does not use `this`, so it also works when it is passed on without its
   * class.
   */
  static checkShowRedPoint = (): boolean =>
    model().getHomelandLv() > 0 &&
    bonds().some((bond) => bond.buildings.length > 0 && !model().isResonaceActivate(bond.id) && isComplete(bond));

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    const { HOMELAND_BUILDING_ACTIVATE, HOMELAND_BUILDING_INFO_UPDATE, HOMELAND_BUILDING_BOND_UPDATE } = MessageDef;
    for (const event of [HOMELAND_BUILDING_ACTIVATE, HOMELAND_BUILDING_INFO_UPDATE, HOMELAND_BUILDING_BOND_UPDATE])
      this.observe(event, this.updateUI);
  }

  protected override OnOpen(): void {
    this.updateUI();
  }

  private updateUI(): void {
    const rows = bonds().map((bond) => {
      const isActivate = model().isResonaceActivate(bond.id);
      return { id: bond.id, priority: bond.priority, isActivate, isRed: !isActivate && isComplete(bond) };
    });
    // Bonds that can be activated come first, then unfinished ones, then active ones; within a
    // group the lower priority number wins. An active bond with priority 1, an unfinished one with
    // 5 and a ready one with 9 are shown as ready, unfinished, active. The operands are swapped
    // for isRed because true has to come first there, but last for isActivate.
    const order = (a: (typeof rows)[0], b: (typeof rows)[0]) =>
      Number(b.isRed) - Number(a.isRed) || Number(a.isActivate) - Number(b.isActivate) || a.priority - b.priority;
    this.list.updateData(rows.sort(order));
  }
}
