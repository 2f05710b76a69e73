/*
 * Keeps one child visible at a time and hides the others, while offering the children's names as a
 * list of records. Every added or removed child leads to a corrected index, refreshed visibility
 * and a collection event.
 */
import type { DisplayObject } from '../display/DisplayObject';
import { type Collection, CollectionEvent } from './ArrayCollection';
import { Group } from './Group';
import { UIEvent } from './UIEvent';

/** A group of pages of which one is visible. The page names are the records of a tab bar. */
export class ViewStack extends Group implements Collection {
  #index = -1;

  get length(): number {
    return this.children.length;
  }

  getItemAt(index: number): string | undefined {
    return this.children[index]?.name;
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
    // Hidden pages also leave the layout, so they take no space.
    for (const [i, page] of this.children.entries()) page.visible = page.includeInLayout = i === this.#index;
  }

  protected override childAdded(): void {
    this.#pagesChanged(Math.max(0, this.#index));
  }

  protected override childRemoved(): void {
    // Removing the only page gives −1, which selects nothing.
    this.#pagesChanged(Math.min(this.#index, this.children.length - 1));
  }

  #pagesChanged(index: number): void {
    this.selectedIndex = index;
    // The setter returns early for an equal index, although another page may now stand there.
    this.#showPage();
    this.dispatchEvent(new CollectionEvent(CollectionEvent.COLLECTION_CHANGE, false, false, { kind: 'refresh' }));
  }
}
