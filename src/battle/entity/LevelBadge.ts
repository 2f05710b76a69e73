/*
 * Shows a number over a picture of fixed size; each change of `level` centres the text again,
 * while the picture keeps its place.
 */
import { Group, Image, Label } from '../../engine';

const SIZE = 30;

/** A level on a small round badge. The object's origin is in the middle. */
export class LevelBadge extends Group {
  private readonly label = Object.assign(new Label(), {
    size: 16,
    bold: true,
    textColor: 0xf6ecd2,
    stroke: 2,
    strokeColor: 0x2f2a24,
    wordWrap: false,
  });

  constructor() {
    super();
    this.layout = null;
    this.includeInLayout = false;
    const picture = new Image('common_bm_levelBG');
    this.addChild(Object.assign(picture, { width: SIZE, height: SIZE, x: -SIZE / 2, y: -SIZE / 2 }));
    this.addChild(this.label);
  }

  set level(level: number) {
    const { label } = this;
    label.text = String(level);
    // Measures the new text first; otherwise the size could still be that of the previous one. A
    // label 20 wide then gets x = -10.
    label.validateNow();
    Object.assign(label, { x: -label.width / 2, y: -label.height / 2 });
  }
}
