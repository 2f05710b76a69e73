import { Component } from './Component';

/** A cell of a list. It is used again for other records. */
export class ItemRenderer extends Component {
  itemIndex = -1;
  // biome-ignore lint/suspicious/noExplicitAny: each cell knows its records
  #record: any = null;
  #chosen = false;

  // biome-ignore lint/suspicious/noExplicitAny: each cell knows its records
  get data(): any {
    return this.#record;
  }

  // biome-ignore lint/suspicious/noExplicitAny: each cell knows its records
  set data(value: any) {
    this.#record = value;
    if (this.hasParts) this.dataChanged();
  }

  get selected(): boolean {
    return this.#chosen;
  }

  set selected(value: boolean) {
    if (this.#chosen === value) return;
    this.#chosen = value;
    this.invalidateState();
  }

  /** Draws the record. Runs each time the cell gets one, as soon as its parts are there. */
  protected dataChanged(): void {}

  protected override attached(): void {
    const first = !this.hasParts;
    super.attached();
    if (first && this.#record !== null) this.dataChanged();
  }

  protected override getCurrentState(): string {
    if (this.hasState('selected') || this.hasState('down')) {
      if (this.#chosen) return this.hasState('selected') ? 'selected' : 'down';
      return 'up';
    }
    return super.getCurrentState();
  }
}
