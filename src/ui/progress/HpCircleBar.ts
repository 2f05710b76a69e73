/*
 * Draws a share of HP as two arcs on a single shape, the filled one first and the missing one
 * after it, and redraws only when the rounded share or a colour changes.
 */
import { Shape } from '../../engine';

/** The ring starts at the top and runs clockwise. */
const TOP = -Math.PI / 2;
const END = TOP + 2 * Math.PI;
const EMPTY = 0x2a2620;
const FULL = 0x6fd25c;

/** HP as a ring. Add `getDisplay()` to a group. */
export class HpCircleBar {
  readonly container = new Shape();
  private shown = '';

  constructor(
    private readonly x: number,
    private readonly y: number,
    readonly radius: number,
    readonly innerRadius: number,
  ) {
    this.container.touchEnabled = false;
    this.updateHp(1, 1, FULL);
  }

  /** `next` is the colour of the missing part. */
  updateHp(hp: number, maxHp: number, color: number, next = EMPTY): void {
    const share = maxHp > 0 ? Math.min(1, Math.max(0, hp / maxHp)) : 0;
    // With three decimals, going from 50000 to 50010 of 100000 stays at 0.500 and draws nothing.
    const shown = `${share.toFixed(3)},${color},${next}`;
    if (shown === this.shown) return;
    this.shown = shown;
    const to = TOP + (END - TOP) * share;
    this.container.graphics.clear();
    if (share < 1) this.fill(to, END, next);
    if (share > 0) this.fill(TOP, to, color);
  }

  private fill(from: number, to: number, color: number): void {
    const { x, y, radius, innerRadius } = this;
    // The ring is a thick line: radii 50 and 40 give a width of 10 at radius 45, covering 40 to
    // 50.
    this.container.graphics
      .lineStyle(radius - innerRadius, color)
      .drawArc(x, y, (radius + innerRadius) / 2, from, to)
      .redraw();
  }

  getDisplay(): Shape {
    return this.container;
  }

  dispose(): void {
    this.container.removeFromParent();
    this.container.graphics.clear();
    // Lets a later `updateHp` with the same values draw again.
    this.shown = '';
  }
}
