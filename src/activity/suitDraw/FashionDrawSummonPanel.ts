/*
 * Shows the result of a draw as a grid of cards and lets the player draw again from the same pool.
 * Opening and resuming both lead to `show`, which rebuilds the records and cards and starts
 * `summonWinAnim`; that ends in `arrived`, either when the last card has turned or earlier through
 * `hurry`. Timers and promises compare their own number with `drawn`, so a new draw, a tap or
 * closing makes the older ones harmless. `tellUnseen` has to run before the records are replaced,
 * because it reads them.
 */
import { DisplayUtils } from '../../core/effects/DisplayUtils';
import { GameModules } from '../../core/modules/GameModules';
import { tip } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import type { TileLayout } from '../../engine';
import { GetRewardView } from '../../ui/popups';
import { skipOrClose } from '../../ui/popups/rewards/skipOrClose';
import type { Stack } from '../../ui/rows';
import { windowOf } from '../../ui/windows';
import { showCost } from '../base/showCost';
import { ActivityFashionDrawData } from './ActivityFashionDrawData';
import { FashionDrawSummonItem, type SummonCard } from './FashionDrawSummonItem';
import { Times } from './rows';
import { swapFor } from './swaps';

const TOO_FAST = 30032748; // 太快了，歇一歇吧
const SOUNDS = 10_020;
/** Delay between two cards in ms. */
const STEP = 110;
/**
 * Scale of the card group when the draw has a single reward; otherwise the scale is 1.
 */
const LARGE = 1.9;
const COLUMNS = 5;
/** Maximum duration in ms. Cards that are not loaded by then are shown without an animation. */
const LONGEST = 7000;

/**
 * Merges with the class of the same name, so the parts of the skin are typed as members without
 * being declared again.
 */
