import { Component, Ease, Tween } from '../../../engine';

const [RISE, DURATION] = [80, 900];

export interface GameScoreAddItem extends GameScoreAddItemSkin {}
/** Floating text for a score gain. Removes itself. */
export class GameScoreAddItem extends Component {
  /** `text` such as "+20", and an optional icon beside it. */
  set data({ text, imgRes }: { text: string; imgRes?: string }) {
    this.gainLab.text = text;
    this.iconImg.visible = this.iconImg.includeInLayout = !!imgRes;
    if (imgRes) this.iconImg.source = imgRes;
  }

  PlayAnim(): void {
    Tween.get(this, { override: true })
      .to({ y: this.y - RISE * 0.6 }, DURATION / 3, Ease.quadOut)
      .to({ y: this.y - RISE, alpha: 0 }, (DURATION * 2) / 3, Ease.quadIn)
      .call(() => this.parent?.removeChild(this));
  }
}
