/*
 * Extends the battle result with an animated change of rank and stars. Opening fixes the points
 * before and after the battle, rankSteps turns them into an ordered list of steps, and playAnim
 * runs these one after another. Each step awaits the previous one, because it starts from the
 * badge and stars that the previous one left behind. Closing the window stops both the running
 * tweens and the remaining steps.
 */
import { chain, type Movement, scale } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { Tween } from '../../../engine';
import { playOnce } from '../../../ui/spine';
import { TOP_RANK } from '../../base/ranks/scoreRanks';
import type { RankSettlement } from '../DoubleTowerModel';
import { DoubleTowerSettlementView } from './DoubleTowerSettlementView';
import { doubleTowerRanks } from './ranks';
import { type RankStep, rankSteps } from './rules';

const CROWN = 30036338; // 第{0}
/** Duration in ms of the animation of a star. */
const STAR = 700;
/** Vertical positions of the falling badge, relative to its final one. */
const [ABOVE, NEAR] = [-38, -11];
const shown = { alpha: 1 };

export interface DoubleTowerRankSettlementView extends DoubleTowerRankSettlementViewSkin {}
/** Result of a ranked battle, with the change of rank and stars. */
export class DoubleTowerRankSettlementView extends DoubleTowerSettlementView {
  /**
   * Fixed once at opening, so that later changes in the model do not alter a running animation.
   */
  private points: readonly [before: number, now: number] = [0, 0];

  protected override OnOpen(data: RankSettlement): void {
    super.OnOpen(data);
    const { lastMyPoint, myPoint } = GameModules.DoubleTowerModel;
    // Points that come with the result take precedence over the pair stored in the model.
    this.points = data.points ?? [lastMyPoint, myPoint];
    void this.playAnim();
  }

  getIconImg(rank: number): string {
    return doubleTowerRanks.iconOf(rank);
  }

  getPlayAnimActionList(): RankStep[] {
    return rankSteps(GameModules.Config, ...this.points);
  }

  /** Plays the change from the old rank to the new one. */
  async playAnim(): Promise<void> {
    const { DoubleTowerModel: model } = GameModules;
    const [before, now] = this.points.map((point) => model.getRankAndStar(point));
    const steps = this.getPlayAnimActionList();
    // Leaving the highest rank has no animation.
    const { rank, star, maxStar } = steps.length ? before : now;
    this.effectSp.visible = false;
    this.showBadge(rank);
    this.rankStarLayer.initData(maxStar, star);
    for (const { kind, value } of steps) {
      // The window may have closed during the last await. The remaining steps would then change
      // parts that are no longer shown.
      if (!this.isShow()) return;
      if (kind === 'starUp') await this.upStarAnim(value);
      else if (kind === 'starDown') await this.downStarAnim(value);
      else {
        // A new rank needs a fresh row of stars. A rise enters it empty and a fall enters it full,
        // so with 5 stars the following steps count up from 0 or down from 5.
        this.rankStarLayer.initData(now.maxStar, kind === 'rankUp' ? 0 : now.maxStar);
        await (kind === 'rankUp' ? this.upRankAnim(value) : this.downRankAnim(value));
      }
    }
  }

  private showBadge(rank: number): void {
    const isKing = rank === TOP_RANK;
    this.iconImg.source = this.getIconImg(rank);
    this.rankStarLayer.visible = !isKing;
    // The crown also needs a place in the ranking; at order 0 it stays hidden even at the highest
    // rank.
    this.kingGr.visible = isKing && GameModules.DoubleTowerModel.myOrder > 0;
    this.orderLabel.text = text(CROWN, GameModules.DoubleTowerModel.myOrder);
  }

  upStarAnim(star: number): Promise<void> {
    return this.rankStarLayer.playAnim(true, star, STAR);
  }

  downStarAnim(star: number): Promise<void> {
    return this.rankStarLayer.playAnim(false, star, STAR);
  }

  /** Plays an animation. The promise also resolves when the window closes. */
  private move(part: object, movements: readonly Movement[]): Promise<void> {
    return new Promise((done) => chain(part, movements).call(done));
  }

  async upRankAnim(rank: number): Promise<void> {
    const { iconImg, effectSp, kingGr, orderLabel } = this;
    // The highest rank has its own effect. The badge is set first but stays hidden until the
    // effect ends, while the crown bounces and its label fades in. Only the crown's movement is
    // awaited.
    if (rank === TOP_RANK) {
      this.showBadge(rank);
      iconImg.visible = false;
      void playOnce(effectSp, 'a_2').then(() => (iconImg.visible = true));
      orderLabel.alpha = 0;
      chain(orderLabel, [[10], [5, shown]]);
      await this.move(kingGr, [
        [0, scale(1.12)],
        [5, scale(1.14)],
        [5, scale(0.97)],
        [7, scale(1)],
      ]);
      return;
    }
    // Shrinks the old badge to nothing before the picture is swapped, so the change itself is not
    // visible.
    await this.move(iconImg, [
      [2, scale(1.14)],
      [4, scale(0.3)],
      [4, scale(0)],
    ]);
    this.showBadge(rank);
    void playOnce(effectSp, 'a_1');
    // Not awaited, so the next star step may already begin while the new badge is still growing.
    chain(iconImg, [
      [1, scale(0.27)],
      [2, scale(1.18)],
      [3, scale(1)],
    ]);
  }

  async downRankAnim(rank: number): Promise<void> {
    const { iconImg, effectSp } = this;
    void playOnce(effectSp, 'a_3');
    // Gives the effect a head start over the old badge, which is replaced only when the timer
    // fires.
    await new Promise<void>((done) => TimerManager.ins().doTimer(100, 1, () => done(), this));
    this.showBadge(rank);
    // The new badge starts transparent and 38 above its place. It fades in there, drops to 11
    // above and then settles at 0.
    Object.assign(iconImg, { alpha: 0, verticalCenter: ABOVE });
    await this.move(iconImg, [
      [5, shown],
      [1, { verticalCenter: NEAR }],
      [5, { verticalCenter: 0 }],
    ]);
  }

  protected override OnClose(): void {
    // Ends the tweens on the parts that the animations move, before the base class closes the
    // window.
    for (const part of [this.iconImg, this.kingGr, this.orderLabel]) Tween.removeTweens(part);
    super.OnClose();
  }
}
