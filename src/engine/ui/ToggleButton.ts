import { Event } from '../events';
import { TouchEvent } from '../input/TouchEvent';
import { Button } from './Button';

/** A button that can be switched on and off. While it is on, it uses the skin state "selected", or "down" if there is none. */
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

  /** Called before all tap handlers, so that they see the new value. Change events are sent only for taps by the player. */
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

/** One of several buttons of which only one can be selected: those with the same group name and parent. */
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
