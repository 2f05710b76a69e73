import { Container } from '../display/Container';
import type { DisplayObject } from '../display/DisplayObject';
import { Shape } from '../display/Shape';
import { Event } from '../events';
import { frame } from '../frame';
import { TouchEvent } from '../input/TouchEvent';
import { Component } from '../ui/Component';
import { type HostField, openField } from './hostField';
import { Label } from './Label';
import type { TextRun } from './style';
import { accept, type TypingRules, underlined } from './typed';

const CARET = 2;
const BLINK = 500;
const SELECTED = 0.25;

/**
 * A text field. A label draws the text, so that it can have several colours. While the player types, the host's invisible text field lies
 * above it, so that all input methods work. Change events are sent only for typed text.
 */
export class TextInput extends Component implements TypingRules {
  /** Opens the host's text field. Hosts without a page replace it with their own keyboard. */
  static openField = openField;
  static #focused: TextInput | undefined;
  /** The last field in which the player has typed. */
  static #last: TextInput | undefined;

  /** The label that shows the text. A skin can define it. */
  declare textDisplay: Label | undefined;
  maxChars = 0;
  restrict = '';
  displayAsPassword = false;
  multiline = false;
  /** Returns the styled text to show, for texts in several colours. */
  textFlowFor: ((text: string) => readonly TextRun[]) | undefined;
  #content = '';
  #hint = '';
  #hintColor = 0x9a8f7d;
  #ink = 0x2f2a24;
  #characters = 22;
  #align: 'left' | 'center' | 'right' = 'left';
  #field: HostField | undefined;
  /** Shows the cursor or the selection. */
  readonly #marks = new Shape();
  #selection: readonly [from: number, to: number] = [0, 0];
  #movedAt = 0;

