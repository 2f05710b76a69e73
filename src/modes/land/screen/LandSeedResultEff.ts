/*
 * Flashes the picture of a crop over a glow animation. Both start together in init, but done
 * follows the glow alone.
 */
import { Component, Tween } from '../../../engine';
import { playOnce } from '../../../ui/spine';

const size = (scale: number, alpha = 1) => ({ scaleX: scale, scaleY: scale, alpha });
const MIDDLE = 32;

export interface LandSeedResultEff extends LandSeedResultEffSkin {}
/** Animation that shows the crop of a planted seed. */
export class LandSeedResultEff extends Component {
  init(image: string, done?: () => void): void {
    void playOnce(this.sp).then(done);
    this.image.source = image;
    this.image.visible = true;
    // Instances are reused, so a tween left from the last crop would disturb this one.
    Tween.removeTweens(this.image);
    // The picture drops in from y 32 - 150 = -118.
    Object.assign(this.image, size(0.5, 0), { y: MIDDLE - 150 });
    Tween.get(this.image)
      .to({ ...size(1.2), y: MIDDLE }, 100)
      .to(size(1), 100)
      .wait(400)
      .to(size(1.2, 0), 200)
      .call(() => {
        this.image.visible = false;
      });
  }
}