export interface FashionDrawSummonPanel extends FashionDrawSummonPanelSkin {}
/** Turns over the cards of a draw one after another. A tap speeds this up. The player can draw again here. */
export class FashionDrawSummonPanel extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;
  /** True during the animation, or while a draw from this window is pending. */
  static isAnimation = false;

  /**
   * Stays undefined if the window is opened without a pool; `drawAgain` then sends nothing.
   */
  private pool: number | undefined;
  /**
   * One entry per card in the same order, kept so that `tellUnseen` can still list the rewards.
   */
  private records: SummonCard[] = [];
  /**
   * Covers the animation alone, whereas `isAnimation` is also true while a request is pending.
   * `hurry` and `tellUnseen` must check this one, since there are no unseen cards during a
   * request.
   */
  private isTurning = false;
  /** Incremented at each draw, so that callbacks of the previous one are ignored. */
  private drawn = 0;

  protected override initUI(): void {
    const [hurry, close] = [() => this.hurry(), () => this.CloseSelf()];
    this._AddClick(
      this.bg,
      skipOrClose(() => (this.isTurning ? hurry : undefined), close),
    );
    // The enum values 0 and 1 serve as index of the button here and of the price in `OnOpen`.
    for (const times of [Times.Once, Times.Many])
      this._AddClick([this.summonBtn0, this.summonBtn1][times], () => this.drawAgain(times));
  }

  protected override OnOpen(rewards: readonly Stack[] = [], indexList: readonly number[] = [], pool?: number): void {
    this.pool = pool;
    GameModules.SoundManager?.LoadEffectAsyncWithSceneId(SOUNDS);
    // Without event data or a pool the price list is empty, which hides both buttons.
    const cost = this.data?.poolOf(pool ?? 0)?.cost ?? [];
    showCost(this.costItem0, cost[Times.Once]);
    showCost(this.costItem1, cost[Times.Many]);
    this.summonBtn0.visible = !!cost[Times.Once];
    this.summonBtn1.visible = !!cost[Times.Many];
    this.show(rewards, indexList);
  }

  /** Shows the next draw. */
  protected override OnResume(rewards: readonly Stack[] = [], indexList: readonly number[] = []): void {
    // Must precede `show`, which overwrites the records of the draw that may still be turning.
    this.tellUnseen();
    this.show(rewards, indexList);
  }

  protected override OnClose(): void {
    this.tellUnseen();
    // Outdates the start timers and the time limit, so none of them touches a closed card.
    this.drawn++;
    // The flag is static and would outlive this window, blocking draws the next time it opens.
    FashionDrawSummonPanel.isAnimation = false;
    for (const card of this.cards) card.close();
  }

  private get data(): ActivityFashionDrawData | null {
    return ActivityFashionDrawData.getActivityData();
  }

  private get cards(): FashionDrawSummonItem[] {
    return this.cardGroup.children as FashionDrawSummonItem[];
  }

  private show(rewards: readonly Stack[], indexList: readonly number[]): void {
    // `indexList` holds positions, not item ids: with [1] only the second card gets a `swapItem`,
    // even if another card shows the same item.
    this.records = rewards.map((item, i) => ({
      item,
      isHigherReward: !!this.data?.checkIsHigherReward(this.pool ?? 0, item.id),
      swapItem: indexList.includes(i) ? swapFor(item.id) : undefined,
    }));
    const isOne = rewards.length === 1;
    // Has to come before `removeChildren`, because `cards` reads the children of the group and
    // would be empty afterwards.
    for (const card of this.cards) card.close();
    this.cardGroup.removeChildren();
    this.cardGroup.setScale(isOne ? LARGE : 1);
    // Ten rewards give five columns, one reward gives one; an empty list would give 0 and falls
    // back to 1.
    (this.cardGroup.layout as TileLayout).requestedColumnCount = Math.min(COLUMNS, rewards.length) || 1;
    for (const data of this.records) this.cardGroup.addChild(Object.assign(new FashionDrawSummonItem(), { data }));
    this.closeTip.visible = false;
    if (rewards.length) void this.summonWinAnim();
  }

  private async summonWinAnim(): Promise<void> {
    const drawn = ++this.drawn;
    const { cards } = this;
    FashionDrawSummonPanel.isAnimation = this.isTurning = true;
    GameModules.SoundManager?.PlayEffect('effect_open_mp3');
    const shake = (): void => DisplayUtils.shakeIt(this.cardGroup, 13, 100, 2);
    const turned = cards.map(
      (card, i) =>
        new Promise<void>((done) => {
          // Starts are staggered: the first card after 1 ms, the second after 111 ms, the tenth
          // after 991 ms. If the run is outdated by then, `done` is never called and its promise
          // stays pending, which is harmless as nothing else waits for it.
          this.AddTimer(1 + STEP * i, 1, () => {
            if (drawn === this.drawn) void card.playSummonAnim(cards.length > 1, shake).then(done);
          });
        }),
    );
    // After a normal end this timer still fires, but `hurry` returns at once because `isTurning`
    // is false.
    this.AddTimer(LONGEST, 1, () => drawn === this.drawn && this.hurry());
    await Promise.all(turned);
    if (drawn === this.drawn) this.arrived();
  }

  /** All cards are open: presents new outfits one after another and shows the exchange of duplicates. */
  private arrived(): void {
    FashionDrawSummonPanel.isAnimation = this.isTurning = false;
    this.closeTip.visible = true;
    const type = windowOf('FashionGetView');
    for (const card of this.cards) {
      // Not awaited, so the exchanges of all cards play at the same time. Cards without a
      // `swapItem` merely show their face.
      void card.playSwapAnim();
      if (type && card.newSuit) GameModules.ViewManager.AddQueueOpen(type, card.newSuit, 0);
    }
  }

  private hurry(): void {
    if (!this.isTurning) return;
    // Comes first so that cards whose start timer is still running do not begin to turn after they
    // were skipped.
    this.drawn++;
    for (const card of this.cards) card.skip();
    this.arrived();
  }

  private drawAgain(times: Times): void {
    if (FashionDrawSummonPanel.isAnimation) {
      tip(TOO_FAST);
      return;
    }
    if (this.pool === undefined) return;
    const release = (): void => {
      FashionDrawSummonPanel.isAnimation = false;
    };
    // The lock is set only if the request was accepted. It is lifted by `release`, or by `arrived`
    // once the new cards are open.
    if (this.data?.sendDraw(this.pool, times, release)) FashionDrawSummonPanel.isAnimation = true;
  }

  /** Shows the rewards directly if the player leaves during the animation. */
  private tellUnseen(): void {
    if (!this.isTurning) return;
    this.isTurning = false;
    // Lists what the player really receives: the replacement for an exchanged card, otherwise the
    // item itself.
    GetRewardView.OpenWithItems(this.records.map(({ item, swapItem }) => swapItem ?? item));
  }
}
