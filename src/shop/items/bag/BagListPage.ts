import { BaseView } from '../../../core/view/BaseView';
import type { List, Scroller } from '../../../engine';

/** A page of the bag. Its list begins at the top, and keeps its place while things come and go. */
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
