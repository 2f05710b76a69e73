import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { DisplayObject, List } from '../../engine';

interface Dot {
  light: boolean;
}

export interface PopupPackageDotItem extends PopupPackageDotItemSkin {}
/** Page indicator dot. */
export class PopupPackageDotItem extends ItemRenderer<Dot> {
  protected override dataChanged(): void {
    this.currentState = this.data.light ? 'light' : 'dark';
  }
}

/** Shows which of several pages is open. A single page needs no dots. */
export function showDots(list: List, count: number, page: number): void {
  const dots = Array.from({ length: count > 1 ? count : 0 }, (_, i): Dot => ({ light: i === page }));
  list.updateData(dots);
}

export function showArrows(left: DisplayObject, right: DisplayObject, before: boolean, after: boolean): void {
  left.visible = before;
  right.visible = after;
}
