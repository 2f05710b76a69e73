import type { Wording } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { BaseView } from '../../core/view/BaseView';
import type { DisplayObject } from '../../engine';

export interface ListWindowLook<Args extends unknown[]> {
  title: Wording;
  /** Class of the cells. */
  cell: string;
  /** Returns the records, given the window's arguments. */
  rows(...args: Args): readonly unknown[];
  /** Events after which the records are read again. The scroll position is kept. */
  events?: readonly string[];
  /** Text for an empty list. */
  empty?: Wording;
  /** Items whose number is shown in the currency bar. */
  items?: readonly number[];
}

export interface ListWindow extends ListWindowSkin {}
/** A window that contains only a list, such as a log or a list of applicants. */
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

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    return { 1: this.commonWin.closeBtn };
  }

  protected refresh(): void {
    const rows = this.look.rows(...this.args);
    this.list.updateData([...rows]);
    Util.setIncludeInLayoutVisible(this.emptyGroup, !rows.length);
  }
}

/** Creates the class of a list window: `export const DealsPanel = listWindow({ title, cell: 'DealItem', rows, events })`. */
export const listWindow = <Args extends unknown[] = []>(look: ListWindowLook<Args>) =>
  class extends ListWindow<Args> {
    protected override readonly look = look;
  };
