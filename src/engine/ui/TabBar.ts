import type { DisplayObject } from '../display/DisplayObject';
import { Event, type EventDispatcher } from '../events';
import { type Collection, CollectionEvent } from './ArrayCollection';
import { Group } from './Group';
import { List } from './List';
import { HorizontalLayout } from './layouts';
import { UIEvent } from './UIEvent';

/** One cell a page. Given a view stack as its data, it and the stack follow each other. */
export class TabBar extends List {
  #stack: (Collection & { selectedIndex: number }) | null = null;

  constructor() {
    super();
    this.requireSelection = true;
    this.layout = new HorizontalLayout();
    this.addEventListener(Event.CHANGE, this.onChange, this, false, 1000);
  }

  override get dataProvider(): Collection | null {
    return super.dataProvider;
  }

  override set dataProvider(value: Collection | readonly unknown[] | null) {
    this.#stack?.removeEventListener(UIEvent.PROPERTY_CHANGE, this.followStack, this);
    this.#stack =
      value && 'selectedIndex' in value ? (value as unknown as Collection & { selectedIndex: number }) : null;
    super.dataProvider = value;
    if (!this.#stack) return;
    this.#stack.addEventListener(UIEvent.PROPERTY_CHANGE, this.followStack, this);
    this.selectedIndex = this.#stack.selectedIndex;
  }

  protected followStack(event: Event): void {
    if (event.data === 'selectedIndex' && this.#stack) this.selectedIndex = this.#stack.selectedIndex;
  }

  protected onChange(): void {
    if (this.#stack) this.#stack.selectedIndex = this.selectedIndex;
  }
}

/** Pages of which one is seen. Their names are the records of a tab bar. */
export class ViewStack extends Group implements Collection {
  #index = -1;

  get length(): number {
    return this.children.length;
  }

  getItemAt(index: number): string {
    return this.children[index]?.name ?? '';
  }

  getItemIndex(item: unknown): number {
    return this.children.findIndex((child) => child.name === item);
  }

  get selectedIndex(): number {
    return this.#index;
  }

  set selectedIndex(value: number) {
    if (this.#index === value) return;
    this.#index = value;
    this.#showPage();
    this.dispatchEventWith(UIEvent.PROPERTY_CHANGE, false, 'selectedIndex');
  }

  get selectedChild(): DisplayObject | undefined {
    return this.children[this.#index];
  }

  #showPage(): void {
    for (const [i, page] of this.children.entries()) page.visible = page.includeInLayout = i === this.#index;
  }

  protected override childAdded(): void {
    if (this.#index < 0) this.selectedIndex = 0;
    this.#showPage();
    this.#news();
  }

  protected override childRemoved(): void {
    this.#index = Math.min(this.#index, this.children.length - 1);
    this.#showPage();
    this.#news();
  }

  #news(): void {
    (this as EventDispatcher).dispatchEvent(
      new CollectionEvent(CollectionEvent.COLLECTION_CHANGE, false, false, { kind: 'refresh' }),
    );
  }
}
