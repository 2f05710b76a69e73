import { UIUtils } from '../../core/ui/UIUtils';
import { Component, type TileLayout } from '../../engine';

/** Those that show when the player has unfolded the group. */
const FOLDED = ['artifactBtn', 'valhallaBtn', 'bloodlineBtn', 'curIosBtn', 'elfBtn', 'lockBtn1'] as const;

const SIX = { columns: 6, scale: 1, width: 670, gap: 15, top: 5 };
const SEVEN = { columns: 7, scale: 0.95, width: 690, gap: 6, top: 12 };

export interface RoleButtonGroup extends RoleButtonGroupSkin {}
/** The parts of the game that make a player stronger, in one row or two. */
export class RoleButtonGroup extends Component {
  private shape: typeof SIX | undefined;

  /** Pet souls need one column more. */
  updateRoleBtn(withPetSoul: boolean): void {
    const shape = withPetSoul ? SEVEN : SIX;
    if (shape === this.shape) return;
    this.shape = shape;
    const { mainGr, middleBottomBtnGroup: buttons } = this;
    const layout = buttons.layout as TileLayout;
    mainGr.width = shape.width;
    layout.requestedColumnCount = shape.columns;
    layout.horizontalGap = shape.gap;
    layout.paddingTop = shape.top;
    for (const button of buttons.children) button.scaleX = button.scaleY = shape.scale;
    UIUtils.setIncludeInLayoutVisible(this.lockBtn2, withPetSoul);
  }

  setShowState(unfolded: boolean, withPetSoul: boolean): void {
    for (const name of FOLDED) UIUtils.setIncludeInLayoutVisible(this[name], unfolded);
    if (withPetSoul) UIUtils.setIncludeInLayoutVisible(this.lockBtn2, unfolded);
    this.arrowBtn.scaleY = unfolded ? -1 : 1;
  }
}
