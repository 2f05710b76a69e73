/*
 * Drives text fields on a stage, with an in-memory host field in place of the page's, and checks
 * their text, focus, events and label. The static `openField` hook is swapped before each test, so
 * `keyboard` is the host field opened last, and a test must focus a field before using it. `type`
 * changes the text and notifies the text field, which may write a corrected text back, while
 * `write` changes text and caret silently.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { Event, frame, Stage, TextInput } from '..';
import type { FieldListener, HostField } from './hostField';

/** The page's input field, with functions that simulate typing. */
class Keyboard implements HostField {
  text = '';
  from = 0;
  to = 0;
  composing: [number, number] | undefined;
  closed = false;

  constructor(private readonly listener: FieldListener) {}

  write(text: string, caret: number): void {
    this.text = text;
    this.from = this.to = caret;
  }

  type(letters: string): void {
    const caret = this.from + letters.length;
    this.write(this.text.slice(0, this.from) + letters + this.text.slice(this.to), caret);
    this.listener.typed();
  }

  /** An input method shows letters at the caret that are not yet part of the text. */
  compose(letters: string): void {
    // `to` still marks the end of the letters shown before, so `type` replaces them: after "h",
    // composing "haoma" gives "你haoma", not "你hhaoma".
    const start = this.composing?.[0] ?? this.from;
    this.from = start;
    this.composing = [start, start + letters.length];
    this.type(letters);
  }

  finish(word: string): void {
    [this.from, this.to] = this.composing!;
    // Must be cleared before `type` notifies the field, which otherwise would only show the word
    // and not take it over as text.
    this.composing = undefined;
    this.type(word);
  }

  close(): void {
    this.closed = true;
  }
}

let stage: Stage;
let input: TextInput;
let keyboard: Keyboard;
let log: string[];
const open = TextInput.openField;
const shown = () => input.textDisplay!.textFlow;

beforeEach(() => {
  TextInput.openField = (_input, listener) => (keyboard = new Keyboard(listener));
  stage = new Stage();
  log = [];
  input = newInput();
});
afterEach(() => {
  stage.destroy();
  TextInput.openField = open;
});

function newInput(): TextInput {
  const made = Object.assign(new TextInput(), { width: 200, height: 40, size: 20 });
  // The callback reads `log` when an event arrives, so a test can assign a new array and still
  // collect later events. All fields share this log.
  for (const type of [Event.CHANGE, Event.FOCUS_IN, Event.FOCUS_OUT]) made.addEventListener(type, () => log.push(type));
  return stage.addChild(made);
}

const tap = (x: number, y: number) => {
  stage.touches.begin(1, x, y);
  stage.touches.end(1, x, y);
};

test('only typing sends change events, and a touch elsewhere ends the input', () => {
  input.text = '一二三';
  frame.advance(16);
  // The characters are 20 px wide, so x = 45 lies between the middles of the second (30) and third
  // (50), which puts the caret at index 2.
  tap(45, 20);
  expect([keyboard.text, keyboard.from]).toEqual(['一二三', 2]);
  keyboard.type('好');
  expect(input.text).toBe('一二好三');
  input.text = '新';
  expect(keyboard.text).toBe('新');
  tap(50, 20);
  expect(input.focused).toBe(true);
  tap(600, 900);
  expect([input.focused, keyboard.closed]).toEqual([false, true]);
  expect(log).toEqual([Event.FOCUS_IN, Event.CHANGE, Event.FOCUS_OUT]);
});

test('only one field has the focus, and it loses it when it leaves the stage', () => {
  const other = newInput();
  input.setFocus();
  const first = keyboard;
  other.setFocus();
  expect([input.focused, other.focused, first.closed]).toEqual([false, true, true]);
  other.removeFromParent();
  expect([other.focused, keyboard.closed]).toEqual([false, true]);
  other.setFocus();
  expect(other.focused).toBe(false);
});

test('unfinished input of an input method is underlined and becomes text when it is finished', () => {
  input.maxChars = 3;
  input.text = '你';
  input.setFocus();
  keyboard.compose('h');
  // With "你" this makes six characters although `maxChars` is 3: the limit is applied once the
  // word is finished.
  keyboard.compose('haoma');
  expect(shown()).toEqual([{ text: '你' }, { text: 'haoma', style: { underline: true } }]);
  expect([input.text, log]).toEqual(['你', [Event.FOCUS_IN]]);
  keyboard.finish('好吗');
  expect([input.text, shown()]).toEqual(['你好吗', [{ text: '你好吗' }]]);
  input.text = '';
  keyboard.compose('好');
  input.removeFocus();
  expect(input.text).toBe('好');
});

