import type { DisplayObject } from '../display/DisplayObject';
import { Shape } from '../display/Shape';
import { Event } from '../events';
import { frame } from '../frame';
import { TouchEvent } from '../input/TouchEvent';
import { Component } from '../ui/Component';
import { Label } from './Label';
import type { TextRun } from './style';
import { Typing } from './typing';

/**
 * A field to type in. The text is drawn by a label of ours, so it can have colours; the page's own field lies over it unseen
 * while somebody types, so that every input method works. A change event comes only from typing.
 */
export class TextInput extends Component {
  /** A skin can bring the label that shows the text. */
  declare textDisplay: Label | undefined;
  maxChars = 0;
  /** Characters that are allowed, as in "A-Z0-9a-z"; empty allows all. */
  restrict = '';
  displayAsPassword = false;
  multiline = false;
  /** How the typed text is shown, where it is not in one colour. */
  textFlowFor: ((text: string) => readonly TextRun[]) | undefined;
  #content = '';
  #hint = '';
  #hintColor = 0x9a8f7d;
  #ink = 0x2f2a24;
  #characters = 22;
  #align: 'left' | 'center' | 'right' = 'left';
  #typing: Typing | undefined;
  readonly #caret = new Shape();
  #blink = 0;

  constructor() {
    super();
    this.touchChildren = false;
    this.#caret.visible = false;
    this.#caret.includeInLayout = false;
    this.addEventListener(TouchEvent.TAP, this.setFocus, this);
  }

  get text(): string {
    return this.#content;
  }

  set text(value: string) {
    this.#content = String(value ?? '');
    if (this.#typing) this.#typing.value = this.#content;
    this.#show();
  }

  get prompt(): string {
    return this.#hint;
  }
  set prompt(value: string) {
    this.#hint = value;
    this.#show();
  }
  get promptColor(): number {
    return this.#hintColor;
  }
  set promptColor(value: number) {
    this.#hintColor = value;
    this.#show();
  }
  get textColor(): number {
    return this.#ink;
  }
  set textColor(value: number) {
    this.#ink = value;
    this.#show();
  }
  get size(): number {
    return this.#characters;
  }
  set size(value: number) {
    this.#characters = value;
    this.#show();
  }
  get textAlign(): 'left' | 'center' | 'right' {
    return this.#align;
  }
  set textAlign(value: 'left' | 'center' | 'right') {
    this.#align = value;
    this.#show();
  }

  get focused(): boolean {
    return !!this.#typing;
  }

  protected override createChildren(): void {
    super.createChildren();
    if (!this.textDisplay) {
      const label = new Label();
      label.left = label.right = 0;
      label.verticalCenter = 0;
      this.textDisplay = this.addChild(label);
    }
    this.textDisplay.wordWrap = this.multiline;
    this.addChild(this.#caret);
    this.#show();
  }

  #show(): void {
    const label = this.textDisplay;
    if (!label) return;
    label.size = this.#characters;
    label.textAlign = this.#align;
    const empty = !this.#content;
    label.textColor = empty ? this.#hintColor : this.#ink;
    if (empty) label.text = this.focused ? '' : this.#hint;
    else if (this.displayAsPassword) label.text = '●'.repeat([...this.#content].length);
    else if (this.textFlowFor) label.textFlow = this.textFlowFor(this.#content);
    else label.text = this.#content;
    this.#placeCaret();
  }

  #placeCaret(): void {
    if (!this.#typing || !this.textDisplay) return;
    const { x, y, height } = this.textDisplay.placeOf(this.#typing.caret);
    this.#caret.graphics.clear().beginFill(this.#ink).drawRect(0, 0, 2, this.#characters).endFill();
    this.#caret.x = this.textDisplay.x + x;
    this.#caret.y = this.textDisplay.y + y + (height - this.#characters) / 2;
  }

  /** Begins typing, as a tap does. */
  setFocus(): void {
    if (this.#typing || !this.stage) return;
    const typing = new Typing(this, this.multiline, this.displayAsPassword);
    this.#typing = typing;
    typing.value = this.#content;
    typing.onInput = () => this.#typed(typing.value);
    typing.onCaret = () => this.#placeCaret();
    typing.onEnd = () => this.#endFocus();
    this.#caret.visible = true;
    frame.start(this.#blinkCaret, this);
    this.#show();
    this.dispatchEventWith(Event.FOCUS_IN);
    typing.begin();
  }

  #endFocus(): void {
    if (!this.#typing) return;
    this.#typing = undefined;
    this.#caret.visible = false;
    frame.stop(this.#blinkCaret, this);
    this.#show();
    this.dispatchEventWith(Event.FOCUS_OUT);
  }

  /** Ends typing. */
  removeFocus(): void {
    this.#typing?.end();
  }

  #typed(raw: string): void {
    let text = this.multiline ? raw : raw.replaceAll('\n', '');
    if (this.restrict) text = text.replace(new RegExp(`[^${this.restrict.replaceAll(/[\\\]]/g, '\\$&')}]`, 'gu'), '');
    if (this.maxChars) text = text.slice(0, this.maxChars);
    if (text !== raw && this.#typing) this.#typing.value = text;
    if (text === this.#content) return;
    this.#content = text;
    this.#show();
    this.dispatchEventWith(Event.CHANGE);
  }

  #blinkCaret(now: number): undefined {
    this.#blink = Math.floor(now / 500) % 2;
    this.#caret.alpha = this.#blink ? 0 : 1;
  }

  protected override partAdded(name: string, part: DisplayObject): void {
    super.partAdded(name, part);
    if (part === this.textDisplay) this.#show();
  }

  protected override detached(): void {
    this.removeFocus();
    super.detached();
  }
}
