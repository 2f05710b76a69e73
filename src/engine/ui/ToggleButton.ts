import { Event } from '../events';
import { TouchEvent } from '../input/TouchEvent';
import { Button } from './Button';

/** A button that stays pressed. Its selected look is the state "selected", or "down" where the skin has none. */
export class ToggleButton extends Button {
  #chosen = false;

  constructor() {
    super();
    this.addEventListener(TouchEvent.TAP, this.toggle, this, false, 1000);
  }

  get selected(): boolean {
    return this.#chosen;
  }

  set selected(value: boolean) {
    if (this.#chosen === value) return;
    this.#chosen = value;
    this.invalidateState();
  }

  /** Runs before any handler of the tap, which so sees the new value. Only a person's choice sends the change event. */
  protected toggle(): void {
    this.selected = !this.#chosen;
    this.dispatchEventWith(Event.CHANGE);
  }

  protected override getCurrentState(): string {
    if (!this.#chosen) return super.getCurrentState();
    return this.hasState('selected') ? 'selected' : 'down';
  }
}

export class CheckBox extends ToggleButton {}

/** One of several of which only one is chosen: those of the same group name under the same parent. */
export class RadioButton extends ToggleButton {
  groupName = '';

  override get selected(): boolean {
    return super.selected;
  }

  override set selected(value: boolean) {
    super.selected = value;
    if (!value) return;
    for (const other of this.parent?.children ?? [])
      if (other !== this && other instanceof RadioButton && other.groupName === this.groupName) other.selected = false;
  }

  protected override toggle(): void {
    if (!this.selected) super.toggle();
  }
}
