import type { Wording } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { BaseView } from '../../core/view/BaseView';

export interface ListWindowLook<Args extends unknown[]> {
  title: Wording;
  /** The class of the cells. */
  cell: string;
  /** What the list shows, from what the window was opened with. */
  rows(...args: Args): readonly unknown[];
  /** After these the rows are read again; the list stays where it was scrolled. */
  events?: readonly string[];
  /** What the window says when there is nothing. */
  empty?: Wording;
  /** Of these items the player sees how many he has. */
  items?: readonly number[];
}

export interface ListWindow extends ListWindowSkin {}
/** A window that is only a list: a log, records, who has applied. */
export abstract class ListWindow<Args extends unknown[] = unknown[]> extends BaseEuiView {
  protected abstract readonly look: ListWindowLook<Args>;
  protected args!: Args;

  protected override OnOpen(...args: Args): void {
    const { title, cell, events = [], empty, items = [] } = this.look;
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = BaseView.parseName(title);
    this.list.itemRenderer = cell;
    this.commonWin.currencyItemList?.updateData(items.map((itemId) => ({ itemId })));
    if (empty) this.emptyGroup.descLabel.text = BaseView.parseName(empty);
    for (const event of events) this.observe(event, this.refresh);
    this.OnResume(...args);
  }

  protected override OnResume(...args: Args): void {
    this.args = args;
    this.refresh();
  }

  protected refresh(): void {
    const rows = this.look.rows(...this.args);
    this.list.updateData([...rows]);
    Util.setIncludeInLayoutVisible(this.emptyGroup, !rows.length);
  }
}

/** Makes the class of such a window: `export const DealsPanel = listWindow({ title, cell: 'DealItem', rows, events })`. */
export const listWindow = <Args extends unknown[] = []>(look: ListWindowLook<Args>) =>
  class extends ListWindow<Args> {
    protected override readonly look = look;
  };
