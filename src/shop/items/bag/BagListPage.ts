import { BaseView } from '../../../core/view/BaseView';
import type { List, Scroller } from '../../../engine';

/** Base class of bag pages. The list starts at the top and keeps its scroll position when items change. */
export abstract class BagListPage extends BaseView {
  declare scroller: Scroller;
  declare list: List;

  protected abstract records(): readonly unknown[];

  protected override OnOpen(): void {
    this.scroller.stopAnimation();
    this.scroller.viewport!.scrollV = 0;
    this.list.dataProvider = null;
    this.update();
  }

  update(): void {
    this.list.updateData(this.records());
  }
}
