/*
 * Fills one row of an attribute list with a name and a signed value, and switches the skin state
 * for maximum values.
 */
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { GameUtil } from '../../ui/values/GameUtil';
import type { KeyAttribute } from '../attributes/keyAttributes';

/**
 * Merges the skin's parts into the class type, so the labels need no fields.
 */
export interface OtherPlayerInfoAttrItem extends OtherPlayerInfoAttrItemSkin {}
/** One of the twelve attributes of a player. */
export class OtherPlayerInfoAttrItem extends ItemRenderer<KeyAttribute> {
  protected override dataChanged(): void {
    const { attr, isMax } = this.data;
    this.nameLab.text = Util.parseAttrName(attr.id);
    this.valueLab.text = `+${GameUtil.formatAttrValue1(attr.id, attr.val)}`;
    this.currentState = isMax ? 'max' : 'normal';
  }
}
