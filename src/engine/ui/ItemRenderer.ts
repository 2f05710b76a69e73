import { TouchEvent } from '../input/TouchEvent';
import type { Label } from '../text/Label';
import { Component } from './Component';
import type { List } from './List';
import { changing, isSameSubject } from './records';

/** A cell of a list. It is reused for other records. */
// biome-ignore lint/suspicious/noExplicitAny: a cell that does not name its records takes all
export class ItemRenderer<T = any> extends Component {
  /** Shows the record as text, unless a subclass overrides this. */
  declare labelDisplay: Label | undefined;
  itemIndex = -1;
  /** The list that listens to the taps on this cell. */
  tappedBy: List | undefined;
  #record: T = null as T;
  #chosen = false;

  /** Null for an empty cell that only takes up space. */
  get data(): T {
    return this.#record;
  }

  set data(value: T) {
    const before = changing.subject;
    changing.subject ||= !isSameSubject(this.#record, value);
    this.#record = value;
    try {
      this.dataChanged();
    } finally {
      changing.subject = before;
    }
  }

  get selected(): boolean {
    return this.#chosen;
  }

  set selected(value: boolean) {
    if (this.#chosen === value) return;
    this.#chosen = value;
    this.invalidateState();
  }

  /** Shows the record. Called each time the cell gets one. In a list, the cell is then complete and on the stage. */
  protected dataChanged(): void {
    if (this.labelDisplay) this.labelDisplay.text = String(this.#record ?? '');
  }

  /** True while the cell's own tap listener does nothing, so that taps belong to what contains the cell. */
  protected get ignoresTaps(): boolean {
    return false;
  }

  override get answersTaps(): boolean {
    const { tappedBy: list } = this;
    if (list && (list.usesTaps || this.hasState('selected'))) return true;
    return this.countListeners(TouchEvent.TAP) > Number(!!list) + Number(this.ignoresTaps);
  }

  protected override getCurrentState(): string {
    if (!this.#chosen) return this.hasState('up') ? 'up' : '';
    return ['selected', 'down'].find((state) => this.hasState(state)) ?? '';
  }
}
