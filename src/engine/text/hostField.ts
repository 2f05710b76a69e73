import { Rectangle } from '../display/geometry';
import type { TextInput } from './TextInput';

/** The host's text field, which provides the keyboard and input methods. The game draws the text itself. */
export interface HostField {
  text: string;
  /** Start and end of the selection. Without a selection, both are the cursor position. */
  from: number;
  to: number;
  /** The range of the text that an input method is still composing. */
  composing?: readonly [from: number, to: number];
  write(text: string, caret: number): void;
  /** Moves the host's field to the position of the game's field. */
  follow?(): void;
  close(): void;
}

export interface FieldListener {
  typed(): void;
  ended(): void;
  /** The player goes to the next field, or to the previous one, with the Tab key. */
  tabbed(isBack: boolean): void;
}

/** For hosts without a page: all text comes from code. */
class PlainField implements HostField {
  from = 0;
  to = 0;
  text = '';

  write(text: string, caret: number): void {
    this.text = text;
    this.from = this.to = caret;
  }

  close(): void {}
}

/** An invisible text field of the page above the game's field. Its text has the same layout, so that a tap selects the right character. */
class PageField implements HostField {
  composing: readonly [number, number] | undefined;
  private readonly element: HTMLInputElement;
  private open = true;

  constructor(
    private readonly input: TextInput,
    private readonly listener: FieldListener,
  ) {
    const { multiline, displayAsPassword, restrict } = input;
    const element = document.createElement(multiline ? 'textarea' : 'input') as HTMLInputElement;
    if (displayAsPassword) element.type = 'password';
    if (/^[0-9]-?[0-9]$/.test(restrict)) element.inputMode = 'numeric';
    element.autocomplete = 'off';
    this.element = element;
    this.listen();
    this.follow();
    document.body.append(element);
    element.focus();
  }

  private listen(): void {
    const { element, listener } = this;
    let start = 0;
    element.addEventListener('compositionstart', () => {
      start = this.from;
    });
    element.addEventListener('compositionupdate', ({ data }) => {
      this.composing = [start, start + data.length];
    });
    element.addEventListener('compositionend', () => {
      this.composing = undefined;
      listener.typed();
    });
    element.addEventListener('input', () => listener.typed());
    element.addEventListener('blur', () => {
      // While the player uses another program, the field keeps the focus of the page. Mini-game hosts have no `hasFocus`.
      const returns = document.hasFocus?.() === false && document.activeElement === element;
      if (this.open && !returns) listener.ended();
    });
    const { multiline } = this.input;
    element.addEventListener('keydown', (event) => {
      // Keeps the game's keyboard shortcuts from reacting while the player types.
      event.stopPropagation();
      // In Safari, the Enter key that confirms a composed word comes after `compositionend`, with the key code 229.
      const composes = event.isComposing || event.keyCode === 229;
      if (event.key === 'Enter' && !multiline && !composes) listener.ended();
      if (event.key !== 'Tab' || composes) return;
      event.preventDefault();
      listener.tabbed(event.shiftKey);
    });
    element.addEventListener('keyup', (event) => event.stopPropagation());
  }

  get text(): string {
    return this.element.value;
  }

  get from(): number {
    return this.element.selectionStart ?? this.text.length;
  }

  get to(): number {
    return this.element.selectionEnd ?? this.text.length;
  }

  write(text: string, caret: number): void {
    if (this.text !== text) this.element.value = text;
    if (this.from !== caret || this.to !== caret) this.element.setSelectionRange(caret, caret);
  }

  follow(): void {
    const { input } = this;
    const { stage, textDisplay: label } = input;
    const canvas = stage?.renderer?.canvas as HTMLCanvasElement | undefined;
    if (!canvas || !label) return;
    const page = canvas.getBoundingClientRect();
    const [scaleX, scaleY] = [page.width / stage!.stageWidth, page.height / stage!.stageHeight];
    const box = input.getBounds(stage, new Rectangle());
    const text = label.getBounds(input, new Rectangle());
    const style: Partial<CSSStyleDeclaration> = {
      position: 'fixed',
      left: `${page.left + box.x * scaleX}px`,
      top: `${page.top + box.y * scaleY}px`,
      width: `${input.width}px`,
      height: `${input.height}px`,
      // Phones zoom into fields with small text. So the text is large and the field is scaled down.
      transform: `scale(${(scaleX * box.width) / input.width}, ${(scaleY * box.height) / input.height})`,
      transformOrigin: '0 0',
      boxSizing: 'border-box',
      padding: `0 ${input.width - text.x - text.width}px 0 ${text.x}px`,
      paddingTop: input.multiline ? `${text.y}px` : '0',
      border: '0',
      margin: '0',
      opacity: '0',
      resize: 'none',
      font: `${input.size}px/1.2 ${label.fontFamily}`,
      textAlign: input.textAlign,
    };
    Object.assign(this.element.style, style);
    const { x, y } = label.textScroll ?? { x: 0, y: 0 };
    this.element.scrollLeft = x;
    this.element.scrollTop = y;
  }

  close(): void {
    this.open = false;
    this.element.remove();
    // Phones scroll the page when the keyboard opens, and some do not scroll back. Mini-game hosts have no page to scroll.
    globalThis.scrollTo?.(0, 0);
  }
}

export const openField = (input: TextInput, listener: FieldListener): HostField =>
  typeof document === 'undefined' ? new PlainField() : new PageField(input, listener);
