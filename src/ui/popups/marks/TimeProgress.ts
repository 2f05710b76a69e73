/*
 * Turns a share of time into one of the numbered ring pictures, and sets the source only when the
 * number changes.
 */
import { Component } from '../../../engine';

export interface TimeProgress extends TimeProgressSkin {}

/** Circular timer, drawn with thirteen pictures. */
export class TimeProgress extends Component {
  private counter = 0;

  protected override childrenCreated(): void {
    super.childrenCreated();
    // A counter of 0 means that no value has been set yet.
    if (!this.counter) this.value = 0;
  }

  set value(value: number) {
    // 0 gives picture 1, 0.5 gives 7, and 1 or more gives 13.
    const picture = 1 + Math.floor(12 * Math.max(0, Math.min(1, value)));
    if (picture === this.counter) return;
    this.counter = picture;
    this.ring.source = `doubleTower_bm_countdown_${picture}`;
  }
}
