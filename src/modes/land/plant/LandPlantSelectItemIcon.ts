/*
 * Draws one entry of a list of seeds or fertilisers from its item id: the icon with the available
 * amount, shown even at zero, and the name. An item with nothing available turns grey.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { Util } from '../../../core/util/Util';
import { ItemRenderer } from '../../../core/view/ItemRenderer';

export interface LandPlantSelectItemIcon extends LandPlantSelectItemIconSkin {}
/** A selectable seed or fertiliser. */
export class LandPlantSelectItemIcon extends ItemRenderer<number> {
  protected override dataChanged(): void {
    const count = GameModules.LandModel.getAvailable(this.data);
    this.itemIcon.data = { id: this.data, count, countAlwaysShow: true };
    this.nameLab.text = ResDataPath.GetItemNameById(this.data);
    Util.setGray(this.itemIcon, count <= 0);
  }
}
