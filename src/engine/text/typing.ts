/*
 * Creates a transparent text field on construction, and `begin` lays it over the display object
 * and focuses it. Edits reach the owner through the callbacks. Blur, or Enter in a single-line
 * field, leads to `end`, which keeps the text and drops the field for good, so a later `begin`
 * does nothing.
 */
import type { DisplayObject } from '../display/DisplayObject';
import { Rectangle } from '../display/geometry';

type Field = HTMLInputElement | HTMLTextAreaElement;

/** The page's own text field, unseen above ours while somebody types. Without a page it only keeps the text. */
export class Typing {
  onInput: (() => void) | undefined;
  onCaret: (() => void) | undefined;
  onEnd: (() => void) | undefined;
  #text = '';
  #field: Field | undefined;
  #composing = false;

  constructor(
    private readonly over: DisplayObject,
    multiline: boolean,
    password: boolean,
  ) {
    if (typeof document === 'undefined') return;
    const field = document.createElement(multiline ? 'textarea' : 'input') as Field;
    if (password) (field as HTMLInputElement).type = 'password';
    field.autocomplete = 'off';
    Object.assign(field.style, { position: 'fixed', opacity: '0', border: '0', padding: '0', fontSize: '16px' });
    field.addEventListener('compositionstart', () => {
      this.#composing = true;
    });
    field.addEventListener('compositionend', () => {
      // Must be cleared first, or `#changed` would hold back `onInput` for the finished word.
      this.#composing = false;
      this.#changed();
    });
    field.addEventListener('input', () => this.#changed());
    field.addEventListener('keyup', () => this.onCaret?.());
    field.addEventListener('keydown', (event) => {
      // During composition, Enter belongs to the input method and must not end typing.
      if ((event as KeyboardEvent).key === 'Enter' && !multiline && !this.#composing) this.end();
    });
    field.addEventListener('blur', () => this.end());
    this.#field = field;
  }

  get value(): string {
    return this.#field?.value ?? this.#text;
  }

  set value(value: string) {
    this.#text = value;
    if (this.#field && this.#field.value !== value) this.#field.value = value;
  }

  /** The character before which the next one is typed. */
  get caret(): number {
    return this.#field?.selectionEnd ?? this.#text.length;
  }

  /** While an input method puts a word together, its letters are not yet text. */
  #changed(): void {
    if (!this.#composing) this.onInput?.();
    this.onCaret?.();
  }

  begin(): void {
    const { over } = this;
    const field = this.#field;
    const canvas = over.stage?.renderer?.canvas as HTMLCanvasElement | undefined;
    if (!field || !canvas) return;
    const page = canvas.getBoundingClientRect();
    // Page pixels per stage unit, used for both axes: a canvas 500 pixels wide showing 1000 units
    // gives 0.5, so a box at x 200 starts 100 pixels from the canvas edge.
    const scale = page.width / over.stage!.stageWidth;
    const box = over.getBounds(over.stage, new Rectangle());
    Object.assign(field.style, {
      left: `${page.left + box.x * scale}px`,
      top: `${page.top + box.y * scale}px`,
      width: `${box.width * scale}px`,
      height: `${box.height * scale}px`,
    });
    document.body.append(field);
    field.focus();
  }

  end(): void {
    const { onEnd } = this;
    const field = this.#field;
    // Cleared before the field is removed, because removal can fire blur and enter `end` again;
    // `onEnd` is thus called at most once.
    this.onEnd = undefined;
    // Read while the field still exists; afterwards `value` falls back to this copy.
    this.#text = this.value;
    this.#field = undefined;
    field?.remove();
    onEnd?.();
  }
}
