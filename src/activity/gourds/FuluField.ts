/*
 * Plays one draw as a timed sequence: gourds fall one after another, combinations are called out
 * as they form, hidden colours open, and the final combination stays for a moment. `play` stores
 * the draw and its callback, and timers owned by the field carry it forward. Every way out leads
 * through `finish`, which cancels what is pending, puts all gourds into their final state and runs
 * the callback.
 */
import { chain } from '../../core/effects/chain';
import { DisplayUtils } from '../../core/effects/DisplayUtils';
import { GameModules } from '../../core/modules/GameModules';
import { TimerManager } from '../../core/timers/TimerManager';
import { Component, Image, Tween } from '../../engine';
import { playIn } from '../../ui/spine';
import { SkeletonFiles } from '../../ui/spine/SkeletonFiles';
import { type FuluItem, RIDDLE } from './FuluItem';
import type { Arrangement } from './rows';
import { findBestMatchingConfig, type Gourd, getColorCounts } from './rules';

/** Times in ms: between two gourds, before hidden ones show their colour, and before the window continues. */
const [NEXT, THINKS, SHOWS] = [380, 500, 1100];
/**
 * Figure called out when the first gourd lands, before combinations are looked up.
 */
const FIRST = 'sp_ui_tianjiangfulu_clfm';
const LEAVES = 12;

export interface FuluField extends FuluFieldSkin {}
/** Field on which the gourds fall. A draw ends exactly once: normally, by a tap, or when the window closes. */
export class FuluField extends Component {
  /**
   * Callback of the running draw, and at the same time the mark that one is running.
   */
  private done: (() => void) | undefined;
  private gourds: readonly Gourd[] = [];
  private rows: readonly Arrangement[] = [];
  private landed = 0;
  private shown: Arrangement | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addClickEvent(this.skip, this);
    for (let i = 0; i < LEAVES; i++) this.leaves.addChild(Object.assign(new Image('gourd_leaf'), { alpha: 0 }));
    this.hideAllHulus();
  }

  /**
   * In order of falling: the gourd at index i of a draw belongs to the item at index i.
   */
  get items(): FuluItem[] {
    return [this.item_1, this.item_2, this.item_3, this.item_4, this.item_5];
  }

  get isPlaying(): boolean {
    return !!this.done;
  }

  /** Loads all figures before the first gourd falls. */
  preload(rows: readonly Arrangement[]): void {
    const gourds = this.items.map((_, i) => `sp_ui_hulu_0${i + 1}`);
    // The returned data is not used; the call is made for the loading.
    for (const figure of [...gourds, RIDDLE, FIRST, ...rows.map(({ spine }) => spine)]) SkeletonFiles.dataOf(figure);
  }

  hideAllHulus(): void {
    for (const item of this.items) item.hide();
    this.resultSp.visible = false;
    // Reset so that the next draw can call out the same combination again.
    this.shown = undefined;
  }

  /** Plays a draw. `isSkipped` shows the result immediately. */
  play(gourds: readonly Gourd[], rows: readonly Arrangement[], isSkipped: boolean, done: () => void): void {
    // Ends a draw that is still running while its own gourds and callback are in place; the
    // assignment below would overwrite them.
    this.finish();
    this.hideAllHulus();
    Object.assign(this, { gourds, rows, done, landed: 0 });
    this.startBackgroundAnimation();
    // The callback then runs before `play` returns.
    if (isSkipped) {
      this.finish();
      return;
    }
    // The first gourd falls at once, the fifth after 4 * 380 = 1520 ms.
    for (const [i, { colorNum, isSpecial }] of gourds.entries())
      this.after(i * NEXT, () => this.items[i].playDropAnimation(colorNum, isSpecial, () => this.onHuluDropHit()));
  }

  private after(ms: number, then: () => void): void {
    // The field is the owner of the timer, which lets `finish` cancel all outstanding steps
    // together.
    if (ms > 0) TimerManager.ins().doTimer(ms, 1, then, this);
    else then();
  }

  private onHuluDropHit(): void {
    this.landed++;
    if (this.landed === 1) this.callOut(FIRST);
    else this.checkAndUpdateResultImage(this.gourds.slice(0, this.landed).filter(({ isSpecial }) => !isSpecial));
    if (this.landed === this.gourds.length) this.after(THINKS, () => this.performFinalJudgment());
  }

  /** Reveals hidden colours, then shows the combination. */
  private performFinalJudgment(): void {
    // Expects one gourd for each item; a shorter draw would fail on the missing entry.
    const hidden = this.items.filter((_, i) => this.gourds[i].isSpecial);
    let open = hidden.length;
    const judge = (): void => {
      this.checkAndUpdateResultImage(this.gourds);
      this.after(SHOWS, () => this.finish());
    };
    for (const item of hidden)
      item.playSpecialChangeAnimation(() => {
        open--;
        if (!open) judge();
      });
    // The reveals end by timer, so the count is 0 at this point only if nothing was hidden.
    // Otherwise the last reveal calls `judge`.
    if (!open) judge();
  }

  private checkAndUpdateResultImage(gourds: readonly Gourd[]): void {
    const found = findBestMatchingConfig(this.rows, getColorCounts(gourds.map(({ colorNum }) => colorNum)));
    // Without a match the previous figure stays, and a combination already shown is not announced
    // twice.
    if (!found || found === this.shown) return;
    this.shown = found;
    this.callOut(found.spine);
  }

  private callOut(spine: string): void {
    this.resultSp.visible = true;
    this.resultSp.res = spine;
    playIn(this.resultSp);
    this.playScreenShakeEffect();
  }

  private playScreenShakeEffect(): void {
    GameModules.SoundManager?.PlayEffect('effect_gourdShake_mp3');
    DisplayUtils.shakeIt(this.shakeGr, 6, 200);
  }

  /** The vine shakes and loses leaves. */
  private startBackgroundAnimation(): void {
    chain(this.vineImg, [
      [2, { rotation: 1.6 }],
      [4, { rotation: -1.6 }],
      [4, { rotation: 1.2 }],
      [4, { rotation: -0.8 }],
      [3, { rotation: 0 }],
    ]);
    for (const [i, leaf] of this.leaves.children.entries()) {
      // Spreads the leaves evenly: at a width of 600, the first starts at 25 and the last at 575.
      const x = (i + 0.5) * (this.width / LEAVES);
      Object.assign(leaf, { x, y: 90, rotation: 40 * i, alpha: 0 });
      chain(leaf, [
        [2 * (i % 5), { alpha: 1 }],
        [36 + 4 * (i % 4), { x: x + 50 * Math.sin(i * 2), y: 560, rotation: 40 * i + 240 }],
        [8, { alpha: 0 }],
      ]);
    }
  }

  /** Skips the rest. Ignored before the first gourd has landed, since it is then the second tap of a double tap. */
  skip(): void {
    if (this.landed) this.finish();
  }

  /** Shows the final state and ends the draw. */
  finish(): void {
    const { done } = this;
    if (!done) return;
    // Cleared before the callback runs, so that a second call does nothing and `isPlaying` is
    // already false inside the callback.
    this.done = undefined;
    TimerManager.ins().removeAll(this);
    // Covers gourds that have not fallen yet as well. Restoring an item also stops its own timer
    // and tween.
    for (const [i, { colorNum }] of this.gourds.entries()) {
      const item = this.items[i];
      item.colorNum = colorNum;
      item.restoreOriginalAppearance();
    }
    this.checkAndUpdateResultImage(this.gourds);
    done();
  }

  protected override detached(): void {
    super.detached();
    for (const leaf of this.leaves.children) Tween.removeTweens(leaf);
  }
}
