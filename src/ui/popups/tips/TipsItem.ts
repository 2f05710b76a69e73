import { Util } from '../../../core/util/Util';
import { Component } from '../../../engine';

export interface TipsItem extends TipsItemSkin {}

/** One floating line. */
export class TipsItem extends Component {
  /** Where it goes, and how fast in pixels a millisecond. */
  endPos = 0;
  speed = 0;
  /** How long it has been there, in milliseconds. */
  age = 0;

  set labelText(text: string) {
    this.textLabel.text = text;
  }

  set iconName(name: string) {
    this.iconImage.source = name;
    Util.setIncludeInLayoutVisible(this.iconImage, !!name);
  }

  move(elapsed: number): void {
    this.age += elapsed;
    if (this.y > this.endPos) this.y = Math.max(this.endPos, this.y - this.speed * elapsed);
  }
}
