import { BitmapLabel, Group, Image } from '../../engine';
import { kindOfNumber, type NumberName } from './numberKinds';

/** A number or short word that pops out of a fighter. Has no size; centred on its origin. */
export class BloodItem extends Group {
  override touchEnabled = false;
  private readonly label = new BitmapLabel();

  constructor(kind: NumberName) {
    super();
    const { font, background, spacing = 0 } = kindOfNumber(kind);
    if (background) this.addCentred(new Image(background));
    this.label.font = font;
    this.label.letterSpacing = spacing;
    this.addCentred(this.label);
    this.width = this.height = 0;
  }

  private addCentred(part: Image | BitmapLabel): void {
    Object.assign(part, { horizontalCenter: 0, verticalCenter: 0 });
    this.addChild(part);
  }

  get textWidth(): number {
    return this.label.width;
  }

  get text(): string {
    return this.label.text;
  }

  set text(value: string) {
    this.label.text = value;
  }
}