test('a field accepts only allowed characters and refuses others at the caret', () => {
  // The typed text goes in at `at`, and what is refused must leave the caret behind the last
  // accepted character. With room for one more, "xyz" leaves "x" and caret 3. The emoji counts as
  // two, so it is refused whole instead of being split. A line break is dropped in a single-line
  // field and becomes "\n" in a multiline one.
  const cases: [rules: Partial<TextInput>, text: string, at: number, typed: string, result: string, caret: number][] = [
    [{ maxChars: 5 }, '12345', 2, 'x', '12345', 2],
    [{ maxChars: 6 }, '12345', 2, 'xyz', '12x345', 3],
    [{ maxChars: 2 }, '一', 1, '😀', '一', 1],
    [{ restrict: '0-9' }, '12', 1, 'a7-', '172', 2],
    [{ restrict: 'a-z\\]' }, '', 0, 'A]b', ']b', 2],
    [{}, 'ab', 1, 'x\r\ny', 'axyb', 3],
    [{ multiline: true }, 'ab', 1, 'x\r\ny', 'ax\nyb', 4],
  ];
  for (const [rules, text, at, typed, result, caret] of cases) {
    input.removeFromParent();
    input = Object.assign(newInput(), rules, { text });
    input.setFocus();
    keyboard.write(text, at);
    keyboard.type(typed);
    expect([input.text, keyboard.text, keyboard.to], `${text} + ${typed}`).toEqual([result, result, caret]);
  }
});

test('code can insert text at the last caret position, as an emoji panel does', () => {
  input.text = '一二';
  input.setFocus();
  // Moves the caret without notifying the field; `removeFocus` then stores it as the place for
  // `insertText`. The emoji moves it from 1 to 3, so "!" follows it.
  keyboard.write('一二', 1);
  input.removeFocus();
  log = [];
  input.insertText('😀');
  input.insertText('!');
  expect([input.text, log]).toEqual(['一😀!二', [Event.CHANGE, Event.CHANGE]]);
});

test('a text can have several colours, a prompt or hidden characters', () => {
  input.prompt = '说点什么';
  expect(shown()).toEqual([{ text: '说点什么' }]);
  input.setFocus();
  expect(shown()).toEqual([]);
  input.textFlowFor = (text) => [{ text: text.slice(0, 3), style: { textColor: 0x408594 } }, { text: text.slice(3) }];
  keyboard.type('@小明好');
  expect(shown()).toEqual([{ text: '@小明', style: { textColor: 0x408594 } }, { text: '好' }]);
  input.displayAsPassword = true;
  keyboard.type('1');
  // Hidden characters take precedence over `textFlowFor`, which is still set here.
  expect(shown()).toEqual([{ text: '●●●●●' }]);
  expect(input.text).toBe('@小明好1');
});

test('the caret stays visible if the text is longer than the field', () => {
  frame.advance(16);
  input.setFocus();
  keyboard.type('字'.repeat(20));
  const label = input.textDisplay!;
  const caret = () => label.boxesOf(keyboard.to)[0].x;
  // The text is 400 px wide and the caret 2 px, so a 200 px field scrolls by 402 - 200 = 202,
  // which leaves the caret at 198.
  expect(caret()).toBeCloseTo(198, 0);
  expect(label.textScroll!.x).toBeCloseTo(202, 0);
  keyboard.write(keyboard.text, 3);
  // `write` sends no notification, so the caret's move is noticed in the next frame. Index 3 then
  // scrolls to the left edge.
  frame.advance(16);
  expect(caret()).toBeCloseTo(0, 0);
  input.removeFocus();
  expect(label.textScroll).toEqual({ x: 0, y: 0 });
});

test('a skin can change a field to several lines in one of its states', () => {
  frame.advance(16);
  // Set after the label exists; the label takes over the wrapping when the field next updates it,
  // here on focus.
  input.multiline = true;
  input.setFocus();
  keyboard.type('字'.repeat(20));
  const [first, last] = input.textDisplay!.boxesOf(0, 20);
  expect(last.x).toBe(first.x);
  expect(last.y).toBeGreaterThan(first.y);
});
