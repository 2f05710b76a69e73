/*
 * Draws the rank badges and star rows of the double tower. The star row consists of a progress bar
 * and a list of stars, which are updated separately, so that an animation can move the bar at one
 * time and switch a star at another. The layer remembers the number of stars from the last update,
 * and `playAnim` relies on it, so `initData` has to come first.
 */
import { chain, FRAME } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { TimerManager } from '../../../core/timers/TimerManager';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Component, Tween } from '../../../engine';
import { RankBadge } from '../../base/ranks/RankBadge';
import { doubleTowerRanks } from './ranks';
import { maxRank } from './rules';

/** The badge of a rank in the double tower. */
export class DoubleTowerRankIcon extends RankBadge {
  override ranks = doubleTowerRanks;

  static getMaxRank(): number {
    return maxRank(GameModules.Config);
  }
}

export interface DoubleTowerRankSpineIcon extends DoubleTowerRankSpineIconSkin {}
/** A badge with a shining animation. */
export class DoubleTowerRankSpineIcon extends ItemRenderer<{ rank: number; order?: number }> {
  /**
   * Can be shared as a plain function because it reads the config and not `this`.
   */
  static getMaxRank = DoubleTowerRankIcon.getMaxRank;

  protected override dataChanged(): void {
    this.badge.data = this.data;
    this.shineSp.play('a_1');
  }
}

export interface DoubleTowerRankStarNode extends DoubleTowerRankStarNodeSkin {}
/** A star of a rank. The player may have it or not. */
export class DoubleTowerRankStarNode extends ItemRenderer<{ isHeld: boolean }> {
  protected override dataChanged(): void {
    this.currentState = this.data.isHeld ? 'held' : 'empty';
  }
}

/**
 * Frames to wait before an animation moves the bar. Multiplied by `FRAME` to get milliseconds.
 */
const SETTLE = 2;
/** Distance between two stars in px. */
const BETWEEN = 80;

export interface DoubleTowerRankStarLayer extends DoubleTowerRankStarLayerSkin {}
/** The stars of a rank in a row. */
export class DoubleTowerRankStarLayer extends Component {
  private count = 1;

  initData(count: number, held: number): void {
    this.progressBar.labelFunction = () => '';
    // `playAnim` leaves its own duration on the bar, so a reused layer needs this reset to show
    // its first value at once.
    this.progressBar.slideDuration = 0;
    this.updateProgress(count, held);
    this.updateList(count, held);
  }

  updateProgress(count: number, held: number): void {
    this.count = count;
    // The bar spans the gaps between stars. Five stars with three held give a width of 320, a
    // maximum of 4 and a value of 2. The lower limit of 1 keeps a valid bar for one star or none.
    this.progressBar.width = Math.max(1, count - 1) * BETWEEN;
    this.progressBar.maximum = Math.max(1, count - 1);
    this.progressBar.value = Math.max(0, held - 1);
  }

  updateList(count: number, held: number): void {
    this.starList.updateData(Array.from({ length: count }, (_, place) => ({ isHeld: place < held })));
  }

  /** Plays the animation of a won or lost star. The promise resolves at its end. */
  async playAnim(isUp: boolean, star: number, duration = 3000): Promise<void> {
    const step = duration / Math.max(1, this.count - 1);
    // `star` counts from 1. Winning star 3 leaves three held, losing star 3 leaves two.
    const held = isUp ? star : Math.max(0, star - 1);
    await this.wait(SETTLE * FRAME);
    this.progressBar.slideDuration = duration;
    // A lost star goes out before the bar moves back. A won star lights up below, after the bar
    // had time for one gap: 750 ms for five stars in 3000 ms.
    if (!isUp) this.updateList(this.count, held);
    this.updateProgress(this.count, held);
    await this.wait(step);
    if (isUp) this.updateList(this.count, held);
    // The list counts from 0. A number outside the list gives no element, and the pop is skipped.
    const changed = this.starList.getElementAt(star - 1);
    if (isUp && changed) this.pop(changed as unknown as DoubleTowerRankStarNode);
  }

  private pop({ star }: DoubleTowerRankStarNode): void {
    chain(star, [
      [0, { scaleX: 2, scaleY: 2 }],
      [5, { scaleX: 0.9, scaleY: 0.9 }],
      [3, { scaleX: 1, scaleY: 1 }],
    ]);
  }

  private wait(ms: number): Promise<void> {
    return new Promise((done) => TimerManager.ins().doTimer(ms, 1, () => done(), this));
  }

  protected override detached(): void {
    super.detached();
    Tween.removeTweens(this);
  }
}
