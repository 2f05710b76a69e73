import { Scroller, TouchScroll, VerticalLayout } from '../../engine';

/** Scroll range with negative positions: 0 is the end of the content, older records lie at negative positions. */
export class CTouchScroll extends TouchScroll {
  protected override range(length: number): readonly [number, number] {
    return [-length, 0];
  }
}

export class CScroller extends Scroller {
  protected override createTouchScroll(update: (position: number) => void): TouchScroll {
    return new CTouchScroll(update, this.endHandler, this);
  }
}

/** Stacks records from bottom to top, the first one lowest, as in a chat. A short list is aligned to the top. */
export class CVerticalLayout extends VerticalLayout {
  /** Offset of the stack that places its first record at the bottom of the view. */
  private get shift(): number {
    const { height } = this.target!;
    return Math.min(height, this.totalSize());
  }

  override elementStart(index: number): number {
    const below = super.elementStart(index);
    return index >= this.target!.numElements ? below : this.shift - below - this.elementSize(index);
  }

  override totalSize(): number {
    const count = this.target!.numElements;
    return super.elementStart(count) - (count ? this.gap : 0) + this.paddingBottom;
  }

  override getIndexInView(): boolean {
    const group = this.target!;
    const count = group.numElements;
    if (!count || !group.height || !group.width) return this.setIndexInView(-1, -1);
    const top = group.scrollV;
    const bottom = top + group.height;
    let first = 0;
    while (first < count - 1 && this.elementStart(first) >= bottom) first++;
    let last = first;
    while (last < count - 1 && this.elementStart(last) > top) last++;
    return this.setIndexInView(first, last);
  }
}
