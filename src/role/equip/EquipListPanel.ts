import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { CommonUtils } from '../../core/util/CommonUtils';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { ArrayCollection, Component, type Point } from '../../engine';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { EQUIP_SLOTS, type Equip } from './EquipModel';

/** The simplest piece of each slot stands for the empty slot. */
const FIRST_PIECES = 80_100;

export interface EquipListItem extends EquipListItemSkin {}
/** A slot, with the piece that is worn there. */
export class EquipListItem extends ItemRenderer<{ type: number; equip?: Equip }> {
  protected override dataChanged(): void {
    const { equip, type } = this.data;
    this.frame.source = equip ? QualityUtil.getItemQualityFrameBg(equip.quailty) : 'panel_inset_png';
    this.icon.source = ResDataPath.GetImgByID(equip?.id ?? FIRST_PIECES + type);
    this.icon.alpha = equip ? 1 : 0.35;
    const power = GameModules.EquipModel.calPower(equip);
    this.powerLab.text = equip ? CommonUtils.overLength(power) : '';
  }
}

export interface EquipListPanel extends EquipListPanelSkin {}
/** All slots of the player. */
export class EquipListPanel extends Component {
  private shownSlots = EQUIP_SLOTS;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.refresh();
  }

  refresh(): void {
    const { EquipModel: model } = GameModules;
    const slots = Array.from({ length: this.shownSlots }, (_, i) => ({
      type: i + 1,
      equip: model?.getEquipByType(i + 1),
    }));
    this.list.dataProvider = new ArrayCollection(slots);
  }

  /** The second row gives its place to something else. */
  setShowState(whole: boolean): void {
    this.shownSlots = whole ? EQUIP_SLOTS : EQUIP_SLOTS / 2;
    this.refresh();
  }

  /** The middle of a slot on the stage; nothing for one that does not show. */
  getEquipItemPosByType(type: number): Point | undefined {
    const slot = this.list.getElementAt(type - 1);
    return slot?.localToGlobal(slot.width / 2, slot.height / 2);
  }
}
