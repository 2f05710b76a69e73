import type { Label } from '../text/Label';
import { Component } from './Component';

/** A cell of a list. It is used again for other records. */
// biome-ignore lint/suspicious/noExplicitAny: a cell that does not name its records takes all
export class ItemRenderer<T = any> extends Component {
  /** Shows the record itself, while no class says more. */
  declare labelDisplay: Label | undefined;
  itemIndex = -1;
  #record: T = null as T;
  #chosen = false;

  /** Null for an empty cell that keeps its place. */
  get data(): T {
    return this.#record;
  }

  set data(value: T) {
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
  protected dataChanged(): void {
    if (this.labelDisplay) this.labelDisplay.text = String(this.#record ?? '');
  }

  protected override getCurrentState(): string {
    if (!this.#chosen) return this.hasState('up') ? 'up' : '';
    return ['selected', 'down'].find((state) => this.hasState(state)) ?? '';
  }
}
