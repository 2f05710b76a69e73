/*
 * Shows a skin state that follows touches and the enabled flag, and passes a caption and picture
 * to optional skin parts. Both values are stored in the button, so they can be set before the
 * parts exist and are handed over again when a skin is replaced.
 */
import type { DisplayObject } from '../display/DisplayObject';
import { TouchEvent } from '../input/TouchEvent';
import type { Label } from '../text/Label';
import { Component } from './Component';
import type { Image, ImageSource } from './Image';

/** A button with the states "up", "down" and "disabled", and the optional parts `labelDisplay` and `iconDisplay`. */
export class Button extends Component {
  /**
   * Only declared: a real field could hide the accessors that create the parts on first use.
   */
  declare labelDisplay: Label | undefined;
  declare iconDisplay: Image | undefined;
  /** The sound of a tap, if it differs from the usual button sound. */
  musicName = '';
  protected pressed = false;
  #caption: string | undefined;
  #picture: ImageSource | undefined;

  constructor() {
    super();
    this.touchChildren = false;
    this.addEventListener(TouchEvent.BEGIN, this.#press, this);
    this.addEventListener(TouchEvent.END, this.#release, this);
    this.addEventListener(TouchEvent.CANCEL, this.#release, this);
    // `pressed` is cleared nowhere but in `#release`, so every way a touch can finish needs its
    // listener.
    this.addEventListener(TouchEvent.RELEASE_OUTSIDE, this.#release, this);
  }

  get label(): string {
    return this.#caption ?? '';
  }

  set label(value: string) {
    this.#caption = value;
    // `hasParts` is asked first, since merely reading `labelDisplay` could build the whole skin.
    if (this.hasParts && this.labelDisplay) this.labelDisplay.text = value;
  }

  get icon(): ImageSource {
    return this.#picture ?? null;
  }

  set icon(value: ImageSource) {
    this.#picture = value;
    if (this.hasParts && this.iconDisplay) this.iconDisplay.source = value;
  }

  protected override partAdded(name: string, part: DisplayObject): void {
    super.partAdded(name, part);
    // Undefined means never set, and the text from the skin stays; an empty caption does replace
    // it.
    if (part === this.labelDisplay && this.#caption !== undefined) this.labelDisplay.text = this.#caption;
    if (part === this.iconDisplay && this.#picture !== undefined) this.iconDisplay.source = this.#picture;
  }

  #press(): void {
    this.pressed = true;
    this.invalidateState();
  }

  #release(): void {
    this.pressed = false;
    this.invalidateState();
  }

  protected override getCurrentState(): string {
    // Without a "disabled" state in the skin, a disabled button falls through to "down" or "up".
    if (!this.enabled && this.hasState('disabled')) return 'disabled';
    return this.pressed && this.hasState('down') ? 'down' : 'up';
  }
}
