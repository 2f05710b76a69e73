import { Component } from './Component';

/** Base class for components with a value between a minimum and a maximum. */
export abstract class Range extends Component {
  #low = 0;
  #high = 100;
  #now = 0;

  get minimum(): number {
    return this.#low;
  }

  set minimum(value: number) {
    if (this.#low === value) return;
    this.#low = value;
    this.valueChanged();
  }

  get maximum(): number {
    return this.#high;
  }

  set maximum(value: number) {
    if (this.#high === value) return;
    this.#high = value;
    this.valueChanged();
  }

  get value(): number {
    return Math.max(this.#low, Math.min(this.#high, this.#now));
  }

  set value(value: number) {
    if (this.#now === value) return;
    this.#now = value;
    this.valueChanged();
  }

  /** Called when the value, the minimum or the maximum has changed. */
  protected valueChanged(): void {
    this.invalidateDisplayList();
  }

  /** The position of a value between minimum and maximum, from 0 to 1. */
  protected shareOf(value: number): number {
    const span = this.#high - this.#low;
    return span > 0 ? Math.max(0, Math.min(1, (value - this.#low) / span)) : 0;
  }
}
