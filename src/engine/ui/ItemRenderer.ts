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
    this.dataChanged();
  }

  get selected(): boolean {
    return this.#chosen;
  }

  set selected(value: boolean) {
    if (this.#chosen === value) return;
    this.#chosen = value;
    this.invalidateState();
  }

  /** Draws the record. Runs each time the cell gets one; in a list the cell is complete and on the stage by then. */
  protected dataChanged(): void {}

  protected override getCurrentState(): string {
    if (!this.#chosen) return this.hasState('up') ? 'up' : '';
    return ['selected', 'down'].find((state) => this.hasState(state)) ?? '';
  }
}
