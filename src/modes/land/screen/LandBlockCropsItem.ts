import { Component, type DisplayObject, Tween } from '../../../engine';

const POP = 150;
const SMALL = 0.4;

export interface LandBlockCropsItem extends LandBlockCropsItemSkin {}
/** The picture of a crop. */
export class LandBlockCropsItem extends Component {
  /** Controls of the plot. A tap on the crop counts as a tap on the visible one. */
  controls: readonly DisplayObject[] = [];

  override hitTest(stageX: number, stageY: number): DisplayObject | null {
    return super.hitTest(stageX, stageY) && (this.controls.find(({ visible }) => visible) ?? null);
  }

  init(source: string, scale = 1, isAnimated = false, done?: () => void, delay = 0): void {
    const { image } = this;
    Tween.removeTweens(image);
    image.source = source;
    if (!isAnimated) {
      image.scaleX = image.scaleY = scale;
      done?.();
      return;
    }
    image.scaleX = image.scaleY = SMALL;
    Tween.get(image)
      .to({ scaleX: scale, scaleY: scale }, POP)
      .wait(delay)
      .call(() => done?.());
  }
}
