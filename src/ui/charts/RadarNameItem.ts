/*
 * Builds a centred row of labels from parallel lists of names and colours. Each update discards
 * the old labels and creates new ones, so it also handles a changed number of names.
 */
import { Group, HorizontalLayout, Label, type TextRun } from '../../engine';

export type RadarName = string | readonly TextRun[];

/** Labels at the end of an axis: one per polygon, in the polygon's colour. */
export class RadarNameItem extends Group {
  /**
   * Read while labels are created, so a new size or weight shows from the next `updateData`.
   */
  textSize = 20;
  textBold = true;

  constructor() {
    super();
    const layout = new HorizontalLayout();
    layout.horizontalAlign = 'center';
    layout.verticalAlign = 'middle';
    this.layout = layout;
  }

  updateData({
    names,
    colors,
    maxWidth,
  }: {
    names: readonly RadarName[];
    colors: readonly number[];
    maxWidth: number;
  }): void {
    this.removeChildren();
    for (const [i, name] of names.entries()) {
      const label = new Label();
      label.size = this.textSize;
      label.bold = this.textBold;
      // Matched by index: `colors` must have the same order as `names`.
      label.textColor = colors[i];
      label.wordWrap = false;
      if (typeof name === 'string') label.text = name;
      else label.textFlow = name;
      label.scaleMaxWidth = maxWidth;
      this.addChild(label);
    }
    this.validateNow();
  }
}
