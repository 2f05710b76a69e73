/*
 * Shows one reward that beats as long as it can be claimed. The recharge panels call show() on
 * every draw, so the animation changes only when the claimed state does.
 */
import { chain, scale } from '../../core/effects/chain';
import { Component, Ease, Tween } from '../../engine';
import type { Stack } from '../../ui/rows';

/** Heartbeat animation. */
const beat = [
  [2, scale(0.9)],
  [2, scale(1.2)],
  [4, scale(1.3), Ease.quadInOut],
  [3, scale(0.7), Ease.sineOut],
  [4, scale(1.1), Ease.sineOut],
  [10, scale(1), Ease.sineOut],
  [20],
] as const;

export interface DailyGift extends DailyGiftSkin {}
/** Daily free gift. Pulses until it is claimed. */
export class DailyGift extends Component {
  private isBeating = false;

  show(reward: Stack, isTaken: boolean): void {
    this.rewardItem.data = { ...reward, state: isTaken ? 'get' : 'receive', blockClick: !isTaken, isShake: true };
    // Restarting on each redraw would make the beat stutter.
    if (this.isBeating === !isTaken) return;
    this.isBeating = !isTaken;
    Tween.removeTweens(this.rewardGroup);
    // A beat can be cut off at any size, for example 1.3, so the scale is reset.
    Object.assign(this.rewardGroup, scale(1));
    if (this.isBeating) chain(this.rewardGroup, beat, true);
  }
}
