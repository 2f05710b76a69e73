/*
 * Plays the opening of a box and then offers to draw again. OnOpen resets the window and waits for
 * a render, openBox runs the animation and a timer, and both the animated and the skipped way end
 * in finish(). Only then can a tap on the background close the window.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { chain } from '../../core/effects/chain';
import { DisplayUtils } from '../../core/effects/DisplayUtils';
import { GameModules } from '../../core/modules/GameModules';
import { frame } from '../../engine';
import { CostType } from '../../ui/currency';
import type { ItemIconData } from '../../ui/items/ItemIcon';
import { FlyOutView } from '../base/FlyOutView';
import { ActivityBoxDrawData } from './ActivityBoxDrawData';
import { BOXES, DRAWS } from './rules';

/** Offset in px from the window's centre to the box opening. */
const MOUTH = 86;
/** Time in ms until the lid is open. */
const OPENS = 1500;
/** Distance in px that the box moves aside for its content. */
const ASIDE = 244;

export interface BoxDrawRewardView extends BoxDrawRewardViewSkin {}
/** A box opens and its content flies out. The window can be closed at the end. */
export class BoxDrawRewardView extends FlyOutView {
  /**
   * False while the animation runs, which makes taps on the background do nothing.
   */
  private isOver = false;

  protected override initUI(): void {
    this._AddClick(this.bg, () => this.isOver && this.CloseSelf());
  }

  protected override OnOpen(
    level: number,
    items: readonly ItemIconData[],
    drawOnce: () => void,
    drawMany: () => void,
    skips: boolean,
  ): void {
    // Reset on each opening, since a value left by finish() would let a tap close the window in
    // the middle of the animation.
    this.isOver = false;
    this.putItems(items);
    this.bg.alpha = this.againGr.alpha = 0;
    this.closeTip.visible = this.againGr.visible = false;
    const costId = ActivityBoxDrawData.getActivityData()?.getConfig()?.cost;
    // The buttons pair with DRAWS by position: the first shows the price of DRAWS[0], the second
    // that of DRAWS[1].
    for (const [i, item] of [this.oneCost, this.manyCost].entries())
      item.data = { costType: CostType.Prop, costId, costCount: DRAWS[i] };
    const again = (draw: () => void) => () => {
      draw();
      this.CloseSelf();
    };
    this.AddClick(this.oneBtn, again(drawOnce));
    this.AddClick(this.manyBtn, again(drawMany));
    frame.afterRender(() => this.openBox(level, skips), this);
  }

  private openBox(level: number, skips: boolean): void {
    // The call was deferred until after a render, and the window may have been closed in between.
    if (!this.m_IsOpen) return;
    GameModules.SoundManager?.PlayEffect('activity49_boxOpen_mp3');
    chain(this.bg, [[3], [1.5, { alpha: 1 }]]);
    this.boxGr.verticalCenter = 0;
    this.boxSp.res = `sp_ui_qiyunbaoxia_bx${level}`;
    // The opening plays once; afterwards the box moves aside and loops its open state.
    void this.boxSp
      .setAnimation(0, 'a_8')
      .waitPlayEnd()
      .then(() => {
        this.boxGr.verticalCenter = ASIDE;
        this.boxSp.setAnimation(0, 'a_9', true);
      });
    // The content starts on this timer and does not wait for the end of the opening animation.
    this.AddTimer(OPENS, 1, () => {
      DisplayUtils.shakeIt(this, 13, 100, 2);
      this.titleSp.setAnimation(0, 'a_1', false);
      if (skips) {
        this.showAll();
        // Items start below the centre: in a window 1000 px high they leave at y = 500 + 86 = 586.
        this.finish();
      } else this.flyOut({ x: this.width / 2, y: this.height / 2 + MOUTH }, () => this.finish());
    });
  }

  private finish(): void {
    this.isOver = this.closeTip.visible = true;
    chain(this.againGr, [[1.5, { alpha: 1 }]]);
    // Observed as well as called once, so the offer also follows changes that arrive while the
    // window stays open, such as the end of the event.
    this.observe(`${MessageDef.ACTIVITY_INFO_UPDATE_TYPE}${BOXES}`, this.showAgain);
    this.showAgain();
  }

  /** Offers another draw if the event is still running. */
  private showAgain(): void {
    const data = ActivityBoxDrawData.getActivityData();
    this.againGr.visible = !!data?.checkActivityAvailable() && !data.hasEnded();
  }
}
