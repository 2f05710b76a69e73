import { chain } from '../../../core/effects/chain';
import { TimerManager } from '../../../core/timers/TimerManager';
import { Component, Ease } from '../../../engine';
import type { Card } from '../messages';
import { FLIGHT, HorseRaceCardItem } from './HorseRaceCardItem';

const [CARD, WIDEST] = [104, 86];

export interface HorseRaceHandComp extends HorseRaceHandCompSkin {}
/** The cards of a hand side by side, by their value. */
export class HorseRaceHandComp extends Component {
  handList: HorseRaceCardItem[] = [];

  init(cards: readonly Card[]): void {
    this.clear();
    for (const card of cards) this.addCard(card, false);
    this.arrange(false);
  }

  private addCard(sData: Card, isDraw: boolean): void {
    const item = new HorseRaceCardItem();
    item.data = { sData, isDraw };
    this.handList.push(item);
    this.listGr.addChild(item);
  }

  private arrange(moves = true): void {
    this.handList.sort((a, b) => a.data.sData.value - b.data.sData.value);
    const count = this.handList.length;
    const room = (this.width || 680) - CARD;
    const step = Math.min(WIDEST, room / Math.max(1, count - 1));
    const first = (room - step * (count - 1)) / 2;
    for (const [i, item] of this.handList.entries()) {
      this.listGr.setChildIndex(item, i);
      const x = first + step * i;
      // Insert a new card at its position and move the others aside.
      if (moves && item.x) chain(item, [[6, { x }, Ease.cubicOut]]);
      else item.x = x;
    }
  }

  drawCards(cards: readonly Card[]): void {
    for (const card of cards)
      if (!this.handList.some((item) => item.data.sData.uid === card.uid)) this.addCard(card, true);
    this.arrange();
  }

  /** Animates the played cards and then closes the gap. */
  playCards(cards: readonly Card[]): void {
    const played = this.handList.filter(({ data }) => cards.some(({ uid }) => uid === data.sData.uid));
    if (!played.length) return;
    for (const item of played) item.play();
    // Each play uses its own timer owner, so that a second play does not cancel the first timer.
    TimerManager.ins().doTimer(FLIGHT, 1, () => this.remove(played), played);
  }

  private remove(played: readonly HorseRaceCardItem[]): void {
    for (const item of played) {
      item.stop();
      item.removeFromParent();
    }
    this.handList = this.handList.filter((item) => !played.includes(item));
    if (this.stage) this.arrange();
  }

  clear(): void {
    for (const item of this.handList) {
      item.stop();
      item.removeFromParent();
    }
    this.handList = [];
  }
}

export interface HorseRaceHandPanel extends HorseRaceHandPanelSkin {}
/** The hand with its buttons and labels. `HorseRaceCardManager` controls it. */
export class HorseRaceHandPanel extends Component {}
