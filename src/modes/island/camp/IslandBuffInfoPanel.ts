/*
 * Opens a bubble beside an altar icon with the altar's name, its effect and, if the icon asks for
 * it, a picture of the building. The icon passed to OnOpen supplies both the id for the configs
 * and the position.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { parseMarkup } from '../../../engine';
import { placeBeside } from '../../../ui/popups/bubbles/placeBeside';
import type { IslandBuffIcon } from '../screen/IslandBuffIcon';

export interface IslandBuffInfoPanel extends IslandBuffInfoPanelSkin {}
/** Explains the effect of an altar, beside its icon. */
export class IslandBuffInfoPanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.panelGroup;
    this._AddClick(this.bgImage, this.CloseSelf);
  }

  protected override OnOpen(icon: IslandBuffIcon, isBelow = true): void {
    const { id, showBuilding = false } = icon.data;
    // The same id is looked up in the altar and the building config. A missing altar entry gives
    // text id 0 for name and description.
    const { effectName = 0, effectDesc = 0 } = GameModules.Config.IslandAltarConfig?.[id] ?? {};
    const { uiShowRes } = GameModules.Config.IslandBuildingConfig?.[id] ?? {};
    this.buffIcon.data = { id, count: 1, showBuilding };
    this.nameLabel.text = text(effectName);
    this.descLabel.textFlow = parseMarkup(text(effectDesc));
    this.buildingImg.source = uiShowRes ?? '';
    UIUtils.setIncludeInLayoutVisible(this.buildingImg, showBuilding);
    // The texts affect the size of the group, so its layout is computed before it is placed.
    this.panelGroup.validateNow();
    this.atEachSize(() => placeBeside(icon, this.panelGroup, isBelow));
  }
}
