import { Event } from '../events';
import type { Collection } from './ArrayCollection';
import { List } from './List';
import { HorizontalLayout } from './layout/LinearLayout';
import { UIEvent } from './UIEvent';

/** A collection with a selected record, such as the pages of a view stack. */
export interface SelectableCollection extends Collection {
  selectedIndex: number;
}

/** A list with one cell for each page. If its data provider is a view stack, the selected tab and the shown page stay the same. */
export class TabBar extends List {
  #stack: SelectableCollection | null = null;

  constructor() {
    super();
    this.requireSelection = true;
    this.useVirtualLayout = false;
    this.layout = new HorizontalLayout();
  }

  override get dataProvider(): Collection | null {
    return super.dataProvider;
  }

  override set dataProvider(value: Collection | readonly unknown[] | null) {
    this.#stack?.removeEventListener(UIEvent.PROPERTY_CHANGE, this.onViewStackIndexChange, this);
    this.removeEventListener(Event.CHANGE, this.onIndexChanged, this);
    this.#stack = value && 'selectedIndex' in value ? (value as SelectableCollection) : null;
    super.dataProvider = value;
    if (!this.#stack) return;
    this.#stack.addEventListener(UIEvent.PROPERTY_CHANGE, this.onViewStackIndexChange, this);
    this.addEventListener(Event.CHANGE, this.onIndexChanged, this, false, 1000);
    this.selectedIndex = this.#stack.selectedIndex;
  }

  /** Called when the view stack shows another page. */
  onViewStackIndexChange(event: Event): void {
    if (event.data === 'selectedIndex' && this.#stack) this.selectedIndex = this.#stack.selectedIndex;
  }

  /** The player has selected another tab. Changes the page before other listeners are called. */
  onIndexChanged(): void {
    if (this.#stack) this.#stack.selectedIndex = this.selectedIndex;
  }
}
