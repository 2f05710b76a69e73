import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { UIUtils } from '../../core/ui/UIUtils';
import { Component, type DisplayObject, type Point } from '../../engine';
import { openWindow } from '../../ui/windows';
import type { EquipListItem } from './EquipListItem';
import { EQUIP_SLOTS } from './EquipModel';
import { HELMET, hasHelmetNews, showTypeOfPiece } from './pieceLook';

/** First slot of the second row, which can be replaced by the growth buttons. */
const SECOND_ROW = 7;

export interface EquipListPanel extends EquipListPanelSkin {}
/** The twelve equipment slots on the main screen. */
export class EquipListPanel extends Component {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.slots.forEach((slot, i) => {
      slot.addClickEvent(() => this.openPiece(i + 1));
      UIUtils.SetClickEffect(slot, slot);
    });
  }

  private get slots(): EquipListItem[] {
    return this.slotGroup.children as EquipListItem[];
  }

  protected override attached(): void {
    super.attached();
    for (const event of [MessageDef.EQUIP_INFO_UPDATE, MessageDef.EQUIP_FASHION_CHANGE])
      MessageCenter.ins().addListener(event, this.UpdateUI, this);
    this.UpdateUI();
  }

  protected override detached(): void {
    super.detached();
    MessageCenter.ins().removeAll(this);
  }

  UpdateUI(): void {
    const { EquipModel: model } = GameModules;
    this.slots.forEach((slot, i) => {
      const equip = model?.getMapEquipInfo(i + 1);
      if (equip) slot.data = { equip, showUnderBg: true, showSkin: true };
      else slot.SetEmpty(i + 1);
    });
    const isOld = !registry.get('MainPanelHelper')?.isNewMainPanel();
    UIUtils.ShowRedPoint(this.slots[HELMET - 1], isOld && hasHelmetNews());
  }

  private openPiece(type: number): void {
    const equip = GameModules.EquipModel.getMapEquipInfo(type);
    if (equip) openWindow('EquipDataPanel', equip, showTypeOfPiece(equip));
  }

  /** Shows or hides the second row. */
  setShowState(whole: boolean): void {
    this.slots.forEach((slot, i) => {
      slot.visible = slot.includeInLayout = whole || i + 1 < SECOND_ROW;
    });
  }

  /** Target position for a flying piece; undefined if the slot does not exist. */
  getEquipItemPosByType(type: number): Point | undefined {
    const slot = this.slots[type - 1];
    if (type < 1 || type > EQUIP_SLOTS || !slot) return undefined;
    const arrow = slot.visible ? undefined : arrowOfRoleButtons();
    return arrow ? arrow.localToGlobal(-40, -75) : slot.localToGlobal(slot.width / 2, slot.height / 2);
  }
}

/** Button that expands the hidden row. Used as the target while the row is hidden. */
const arrowOfRoleButtons = (): DisplayObject | undefined =>
  (registry.get('MainPanelHelper')?.getView() as { middleBottomBtnGroup?: { arrowBtn: DisplayObject } } | undefined)
    ?.middleBottomBtnGroup?.arrowBtn;
