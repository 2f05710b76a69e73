import { Util } from '../../../core/util/Util';
import { Component } from '../../../engine';

export interface TipsItem extends TipsItemSkin {}

/** A floating message. */
export class TipsItem extends Component {
  /** Target position, and speed in px per ms. */
  endPos = 0;
  speed = 0;
  /** Time since it appeared, in ms. */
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
