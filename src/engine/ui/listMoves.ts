import { Tween } from '../tween/Tween';
import type { List } from './List';
import { HorizontalLayout, LinearLayout } from './layout/LinearLayout';
import { TileLayout } from './layout/TileLayout';
import { Scroller } from './Scroller';

/** A cell with its own entrance animation. */
export interface EnteringCell {
  initAni?(): void;
  startAni?(done?: () => void): void;
}

/** Shows cells with an entrance animation, one after another. `done` is called when the last one has finished. */
export function enterOneByOne(list: List, delay: number, count: number, done: (() => void) | null): void {
  for (let i = 0; i < count; i++) {
    const cell = list.getElementAt(i) as EnteringCell | undefined;
    if (!cell?.startAni) continue;
    Tween.get(list)
      .wait(delay * i)
      .call(() => cell.startAni!(i === count - 1 && done ? done : undefined));
  }
}

/** Scrolls to a record, as far as the size of the content allows. */
export function scrollToRecord(list: List, index: number, offset: number): void {
  if (list.parent instanceof Scroller) list.parent.validateNow();
  else list.validateNow();
  const { layout } = list;
  const { width, height } = list.getElementAt(list.getFirstCellIndex()) ?? { width: 100, height: 100 };
  const at = Math.max(0, Math.min(index, list.numElements));
  const place = (start: number, most: number) => Math.max(0, Math.min(start + offset, Math.max(0, most)));
  const right = list.contentWidth - list.width;
  const bottom = list.contentHeight - list.height;
  if (layout instanceof TileLayout) {
    if (layout.orientation === 'columns')
      list.scrollH = place((width + layout.horizontalGap) * Math.floor(at / layout.rowCount), right);
    else list.scrollV = place((height + layout.verticalGap) * Math.floor(at / layout.columnCount), bottom);
  } else if (layout instanceof HorizontalLayout) list.scrollH = place((width + layout.gap) * at, right);
  else if (layout instanceof LinearLayout) list.scrollV = place((height + layout.gap) * at, bottom);
}

/** Stops a scroll movement before the records are replaced. Returns a function that scrolls to an edge of the new records. */
export function interruptThrow(list: List): ((edge: number) => void) | undefined {
  const scroller = list.parent;
  if (!(scroller instanceof Scroller) || !(scroller.touchScrollH.playing || scroller.touchScrollV.playing))
    return undefined;
  scroller.stopAnimation();
  return (edge) => {
    scroller.validateNow();
    if (edge === 0 || edge === 1) list.scrollV = edge * scroller.maxScrollV;
    else if (edge === 2 || edge === 3) list.scrollH = (edge - 2) * scroller.maxScrollH;
  };
}
