/*
 * Shows pictures of words in a fight. `setData` selects the picture; for a skill name, `play` then
 * reveals and animates its two parts, and detaching ends what is still running.
 */
import { Component, Tween } from '../../engine';
import { BattleCtrl } from '../fight/BattleCtrl';
import { float } from './floats';

export interface BattleImageNumItem extends BattleImageNumItemSkin {}
/** A word above a fighter, as a picture. */
export class BattleImageNumItem extends Component {
  override touchEnabled = false;

  setData(picture: string, count: number): void {
    this.iconImg.source = picture;
    this.numLab.text = count > 1 ? `×${count}` : '';
  }
}

export interface BattleSkillImageName extends BattleSkillImageNameSkin {}
/** Shows the name of the used skill. */
export class BattleSkillImageName extends Component {
  override touchEnabled = false;

  setData(picture: string): void {
    this.skillImage.source = picture;
  }

  /** Shows the background first, then the name. */
  play(done: () => void): void {
    // Both parts are hidden first; the background appears after 4 frames and the name after 5.
    // Only the name carries `done`, so the two animations do not both report the end.
    for (const [part, frames, end] of [
      [this.bg, 4],
      [this.skillImage, 5, done],
    ] as const) {
      Object.assign(part, { scaleX: 1, scaleY: 1, alpha: 1, visible: false });
      Tween.get(part, { override: true })
        .wait(BattleCtrl.getBattleTimeByFrame(frames))
        .set({ visible: true })
        .call(() => float(part, 'SkillNameImageTween', () => end?.()));
    }
  }

  protected override detached(): void {
    super.detached();
    // Otherwise a wait still in progress would start an animation on a removed object.
    for (const part of [this.bg, this.skillImage]) Tween.removeTweens(part);
  }
}
