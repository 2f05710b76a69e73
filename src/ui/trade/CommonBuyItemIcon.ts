/*
 * Draws one stack of items: the icon receives the whole stack, while the name is looked up by its
 * id whenever the data changes.
 */
import { ResDataPath } from '../../core/resources/ResDataPath';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { Stack } from '../rows';

export interface CommonBuyItemIcon extends CommonBuyItemIconSkin {}

/** Item with its name, for buy and sell dialogs. */
export class CommonBuyItemIcon extends ItemRenderer<Stack> {
  protected override dataChanged(): void {
    this.itemIcon.data = this.data;
    this.nameLabel.text = ResDataPath.GetItemNameById(this.data.id);
  }
}
