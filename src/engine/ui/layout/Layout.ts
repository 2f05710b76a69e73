import type { DisplayObject } from '../../display/DisplayObject';
import type { Group } from '../Group';
import { wantedHeight, wantedWidth } from './placing';

/** Arranges the elements of a group. A layout serves one group at a time. */
export abstract class Layout {
  target: Group | null = null;

  /** Something about the arrangement has changed. */
  protected changed(): void {
    this.target?.invalidateSize();
    this.target?.invalidateDisplayList();
  }

  /** Tells the group how large its content wants to be. */
  abstract measure(): void;

  /** Gives the elements their sizes and places, and the group its content size. */
  abstract updateDisplayList(width: number, height: number): void;

  /** The window of the content has moved. */
  scrollPositionChanged(): void {}

  /** What takes part, in order. In a list that is the order of the records, whatever lies above what. */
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

/** Makes members of a layout such that setting one arranges the group anew. */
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

/** The share of the free room that stands before an aligned element. */
export const SHARE = { left: 0, top: 0, center: 0.5, middle: 0.5, right: 1, bottom: 1, justify: 0 };

/**
 * A layout with a regular order. A list with it needs cells only for what is in view: the layout knows which those are
 * and asks the list for them.
 */
export abstract class VirtualLayout extends Layout {
  /** Set by the list that the layout belongs to. */
  declare useVirtualLayout: boolean;
  declare paddingLeft: number;
  declare paddingRight: number;
  declare paddingTop: number;
  declare paddingBottom: number;
  declare horizontalAlign: HorizontalAlign;
  declare verticalAlign: VerticalAlign;
  /** The size taken for elements that have no cell yet: that of the first one. */
  typicalWidth = 71;
  typicalHeight = 71;
  /** The elements in view; −1 while there are none. */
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

  /** Finds out which elements the window shows. True when they are others than before. */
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

  /** Other cells or other data: nothing is known of their sizes any more. */
  clearVirtualLayoutCache(): void {
    this.#typicalKnown = false;
    this.startIndex = this.endIndex = -1;
  }

  /** A record has come or gone at this index. */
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
