/*
 * Renders one attribute as its name and a signed value, and lets the skin state mark maxed ones.
 */
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { KeyAttribute } from '../../role/attributes/keyAttributes';
import { GameUtil } from './GameUtil';

export interface OtherPlayerInfoAttrItem extends OtherPlayerInfoAttrItemSkin {}
/** One of a player's twelve main attributes. */
export class OtherPlayerInfoAttrItem extends ItemRenderer<KeyAttribute> {
  protected override dataChanged(): void {
    const { attr, isMax } = this.data;
    this.nameLab.text = Util.parseAttrName(attr.id);
    // The plus sign is fixed text, so a negative value would show both signs.
    this.valueLab.text = `+${GameUtil.formatAttrValue1(attr.id, attr.val)}`;
    this.currentState = isMax ? 'max' : 'normal';
  }
}
