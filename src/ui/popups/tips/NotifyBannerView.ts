/*
 * Keeps one shared banner that attaches itself to the tips layer for each notice and removes
 * itself when its animation ends.
 */
import { LayerManager } from '../../../core/view/LayerManager';
import { Component, Ease, Tween } from '../../../engine';

/**
 * In ms: with both slides, a notice takes 260 + 2200 + 260 = 2720.
 */
const [MOVE, STAYS] = [260, 2200];

export interface NotifyBannerView extends NotifyBannerViewSkin {}
/** A notice with a picture, which slides in from above for some seconds. */
export class NotifyBannerView extends Component {
  private static instance: NotifyBannerView | undefined;
  static ins(): NotifyBannerView {
    NotifyBannerView.instance ??= new NotifyBannerView();
    return NotifyBannerView.instance;
  }

  /** Replaces the notice that is shown. */
  addNotify(icon: string, title: string, text: string): void {
    this.iconImg.source = icon;
    this.titleLab.text = title;
    this.textLab.text = text;
    this.horizontalCenter = 0;
    this.touchEnabled = this.touchChildren = false;
    LayerManager.UI_Tips.addChild(this);
    // Overriding drops the animation of the previous notice, whose final call would otherwise
    // remove the banner too early.
    Tween.get(this, { override: true })
      .set({ top: -this.height })
      .to({ top: 190 }, MOVE, Ease.quadOut)
      .wait(STAYS)
      .to({ top: -this.height }, MOVE, Ease.quadIn)
      .call(() => this.removeFromParent());
  }
}
