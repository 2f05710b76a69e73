import { registry } from '../../core/modules/registry';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { BaseView, type ViewClass } from '../../core/view/BaseView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { type ItemRenderer as Cell, Component, frame, type LinearLayout } from '../../engine';
import { type Book, type BookRow, bookRows } from './rows';

const [TITLE, TILE, GAP] = [56, 160, 24];
type Entry = unknown;

export interface BookItem extends BookItemSkin {}
/** Cell of an entry, with its claimable reward. */
export class BookItem extends ItemRenderer<{ book: Book<Entry>; entry: Entry }> {
  protected override dataChanged(): void {
    const { book, entry } = this.data;
    const reward = book.reward?.(entry);
    this.tile.show(book.look?.(entry) ?? {});
    this.showPart('rewardGroup', !!reward);
    if (!reward) return;
    this.rewardImg.source = ResDataPath.GetImgByID(reward.id);
    this.rewardLab.text = String(reward.count);
  }
}

export interface BookRowItem extends BookRowItemSkin {}
/** A row of entries, with the group's title above the first row. */
export class BookRowItem extends ItemRenderer<BookRow<Entry> & { book: Book<Entry> }> {
  private cells: Cell[] = [];
  private cellName: string | undefined;

  protected override dataChanged(): void {
    const { title, entries, book } = this.data;
    this.titleGroup.visible = !!title;
    this.titleLab.text = title ?? '';
    this.entryGroup.top = title ? TITLE : 0;
    this.height = heightOf(this.data, book);
    (this.entryGroup.layout as LinearLayout).gap = book.gap ?? GAP;
    if (this.cellName !== book.cell) {
      this.entryGroup.removeChildren();
      this.cells = [];
      this.cellName = book.cell;
    }
    for (const [i, entry] of entries.entries()) {
      this.cells[i] ??= this.add(i);
      this.cells[i].data = book.cell ? entry : { book, entry };
    }
    for (const [i, cell] of this.cells.entries()) cell.visible = i < entries.length;
  }

  private add(place: number): Cell {
    const Type = this.cellName ? (registry.get(this.cellName) as new () => Cell) : BookItem;
    const cell = this.entryGroup.addChild(new Type());
    cell.addClickEvent(() => this.choose(this.data.entries[place]));
    return cell;
  }

  private choose(entry: Entry): void {
    const { book, group } = this.data;
    if (book.claim && book.reward?.(entry)) book.claim(entry);
    else book.open(entry, group);
  }
}

const heightOf = ({ title }: BookRow<Entry>, { height = TILE }: Book<Entry>): number => height + (title ? TITLE : 0);

export interface BookList extends BookListSkin {}
/** All entries of a collection book, in groups. Creates cells only for visible rows. */
export class BookList extends Component {
  /** Index of the row that was scrolled to automatically. */
  private line = -1;
  /** Index of the row to scroll to in the next frame; −1 for none. Further updates before that frame keep it. */
  private target = -1;

  /** Shows a book and scrolls to the first claimable reward. If that row is unchanged, keeps the player's scroll position. */
  show<Entry>(book: Book<Entry>): void {
    const rows = bookRows(book);
    const records = rows.map((row) => ({ ...row, book }));
    const lineOf = (isIt: ((entry: Entry) => unknown) | undefined): number =>
      isIt ? rows.findIndex(({ entries }) => entries.some((entry) => isIt.call(book, entry))) : -1;
    const waiting = lineOf(book.reward);
    const wanted = waiting < 0 ? lineOf(book.startsAt) : waiting;
    if (wanted >= 0 && wanted !== this.line) this.target = wanted;
    this.line = wanted;
    const { list } = this;
    list.updateData(records);
    // Rows with a title are higher, so pass the layout the height of each row.
    const layout = list.layout as LinearLayout;
    layout.clearVirtualLayoutCache();
    layout.elementSizeTable = rows.map((row) => heightOf(row as BookRow<unknown>, book as Book<unknown>));
    // A window that is being opened has no size before its first frame.
    frame.cancelAfterRender(this);
    frame.afterRender(() => {
      if (this.target < 0) return;
      const last = Math.max(0, layout.totalSize() - list.height);
      list.scrollV = Math.min(last, layout.elementStart(this.target));
      this.target = -1;
    }, this);
  }
}

export interface HandBook extends HandBookSkin {}
/** Base of collection book windows, with `NAME` as the title. `book()` returns the content; it is read again after `events`. */
export abstract class HandBook<Entry = number> extends BaseEuiView {
  static override IS_FULL = true;
  protected events: readonly string[] = [];

  protected abstract book(): Book<Entry>;

  protected override OnOpen(): void {
    const { NAME } = this.constructor as ViewClass;
    if (NAME) this.commonWin.Title = BaseView.parseName(NAME);
    for (const event of this.events) this.observe(event, this.refresh);
    this.refresh();
  }

  protected refresh(): void {
    this.bookList.show(this.book());
  }
}
