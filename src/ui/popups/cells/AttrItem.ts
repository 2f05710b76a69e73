/*
 * Renders an attribute as name and value, with styling taken from its data, and explains it in a
 * bubble on a tap. `AttrItem` does the basic work in `dataChanged`. `AttrItem2` runs that first,
 * then chooses its own font size and, after rendering, fits the value into the space that the name
 * leaves.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { frame } from '../../../engine';
import { GameUtil } from '../../values/GameUtil';
import { CommonDescPop } from '../bubbles/CommonDescPop';

export interface AttrItemData {
  id: number;
  val: number;
  /** The value as text, instead of the usual format. */
  strVal?: string;
  /** Adds "+" before the value. */
  isAdd?: boolean;
  isLight?: boolean;
  size?: number;
  nameColor?: number;
  numColor?: number;
  strokeSize?: number;
  nameStrokeColor?: number;
  numtrokeColor?: number;
  /**
   * Multiplies both font sizes, whether they come from `size` or from the skin.
   */
  adjustSizeScale?: number;
  /** A tap explains the attribute. */
  canClick?: boolean;
}

export interface AttrItem extends AttrItemSkin {}

/** Name and value of an attribute. */
export class AttrItem extends ItemRenderer<AttrItemData> {
  /** Original font sizes of name and value in the skin. */
  private sizes: [name: number, value: number] | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addClickEvent(this.explain, this);
  }

  protected override dataChanged(): void {
    const { data, labName, labVal } = this;
    if (!data) return;
    const row = GameModules.Config.AttrConfig?.[data.id];
    if (row) {
      labName.text = text(row.name);
      // `strVal` replaces the whole text, including the plus sign. A value of 0 gets no plus
      // either.
      labVal.text = data.strVal ?? (data.isAdd && data.val ? '+' : '') + GameUtil.formatAttrValue(data.id, data.val);
    }
    this.currentState = data.isLight ? 'light' : '';
    // Saved once, before the sizes are overwritten below. Reading them each time would add up the
    // scale: 20 at 0.8 would become 16, then 12.8.
    this.sizes ??= [labName.size, labVal.size];
    const { size, adjustSizeScale = 1 } = data;
    labName.size = (size ?? this.sizes[0]) * adjustSizeScale;
    labVal.size = (size ?? this.sizes[1]) * adjustSizeScale;
    // Only undefined is skipped, so 0 works as black.
    if (data.nameColor !== undefined) labName.textColor = data.nameColor;
    if (data.numColor !== undefined) labVal.textColor = data.numColor;
    this.updateStrokeSize();
    if (data.nameStrokeColor !== undefined) labName.strokeColor = data.nameStrokeColor;
    if (data.numtrokeColor !== undefined) labVal.strokeColor = data.numtrokeColor;
  }

  updateStrokeSize(): void {
    this.labName.stroke = this.labVal.stroke = this.data.strokeSize ?? 0;
  }

  private explain(): void {
    // Without `canClick` or a configured row, a tap does nothing.
    const row = this.data?.canClick && GameModules.Config.AttrConfig?.[this.data.id];
    if (row) CommonDescPop.show({ descText: text(row.desc), bindNode: this });
  }
}

/** Uses a smaller font for long names and shrinks the value to the remaining width. */
export class AttrItem2 extends AttrItem {
  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { labName, labVal } = this;
    const { length } = labName.text;
    // At size 20, names of up to 2 characters get 20, up to 5 get 17 and longer ones 14. This
    // replaces the sizes set by the base method.
    const size = (this.data.size ?? 20) * (length <= 2 ? 1 : length <= 5 ? 0.85 : 0.7);
    labName.size = labVal.size = size;
    // The widths are needed for the new texts and sizes, so fitting waits until they have been
    // rendered.
    frame.afterRender(this.updateLabValScaleMaxWidth, this);
  }

  updateLabValScaleMaxWidth(): void {
    const { labName, labVal } = this;
    const room = this.width - labName.width * labName.scaleX;
    // In a cell of width 200, a name of 120 leaves 80, so a value of 100 is scaled to 0.8. The
    // outer limit of 1 prevents enlarging, and the inner one prevents division by zero for an
    // empty value.
    labVal.scaleX = labVal.scaleY = Math.min(1, room / Math.max(1, labVal.width));
  }
}

export class AttrItem3 extends AttrItem {}
