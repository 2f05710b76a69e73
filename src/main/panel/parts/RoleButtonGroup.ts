import { UIUtils } from '../../../core/ui/UIUtils';
import { Component, type DisplayObject, type TileLayout } from '../../../engine';

/** Buttons that are visible only when the group is expanded. */
const FOLDED = ['artifactBtn', 'valhallaBtn', 'bloodlineBtn', 'curIosBtn', 'elfBtn', 'lockBtn1'] as const;

const SIX = { columns: 6, scale: 1, width: 670, gap: 15, top: 5 };
const SEVEN = { columns: 7, scale: 0.95, width: 690, gap: 6, top: 12 };
const FOUR = { columns: 4, scale: 1, width: 404, gap: 8, top: 0 };

export interface RoleButtonGroup extends RoleButtonGroupSkin {}
/** Buttons of the growth systems, in one or two rows. */
export class RoleButtonGroup extends Component {
  private shape: typeof SIX | undefined;

  /** With pet souls, one more column is needed. */
  updateRoleBtn(withPetSoul: boolean): void {
    this.arrange(withPetSoul ? SEVEN : SIX);
    UIUtils.setIncludeInLayoutVisible(this.lockBtn2, withPetSoul);
  }

  /** Shows all buttons, for a separate window. */
  showAll(): void {
    this.arrange(FOUR);
    this.lockBtn2.removeFromParent();
    UIUtils.setIncludeInLayoutVisible(this.arrowBtn, false);
  }

  private arrange(shape: typeof SIX): void {
    if (shape === this.shape) return;
    this.shape = shape;
    const { mainGr, middleBottomBtnGroup: buttons } = this;
    const layout = buttons.layout as TileLayout;
    mainGr.width = shape.width;
    layout.requestedColumnCount = shape.columns;
    layout.horizontalGap = shape.gap;
    layout.paddingTop = shape.top;
    for (const button of buttons.children) button.scaleX = button.scaleY = shape.scale;
  }

  setShowState(unfolded: boolean, withPetSoul: boolean): void {
    for (const name of FOLDED) UIUtils.setIncludeInLayoutVisible(this[name], unfolded);
    if (withPetSoul) UIUtils.setIncludeInLayoutVisible(this.lockBtn2, unfolded);
    this.arrow.scaleY = unfolded ? -1 : 1;
  }

  /** Number → component that a guide can point at. */
  guideTargets(): Record<number, DisplayObject> {
    return {
      501: this.formationBtn,
      502: this.mountBtn,
      504: this.petBtn,
      505: this.artifactBtn,
      506: this.fateBtn,
      507: this.spiritBtn,
      508: this.fishBtn,
      511: this.valhallaBtn,
      512: this.bloodlineBtn,
      513: this.curIosBtn,
      514: this.elfBtn,
      515: this.petSoulBtn,
    };
  }
}
