/*
 * Shows the available shapes in two lists and reports the confirmed one through a callback. A tap
 * stores the shape in selectId and redraws both lists, which moves the highlight; nothing leaves
 * the window until the confirm button is pressed. The choice starts empty on each opening.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { ItemTapEvent } from '../../../engine';
import type { LinkData } from '../board/links';
import { NONE, valuesOf } from '../boards/rules';

const TITLE = 30036163; // 选择走向
const PLACED = 30036135; // 这枚阵纹正在法阵上，请先取下
/** Shapes with a single side have a separate list. */
const SIMPLE = 1;

interface ShapeData extends LinkData {
  shape: number;
}

export interface ValhallaFormationTransformWishView extends ValhallaFormationTransformWishViewSkin {}
/** Lets the player select the desired shape of a link. */
export class ValhallaFormationTransformWishView extends BaseEuiView {
  private selectId = NONE;
  private callback: ((shape: number) => void) | undefined;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    // Both lists share one handler and one selectId, so a selection in one list removes the
    // highlight in the other.
    for (const list of [this.list1, this.list2])
      this._AddItemClick(list, ({ item }: ItemTapEvent) => this.choose(item as ShapeData));
    this._AddClick(this.btnComfirm, () => {
      // The callback has to run before closing, because OnClose clears it.
      this.callback?.(this.selectId);
      this.CloseSelf();
    });
  }

  protected override OnOpen(_link: number, callback: (shape: number) => void): void {
    this.commonWin.Title = text(TITLE);
    this.selectId = NONE;
    this.callback = callback;
    this.updateUI();
  }

  protected override OnClose(): void {
    this.callback = undefined;
  }

  private updateUI(): void {
    const shapes = valuesOf(GameModules.Config.ValhallaFormationConnectShapeConfig).sort((a, b) => b.id - a.id);
    const cell = ({ id: shape }: { id: number }): ShapeData => {
      // The level 1 link stands for the shape. If the model returns no id, connectData stays
      // undefined, which choose uses to refuse the cell.
      const id = GameModules.ValhallaFormationModel.getConnectItemIdByShapeAndLevel(shape, 1);
      return { connectData: id > 0 ? { id } : undefined, shape, selected: shape === this.selectId };
    };
    this.list1.updateData(shapes.filter(({ dir }) => dir === SIMPLE).map(cell));
    this.list2.updateData(shapes.filter(({ dir }) => dir !== SIMPLE).map(cell));
  }

  private choose({ shape, connectData }: ShapeData): void {
    // A refused cell leaves the earlier selection as it was.
    if (!connectData) tip(PLACED);
    else {
      this.selectId = shape;
      this.updateUI();
    }
  }
}
