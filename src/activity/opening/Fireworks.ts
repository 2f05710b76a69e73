/*
 * Shows a few burst images that each repeat their own cycle: wait, flash up, grow, fade and start
 * again elsewhere. The images are created on the first entry and reused later. Leaving removes the
 * tweens, which also ends the cycles, because a new round starts only from a finished chain.
 */
import { chain, scale } from '../../core/effects/chain';
import { Component, Ease, Image, Tween } from '../../engine';

const BURSTS = 5;
const MIDDLE = 96;
/** Minimum and maximum number of frames until the next firework. */
const [SOON, LATE] = [10, 90];

/** Fireworks on the left and right. Animated only while visible. */
export class Fireworks extends Component {
  private bursts: Image[] = [];

  constructor() {
    super();
    this.touchEnabled = this.touchChildren = false;
  }

  override onEnter(): void {
    super.onEnter();
    if (!this.bursts.length)
      this.bursts = Array.from({ length: BURSTS }, (_, i) => {
        // The index picks the pictures 1, 2, 3, 1, 2.
        const burst = new Image(`opening_burst_${1 + (i % 3)}`);
        burst.anchorOffsetX = burst.anchorOffsetY = MIDDLE;
        return this.addChild(burst);
      });
    for (const burst of this.bursts) this.light(burst);
  }

  override onExit(): void {
    super.onExit();
    for (const burst of this.bursts) Tween.removeTweens(burst);
  }

  private light(burst: Image): void {
    // Gives 0.04 to 0.24 of the width, or 0.76 to 0.96 when mirrored, so the middle stays free.
    const aside = 0.04 + 0.2 * Math.random();
    burst.x = (Math.random() < 0.5 ? aside : 1 - aside) * this.width;
    burst.y = (0.1 + 0.45 * Math.random()) * this.height;
    const size = 0.45 + 0.45 * Math.random();
    chain(burst, [
      [0, { alpha: 0, ...scale(0.1) }],
      [SOON + (LATE - SOON) * Math.random()],
      [0, { alpha: 1 }],
      [16, scale(size), Ease.cubicOut],
      [20, { alpha: 0, y: burst.y + 16 }],
    ]).call(() => this.light(burst));
  }
}
