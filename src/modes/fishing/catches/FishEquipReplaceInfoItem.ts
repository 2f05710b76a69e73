/*
 * Shows an item's four basic attributes, up to two special ones, and how it compares with another
 * item. setData stores the item and fills the labels; compareInfo and setSpAttr read that stored
 * item, so setData has to run first. compareInfo then colours the basic lines and shows the
 * difference in power, which setData leaves hidden.
 */
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { text } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { Util } from '../../../core/util/Util';
import { Component } from '../../../engine';
import type { Equip } from '../../../role/equip/EquipModel';
import { GameUtil } from '../../../ui/values/GameUtil';
import { QualityUtil } from '../../../ui/values/QualityUtil';

export interface FishEquipAttr extends FishEquipAttrSkin {}
/** An attribute with its value. */
export class FishEquipAttr extends Component {}

/**
 * Ids of the basic attributes. Their order matches the labels returned by rows, as both are paired
 * by index.
 */
const BASE = [1, 2, 3, 4];
const KINDS = 6;
const ORDINARY = 1;

export interface FishEquipReplaceInfoItem extends FishEquipReplaceInfoItemSkin {}
/** An item with its attributes, compared with the one that it would replace. */
export class FishEquipReplaceInfoItem extends Component {
  private item: Equip | undefined;

  private get rows(): FishEquipAttr[] {
    return [this.attr1, this.attr2, this.attr3, this.attr4] as FishEquipAttr[];
  }

  setData(item: Equip, isWorn: boolean): void {
    this.item = item;
    const row = GameModules.Config.AssetsConfig?.[item.id];
    this.itemIcon.data = { id: item.id };
    const quality = row?.quality ?? 1;
    this.nameLab.text = `${QualityUtil.getQualityName(quality)} ${text(row?.name ?? 0)}`;
    QualityUtil.setLabelQualityStyle(this.nameLab, QualityUtil.getQualityBg(quality));
    for (const [i, line] of this.rows.entries()) {
      line.currentState = 'normol';
      line.nameLab.text = Util.parseAttrName(BASE[i]);
      line.valueLab.text = GameUtil.formatAttrValue(BASE[i], item.attrs[BASE[i]] ?? 0);
    }
    // Special attributes are those whose type is not ORDINARY and whose value on this item is
    // above 0. An attribute that the item lacks is undefined, which fails the comparison and drops
    // out.
    const special = records(GameModules.Config.AttrConfig).filter(
      (each) => !!each && each.type !== ORDINARY && item.attrs[each.id] > 0,
    );
    // There is room for two special attributes, in config order; a third would not be shown. Lines
    // without an attribute are hidden.
    for (const [i, line] of ([this.special1, this.special2] as FishEquipAttr[]).entries()) {
      const attr = special[i];
      line.visible = !!attr;
      if (!attr) continue;
      line.nameLab.text = text(attr.shortDesc ?? attr.name);
      line.valueLab.text = GameUtil.formatAttrValue(attr.id, item.attrs[attr.id]);
    }
    UIUtils.setIncludeInLayoutVisible(this.specialGr, special.length > 0);
    // The power stays hidden until compareInfo has worked it out for this item.
    this.powerGroup.visible = false;
    // A scale of -1 mirrors the background for the item that is not worn.
    this.bgImg.scaleX = isWorn ? 1 : -1;
    this.stateImg.source = isWorn ? 'ui_zb_label_1' : '';
  }

  compareInfo(other?: Equip | null): void {
    const { item } = this;
    const Model = registry.get('EquipModel');
    if (!item || !Model) return;
    const own = Model.calPower(item, true);
    // Without another item the whole power counts as gain. With 500 against 620 the gain is -120,
    // which gets the font for losses and no added plus sign.
    const gain = own - (other ? Model.calPower(other, true) : 0);
    if (other)
      for (const [i, line] of this.rows.entries()) {
        // An attribute missing on either side counts as 0, so one that only the new item has is
        // marked as a rise.
        const change = (item.attrs[BASE[i]] ?? 0) - (other.attrs[BASE[i]] ?? 0);
        line.currentState = change > 0 ? 'rise' : change < 0 ? 'fall' : 'normol';
      }
    this.powerLab.font = gain < 0 ? 'font_num_zhanliDown_fnt' : 'font_num_zhanliUp_fnt';
    this.powerLab.text = `${gain < 0 ? '' : '+'}${gain}`;
    // An equal power is hidden when there is another item to compare with; without one the power
    // is shown even if it is 0.
    this.powerGroup.visible = !other || gain !== 0;
  }

  /** Shows the highest of six attributes of a type. Returns false if the item has none. */
  setSpAttr(line: FishEquipAttr, label: { text: string }, first: number): boolean {
    // Reads six consecutive ids from first on. With first = 11 and values 0, 0, 30, 0, 30, 0 the
    // highest is 30 and indexOf finds place 2, so id 13 is shown; on a tie the lower id wins.
    const values = Array.from({ length: KINDS }, (_, i) => this.item?.attrs[first + i] ?? 0);
    const most = Math.max(...values);
    line.visible = most > 0;
    if (!line.visible) {
      label.text = '';
      return false;
    }
    const id = first + values.indexOf(most);
    label.text = text(GameModules.Config.AttrConfig?.[id]?.shortDesc ?? 0);
    line.valueLab.text = GameUtil.formatAttrValue(id, most);
    return true;
  }
}
