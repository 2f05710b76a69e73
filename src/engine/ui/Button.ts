import type { DisplayObject } from '../display/DisplayObject';
import { Event } from '../events';
import { TouchEvent } from '../input/TouchEvent';
import type { Label } from '../text/Label';
import { Component } from './Component';
import type { Image, ImageSource } from './Image';

/** Something to press. Its states are "up", "down" and "disabled"; its parts `labelDisplay` and `iconDisplay`. */
export class Button extends Component {
  declare labelDisplay: Label | undefined;
  declare iconDisplay: Image | undefined;
  protected pressed = false;
  #caption = '';
  #picture: ImageSource = null;

  constructor() {
    super();
    this.touchChildren = false;
    this.addEventListener(TouchEvent.BEGIN, () => this.#setPressed(true));
    for (const type of [TouchEvent.END, TouchEvent.CANCEL, TouchEvent.RELEASE_OUTSIDE])
      this.addEventListener(type, () => this.#setPressed(false));
  }

  get label(): string {
    return this.#caption;
  }

  set label(value: string) {
    this.#caption = value;
    if (this.labelDisplay) this.labelDisplay.text = value;
  }

  get icon(): ImageSource {
    return this.#picture;
  }

  set icon(value: ImageSource) {
    this.#picture = value;
    if (this.iconDisplay) this.iconDisplay.source = value;
  }

  override get enabled(): boolean {
    return super.enabled;
  }

  override set enabled(value: boolean) {
    super.enabled = value;
    this.touchChildren = false;
  }

  protected override partAdded(name: string, part: DisplayObject): void {
    super.partAdded(name, part);
    if (part === this.labelDisplay && this.#caption) this.labelDisplay.text = this.#caption;
    if (part === this.iconDisplay && this.#picture) this.iconDisplay.source = this.#picture;
  }

  #setPressed(pressed: boolean): void {
    this.pressed = pressed;
    this.invalidateState();
  }

  protected override getCurrentState(): string {
    if (!this.enabled && this.hasState('disabled')) return 'disabled';
    return this.pressed && this.hasState('down') ? 'down' : 'up';
  }
}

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
    if (!this.enabled) return super.getCurrentState();
    if (this.#chosen) return this.hasState('selected') ? 'selected' : 'down';
    return super.getCurrentState();
  }
}

export class CheckBox extends ToggleButton {}

/** One of several of which only one is chosen: those of the same name under the same parent. */
export class RadioButton extends ToggleButton {
  groupName = '';

  protected override toggle(): void {
    if (this.selected) return;
    for (const other of this.parent?.children ?? [])
      if (other instanceof RadioButton && other.groupName === this.groupName) other.selected = false;
    super.toggle();
  }
}