  constructor() {
    super();
    this.touchChildren = false;
    this.#marks.visible = false;
    this.#marks.includeInLayout = false;
    this.addEventListener(TouchEvent.TAP, this.#tapped, this);
  }

  get text(): string {
    return this.#content;
  }

  set text(value: string) {
    this.#content = String(value ?? '');
    this.#selection = [this.#content.length, this.#content.length];
    this.#field?.write(this.#content, this.#content.length);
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

  protected override createChildren(): void {
    super.createChildren();
    if (!this.textDisplay) {
      const label = new Label();
      label.left = label.right = 0;
      if (this.multiline) label.top = label.bottom = 0;
      else label.verticalCenter = 0;
      this.textDisplay = this.addChild(label);
    }
    this.textDisplay.parent!.addChild(this.#marks);
    this.#show();
  }

  protected override partAdded(name: string, part: DisplayObject): void {
    super.partAdded(name, part);
    if (part === this.textDisplay) this.#show();
  }

  // ---- focus

  /** Whether the player is typing, or has not sent yet what he has typed last. */
  static get isInUse(): boolean {
    const last = TextInput.#last;
    return !!TextInput.#focused || !!(last?.stage && last.text);
  }

  get focused(): boolean {
    return !!this.#field;
  }

  /** Starts typing, like a tap on the field. */
  setFocus(): void {
    if (this.#field || !this.stage) return;
    TextInput.#focused?.removeFocus();
    TextInput.#focused = this;
    this.#field = TextInput.openField(this, {
      typed: () => this.#typed(),
      ended: () => this.removeFocus(),
      tabbed: (isBack) => this.#next(isBack ? -1 : 1).setFocus(),
    });
    this.#field.write(this.#content, this.#selection[1]);
    this.stage.addEventListener(TouchEvent.BEGIN, this.#touchedElsewhere, this, true);
    frame.start(this.#tick, this);
    this.#show();
    this.dispatchEventWith(Event.FOCUS_IN);
  }

  /** Ends typing. */
  removeFocus(): void {
    const field = this.#field;
    if (!field) return;
    // An unfinished word of an input method counts as typed.
    field.composing = undefined;
    this.#typed();
    this.#selection = [field.from, field.to];
    this.#field = undefined;
    TextInput.#focused = undefined;
    field.close();
    this.stage?.removeEventListener(TouchEvent.BEGIN, this.#touchedElsewhere, this, true);
    frame.stop(this.#tick, this);
    this.#show();
    this.dispatchEventWith(Event.FOCUS_OUT);
  }

  /** The next of the fields that the player could also tap. */
  #next(step: 1 | -1): TextInput {
    const stage = this.stage!;
    const fieldsIn = (part: DisplayObject): TextInput[] => {
      if (!(part instanceof TextInput)) return part instanceof Container ? part.children.flatMap(fieldsIn) : [];
      const { x, y } = part.localToGlobal(part.width / 2, part.height / 2);
      return part === this || stage.touches.targetAt(x, y) === part ? [part] : [];
    };
    const fields = fieldsIn(stage);
    return fields[(fields.indexOf(this) + step + fields.length) % fields.length];
  }

  #tapped({ stageX, stageY }: TouchEvent): void {
    if (this.#field) return;
    const { x, y } = this.textDisplay!.globalToLocal(stageX, stageY);
    const at = this.#content ? this.textDisplay!.indexAt(x, y) : 0;
    this.#selection = [at, at];
    this.setFocus();
  }

  #touchedElsewhere({ target }: TouchEvent): void {
    if (target !== this) this.removeFocus();
  }

  protected override detached(): void {
    this.removeFocus();
    super.detached();
  }

  override destroy(): void {
    this.removeFocus();
    super.destroy();
  }

  // ---- typing

  /** Inserts text at the cursor or replaces the selection. */
  insertText(text: string): void {
    const [from, to] = this.#field ? [this.#field.from, this.#field.to] : this.#selection;
    this.#take(this.#content.slice(0, from) + text + this.#content.slice(to), from + text.length);
  }

  #typed(): void {
    const field = this.#field!;
    if (field.composing) this.#show();
    else this.#take(field.text, field.to);
  }

  #take(typed: string, at: number): void {
    const { text, caret } = accept({ text: typed, caret: at }, this);
    this.#selection = [caret, caret];
    if (text !== typed || this.#field?.text !== text) this.#field?.write(text, caret);
    const changed = text !== this.#content;
    this.#content = text;
    this.#show();
    if (!changed) return;
    TextInput.#last = this;
    this.dispatchEventWith(Event.CHANGE);
  }

  // ---- appearance

  #show(): void {
    const label = this.textDisplay;
    if (!label) return;
    const { composing } = this.#field ?? {};
    const text = composing ? this.#field!.text : this.#content;
    // A state of a skin may have changed it.
    label.wordWrap = this.multiline;
    label.size = this.#characters;
    label.textAlign = this.#align;
    label.textColor = text ? this.#ink : this.#hintColor;
    if (!text) label.text = this.focused ? '' : this.#hint;
    else if (this.displayAsPassword) label.text = '●'.repeat(text.length);
    else {
      const runs = this.textFlowFor?.(text) ?? [{ text }];
      label.textFlow = composing ? underlined(runs, ...composing) : runs;
    }
    this.#showMarks();
  }

  #showMarks(): void {
    const label = this.textDisplay!;
    const field = this.#field;
    this.#marks.visible = !!field;
    label.textScroll = field ? this.#scrollTo(field.to) : { x: 0, y: 0 };
    if (!field) return;
    this.#movedAt = frame.now();
    this.#selection = [field.from, field.to];
    const { graphics } = this.#marks;
    const selected = field.from !== field.to;
    graphics.clear().beginFill(this.#ink, selected ? SELECTED : 1);
    for (const { x, y, width, height } of label.boxesOf(field.from, field.to)) {
      const high = selected ? height : this.#characters;
      graphics.drawRect(label.x + x, label.y + y + (height - high) / 2, selected ? width : CARET, high);
    }
    graphics.endFill();
  }

  /** The scroll position at which the text index `at` is visible. */
  #scrollTo(at: number): { x: number; y: number } {
    const label = this.textDisplay!;
    const { x, y } = label.textScroll ?? { x: 0, y: 0 };
    const caret = label.boxesOf(at)[0];
    const past = (start: number, end: number, room: number) => Math.min(start, Math.max(0, end - room));
    return {
      x: x + past(caret.x, caret.x + CARET, label.width),
      y: y + past(caret.y, caret.y + caret.height, label.height),
    };
  }

  #tick(now: number): undefined {
    const field = this.#field!;
    const [from, to] = this.#selection;
    if (field.from !== from || field.to !== to) this.#showMarks();
    this.#marks.visible = field.from !== field.to || Math.floor((now - this.#movedAt) / BLINK) % 2 === 0;
    field.follow?.();
  }
}
