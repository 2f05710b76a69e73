import type { DisplayObject, Label } from '../../engine';

export interface PagesOptions<Item> {
  left: DisplayObject;
  right: DisplayObject;
  /** Shows the page, such as "2/5"; "0/0" for an empty list. */
  label?: Label;
  /** Items per page. */
  size?: number;
  /** Wraps around from the last page to the first. Otherwise the arrow is hidden at each end. */
  round?: boolean;
  /** Draws a page. `items` is empty if the whole list is. */
  show(items: readonly Item[], page: number): void;
}

/** Pages through a list with two arrows; with `size` 1, item by item. */
export class Pages<Item> {
  private items: readonly Item[] = [];
  private at = 0;

  constructor(private readonly options: PagesOptions<Item>) {
    options.left.addClickEvent(() => this.turn(-1));
    options.right.addClickEvent(() => this.turn(1));
  }

  get count(): number {
    return Math.ceil(this.items.length / (this.options.size ?? 1));
  }

  get page(): number {
    return this.at;
  }

  /** Shows the page that contains `item`. Without it, keeps the current page if it still exists. */
  open(items: readonly Item[], item?: Item): void {
    this.items = items;
    const index = item === undefined ? -1 : items.indexOf(item);
    this.goTo(index < 0 ? this.at : Math.floor(index / (this.options.size ?? 1)));
  }

  turn(by: number): void {
    const { count } = this;
    if (!count) return;
    const page = this.at + by;
    if (this.options.round) this.goTo((page + count) % count);
    else if (page >= 0 && page < count) this.goTo(page);
  }

  goTo(page: number): void {
    const { left, right, label, size = 1, round, show } = this.options;
    const { count } = this;
    this.at = Math.max(0, Math.min(page, count - 1));
    // Keep the hidden arrow's space, so that the other arrow does not move.
    left.visible = count > 1 && (!!round || this.at > 0);
    right.visible = count > 1 && (!!round || this.at < count - 1);
    if (label) label.text = `${count && this.at + 1}/${count}`;
    show(this.items.slice(this.at * size, (this.at + 1) * size), this.at);
  }
}
