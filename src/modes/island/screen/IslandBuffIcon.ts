import { GameModules } from '../../../core/modules/GameModules';
import { UIUtils } from '../../../core/ui/UIUtils';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { openWindow } from '../../../ui/windows';

export interface IslandBuff {
  /** Id of the altar, and the number of altars of this type that the camp holds. */
  id: number;
  count: number;
  showBuilding: boolean;
}

export interface IslandBuffIcon extends IslandBuffIconSkin {}
/** Effect of an altar. The icon is grey if the camp holds none. */
export class IslandBuffIcon extends ItemRenderer<IslandBuff> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    UIUtils.SetClickEffect(this, this, 0.9);
    this.addClickEvent(() => openWindow('IslandBuffInfoPanel', this), this);
  }

  protected override dataChanged(): void {
    const { id = 0, count = 0 } = this.data ?? {};
    this.iconImg.source = GameModules.Config.IslandAltarConfig?.[id]?.icon ?? '';
    UIUtils.setGray(this.iconImg, !count);
    this.countLabel.text = count > 1 ? `x${count}` : '';
  }
}
