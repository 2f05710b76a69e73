/*
 * Shows the total damage of a hit with one row per element below it. `setData` fills the total and
 * hands the parts to the list, whose rows derive icon, font and text from the attribute id.
 */
import { text } from '../../core/text/words';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Component } from '../../engine';
import { Attr } from '../record/types';
import { kindOfNumber, signed, textOf } from './numberKinds';

/** Elemental damage of a hit. */
export interface ElementDamage {
  /** Attribute id of the element, or of the element in critical hits. */
  id: number;
  value: number;
}

const CRITICAL = 30036758; // 暴击

export interface WuXingDamageValueItem extends WuXingDamageValueItemSkin {}
export class WuXingDamageValueItem extends ItemRenderer<ElementDamage> {
  protected override dataChanged(): void {
    const { id, value } = this.data;
    // Ids from 1021 on are critical, and subtracting the base of the range gives an element from
    // 1: 1013 and 1023 both lead to 3.
    const isCrit = id >= Attr.wuxingCrit1;
    const element = id - (isCrit ? Attr.wuxingCrit1 : Attr.wuxing1) + 1;
    this.iconImg.source = `battle_bm_wuxing_${element}`;
    this.valueLabel.font = `font_battle_wuxing_${element}_fnt`;
    this.valueLabel.text = (isCrit ? text(CRITICAL) : '') + signed(value);
    this.valueLabel.scaleX = this.valueLabel.scaleY = isCrit ? 1.2 : 1;
  }
}

export interface WuXingDamageContentItem extends WuXingDamageContentItemSkin {}
/** Damage of a hit, with the elemental damage below. */
export class WuXingDamageContentItem extends Component {
  override touchEnabled = false;

  /**
   * `BloodView` calls this before placing the item, because it reads the width of `totalLabel` for
   * the position.
   */
  setData(total: number, isCrit: boolean, parts: readonly ElementDamage[]): void {
    const name = isCrit ? 'CRIT' : 'NORMAL';
    this.totalLabel.font = kindOfNumber(name).font;
    this.totalLabel.text = textOf(name, total);
    // A total of 0 is hidden and also takes no room in the layout.
    this.totalLabel.visible = this.totalLabel.includeInLayout = !!total;
    this.list.updateData(parts);
  }
}
