import type { DisplayObject } from '../../display/DisplayObject';
import type { Group } from '../Group';
import { wantedHeight, wantedWidth } from './placing';

/** Arranges the elements of a group. Each layout belongs to one group at a time. */
export abstract class Layout {
  target: Group | null = null;

  /** Must be called when a setting of the layout has changed. */
  protected changed(): void {
    this.target?.invalidateSize();
    this.target?.invalidateDisplayList();
  }

  /** Calculates the preferred size of the group from its content. */
  abstract measure(): void;

  /** Sets sizes and positions of the elements, and the content size of the group. */
  abstract updateDisplayList(width: number, height: number): void;

  /** Called when the scroll position has changed. */
  scrollPositionChanged(): void {}

  /** The elements to arrange, in order. In a list, this is the order of the records, not the drawing order. */
  protected elements(): DisplayObject[] {
    const group = this.target!;
    const found: DisplayObject[] = [];
    for (let i = 0; i < group.numElements; i++) {
      const element = group.getElementAt(i);
      if (element?.includeInLayout) found.push(element);
    }
    return found;
  }
}

/** Turns members of a layout into accessors that update the layout when they are set. */
export function observed<T extends Layout>(type: abstract new () => T, names: readonly (keyof T & string)[]): void {
  for (const name of names) {
    const key = Symbol(name);
    Object.defineProperty(type.prototype, name, {
      get(this: Record<symbol, unknown>) {
        return this[key];
      },
      set(this: Record<symbol, unknown> & { changed(): void }, value: unknown) {
        if (Object.is(this[key], value)) return;
        this[key] = value;
        this.changed();
      },
    });
  }
}

export type HorizontalAlign = 'left' | 'center' | 'right' | 'justify';
export type VerticalAlign = 'top' | 'middle' | 'bottom' | 'justify';

/** The share of the free space that is placed before an aligned element. */
export const SHARE = { left: 0, top: 0, center: 0.5, middle: 0.5, right: 1, bottom: 1, justify: 0 };

/** Base class for regular layouts. They can determine which records of a list are visible, and request cells only for those. */
export abstract class VirtualLayout extends Layout {
  /** Whether only visible records have cells. Set by the data group. */
  declare useVirtualLayout: boolean;
  declare paddingLeft: number;
  declare paddingRight: number;
  declare paddingTop: number;
  declare paddingBottom: number;
  declare horizontalAlign: HorizontalAlign;
  declare verticalAlign: VerticalAlign;
  /** The assumed size of elements without a cell: the size of the first cell. */
  typicalWidth = 71;
  typicalHeight = 71;
  /** The indices of the first and last visible element; −1 if there are none. */
  startIndex = -1;
  endIndex = -1;
  #typicalKnown = false;

  constructor() {
    super();
    this.useVirtualLayout = false;
    this.padding = 0;
    this.horizontalAlign = 'left';
    this.verticalAlign = 'top';
  }

  get padding(): number {
    return this.paddingLeft;
  }

  set padding(value: number) {
    this.paddingLeft = this.paddingRight = this.paddingTop = this.paddingBottom = value;
  }

  measure(): void {
    if (this.useVirtualLayout) {
      this.learnTypicalSize();
      this.measureVirtual();
    } else this.measureReal();
  }

  updateDisplayList(width: number, height: number): void {
    if (this.useVirtualLayout) {
      this.learnTypicalSize();
      this.updateDisplayListVirtual(width, height);
    } else this.updateDisplayListReal(width, height);
  }

  protected abstract measureReal(): void;
  protected abstract measureVirtual(): void;
  protected abstract updateDisplayListReal(width: number, height: number): void;
  protected abstract updateDisplayListVirtual(width: number, height: number): void;

  /** Determines the visible elements. Returns true if they have changed. */
  abstract getIndexInView(): boolean;

  protected setIndexInView(start: number, end: number): boolean {
    const changed = start !== this.startIndex || end !== this.endIndex;
    this.startIndex = start;
    this.endIndex = end;
    return changed;
  }

  private learnTypicalSize(): void {
    const first = this.#typicalKnown ? undefined : this.target!.getVirtualElementAt(0);
    if (!first) return;
    first.validateNow();
    this.#typicalKnown = true;
    this.typicalWidth = wantedWidth(first);
    this.typicalHeight = wantedHeight(first);
    this.changed();
  }

  override scrollPositionChanged(): void {
    if (this.useVirtualLayout && this.getIndexInView()) this.target!.invalidateDisplayList();
  }

  /** Discards all known cell sizes, because the cells or records have changed. */
  clearVirtualLayoutCache(): void {
    this.#typicalKnown = false;
    this.startIndex = this.endIndex = -1;
  }

  /** Called when a record was added or removed. */
  elementAdded(_index: number): void {}
  elementRemoved(_index: number): void {}
}
observed(VirtualLayout, [
  'useVirtualLayout',
  'paddingLeft',
  'paddingRight',
  'paddingTop',
  'paddingBottom',
  'horizontalAlign',
  'verticalAlign',
]);
