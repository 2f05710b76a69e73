import type { Container } from '../display/Container';
import type { DisplayObject } from '../display/DisplayObject';
import type { Stage } from '../display/Stage';
import { frame } from '../frame';
import type { Button } from '../ui/Button';
import { MouseWheelEvent } from './MouseWheelEvent';
import { TouchEvent } from './TouchEvent';

interface Tap {
  x: number;
  y: number;
  pressed?: DisplayObject;
  /** The pressed object and its ancestors. A list may have removed the row since. */
  path: readonly DisplayObject[];
  /** The object that answers the tap, while it is watched, and its caption before the tap. */
  control: DisplayObject | null;
  caption: string;
  at: number;
}

interface Finger {
  pressed: DisplayObject;
  path: readonly DisplayObject[];
  x: number;
  y: number;
  /** The object that has taken over the touch for dragging. It receives all further events of the touch, and no tap follows. */
  owner?: DisplayObject;
  /** False for what may be the second half of a double tap. Such a touch begins when the finger moves, and no tap follows. */
  mayTap: boolean;
  hasBegun: boolean;
  /** The caption of the pressed button. If it changes under the finger, no tap follows. */
  caption: string;
}

/** Distances at which a button still takes a touch beside it, in pixels of the stage. The nearest button wins. */
const REACH = [9, 18, 28];
/** A touch that is further away from two buttons, such as "cancel" and "confirm", belongs to neither of them. */
const CLEAR = REACH[0];
/** The share of the screen's width and height from which an object counts as a background. */
const BACKGROUND = 0.6;
/**
 * Time in ms after the first frame of a window, or after its end, in which a touch may be the second half of a double tap. Players need up to
 * 250 ms, and the time of a touch is that of the last frame.
 */
export const DOUBLE_TAP = 280;
/** Distance in px from which such a touch is a swipe. */
const SWIPE = 10;
/** Time in ms after a tap in which the tapped button may give way to another one. Usually it waits for a reply. */
const GIVES_WAY = 1000;
/** Time in ms that players need to notice a change that they have not caused. */
const NOTICE = 500;
const AROUND = [
  [0, 1],
  [0, -1],
  [1, 0],
  [-1, 0],
  [0.7, 0.7],
  [-0.7, 0.7],
  [0.7, -0.7],
  [-0.7, -0.7],
];

function pathOf(part: DisplayObject): DisplayObject[] {
  const path: DisplayObject[] = [];
  for (let at: DisplayObject | null = part; at; at = at.parent) path.push(at);
  return path;
}

/** The caption of a button without its numbers, which may count. */
const captionOf = (control: DisplayObject | null): string =>
  String((control as Partial<Button> | null)?.label ?? '').replace(/\d+/g, '');

/**
 * Turns pointer input into touch events. The `hitTest` methods of the objects determine the touched object. The input comes from the page
 * or from tests.
 */
export class Touches {
  /** The maximum number of simultaneous touches. Further fingers are ignored. */
  limit = 99;
  private readonly fingers = new Map<number, Finger>();
  /** The object that was touched last. */
  private latest: DisplayObject | undefined;
  private lastTap: Tap = { x: Number.POSITIVE_INFINITY, y: 0, path: [], control: null, caption: '', at: 0 };
  /** Windows that have opened since the last tap → time of their first frame. */
  private readonly opened = new Map<DisplayObject, number>();
  /** Time at which the last tap has closed its window, or has given its button another meaning. */
  private replacedAt = Number.NEGATIVE_INFINITY;

  /** Parts that have changed by themselves since the last touch → time of the first frame with the change. */
  private changed = new WeakMap<DisplayObject, number>();

  constructor(private readonly stage: Stage) {}

  /** The number of fingers on the screen. */
  get count(): number {
    return this.fingers.size;
  }

  begin(id: number, x: number, y: number): void {
    // The page may have missed the end of the last touch with this id.
    this.cancel(id);
    if (this.fingers.size >= this.limit) return;
    // A reply since the last frame may have changed what a button does. A second tap on it would pay again.
    // Also lays out new windows. Before that, all their parts lie on top of each other in the upper left corner.
    frame.refresh();
    const pressed = this.tappedAt(x, y);
    const mayTap = !this.isSecondHalf(pressed, x, y) && !this.isUnread(pressed);
    const caption = captionOf(this.answererOf(pressed));
    const finger: Finger = { pressed, path: pathOf(pressed), x, y, mayTap, hasBegun: false, caption };
    this.fingers.set(id, finger);
    if (!mayTap) return;
    this.changed = new WeakMap();
    this.start(id, finger);
  }

  private start(id: number, finger: Finger): void {
    finger.hasBegun = true;
    this.latest = finger.pressed;
    this.send(TouchEvent.BEGIN, finger.pressed, id, finger.x, finger.y);
  }

  move(id: number, x: number, y: number): void {
    const finger = this.fingers.get(id);
    if (!finger || (finger.x === x && finger.y === y)) return;
    if (!finger.hasBegun) {
      if (Math.hypot(x - finger.x, y - finger.y) < SWIPE) return;
      this.start(id, finger);
    }
    finger.x = x;
    finger.y = y;
    this.send(TouchEvent.MOVE, finger.owner ?? this.targetAt(x, y), id, x, y);
  }

  end(id: number, x: number, y: number): void {
    // The reply may also have arrived while the finger was down.
    if (this.has(id)) frame.refresh();
    const finger = this.fingers.get(id);
    if (!finger) return;
    this.fingers.delete(id);
    if (!finger.hasBegun) return;
    const target = finger.owner ?? this.tappedAt(x, y);
    this.send(TouchEvent.END, target, id, x, y);
    if (finger.owner) return;
    const control = this.answererOf(finger.pressed);
    this.lastTap = {
      x,
      y,
      pressed: finger.pressed,
      path: finger.path,
      control,
      caption: captionOf(control),
      at: frame.now(),
    };
    this.watch(this.lastTap);
    const isSame = target === finger.pressed || this.isSameControl(target, finger.pressed);
    const isTap = finger.mayTap && isSame && this.lastTap.caption === finger.caption;
    // Otherwise, something has changed under the finger, and the next tap can still be meant for what was there before.
    if (isTap) {
      this.replacedAt = Number.NEGATIVE_INFINITY;
      this.opened.clear();
    }
    this.send(isTap ? TouchEvent.TAP : TouchEvent.RELEASE_OUTSIDE, finger.pressed, id, x, y);
  }

  /** Whether two parts belong to one button. Pressed buttons shrink, so the finger can be above another part when it is lifted. */
  private isSameControl(one: DisplayObject, other: DisplayObject): boolean {
    return this.isControl(one) && this.answererOf(one) === this.answererOf(other);
  }

  /** Whether the player has touched nothing else since he touched this object. */
  isLatest(part: DisplayObject): boolean {
    for (let at: DisplayObject | null = this.latest ?? null; at; at = at.parent) if (at === part) return true;
    return false;
  }

  /** The button that has answered the last tap. Null after a tap on a background, such as a map. */
  get tappedButton(): DisplayObject | null {
    const { pressed } = this.lastTap;
    return pressed && this.isControl(pressed) ? this.answererOf(pressed) : null;
  }

  /** Whether the finger with this id is on the screen. */
  has(id: number): boolean {
    return this.fingers.has(id);
  }

  /** Called when the system cancels a touch. No tap follows. */
  cancel(id: number): void {
    const finger = this.fingers.get(id);
    if (!finger) return;
    this.fingers.delete(id);
    if (finger.hasBegun) this.send(TouchEvent.CANCEL, finger.owner ?? finger.pressed, id, finger.x, finger.y);
  }

  cancelAll(): void {
    for (const id of [...this.fingers.keys()]) this.cancel(id);
  }

  /**
   * Assigns a touch to one object, such as a scroller. The touched object receives a cancel event, and no tap follows. Returns false if
   * another object has taken the touch already.
   */
  take(id: number, owner: DisplayObject): boolean {
    const finger = this.fingers.get(id);
    if (!finger) return false;
    if (finger.owner) return finger.owner === owner;
    finger.owner = owner;
    if (finger.pressed !== owner) this.send(TouchEvent.CANCEL, finger.pressed, id, finger.x, finger.y);
    return true;
  }

  /** Call this when a window opens. The second half of a double tap on the button that has opened it then does nothing in the window. */
  windowOpened(window: DisplayObject): void {
    this.opened.set(window, Number.POSITIVE_INFINITY);
    frame.afterRender(() => this.opened.has(window) && this.opened.set(window, frame.now()));
  }

  /** Call this before a closed window is removed. The second half of a double tap that has closed it then does nothing behind it. */
  windowClosed(window: Container): void {
    this.opened.delete(window);
    const { pressed } = this.lastTap;
    if (pressed && window.contains(pressed)) this.replacedAt = frame.now();
  }

  /**
   * Call this when a tap has removed a row for good, so that the next row moves up. The second half of a double tap then does nothing. Lists
   * of rewards do not need it: each tap can claim the next one. With `list`, taps outside the list stay as they are. `rowAt` returns the id of
   * the row that contains a part; call it before the rows change.
   */
  rowRemoved(list?: DisplayObject, rowAt?: (part: DisplayObject) => unknown): void {
    const concerns = ({ path }: Pick<Tap, 'path'>): boolean => !list || path.includes(list);
    if (concerns(this.lastTap)) this.replacedAt = frame.now();
    for (const finger of this.fingers.values()) {
      if (!concerns(finger)) continue;
      const row = rowAt?.(finger.pressed);
      // A button that is already pressed may belong to the next row now.
      if (!rowAt) finger.mayTap = false;
      else
        frame.afterRender(() => {
          if (rowAt(finger.pressed) !== row) finger.mayTap = false;
        });
    }
  }

  /** Whether the player has just tapped something, so that he waits for a change. With `list`, only taps outside the list count. */
  expectsChange(list?: DisplayObject): boolean {
    const { path, at } = this.lastTap;
    return frame.now() - at <= GIVES_WAY && !(list && path.includes(list));
  }

  /**
   * Call this when a part appears or shows another price or other goods, and no tap has caused it. The player may be about to tap what was there
   * before, so taps on the part do nothing for half a second, or until he has touched something else.
   */
  changedByItself(part: DisplayObject): void {
    const { changed } = this;
    changed.set(part, Number.POSITIVE_INFINITY);
    frame.afterRender(() => changed.set(part, frame.now()));
    for (const finger of this.fingers.values()) if (this.isUnread(finger.pressed)) finger.mayTap = false;
  }

  /** Looks once per frame at the button of the last tap. */
  private watch(tap: Tap): void {
    if (tap !== this.lastTap) return;
    this.noticeChange(tap);
    if (tap.control) frame.afterRender(() => this.watch(tap));
  }

  /** Notices that the tapped button is hidden, usually for another one at its place, or has another caption. */
  private noticeChange(tap: Tap): void {
    const { control, caption, at } = tap;
    if (!control) return;
    const isOver = frame.now() - at > GIVES_WAY;
    const isSame = !control.stage || (control.visibleInHierarchy && captionOf(control) === caption);
    if (!isOver && !isSame) this.replacedAt = frame.now();
    if (isOver || !isSame) tap.control = null;
  }

  private isSecondHalf(pressed: DisplayObject, x: number, y: number): boolean {
    if (Math.hypot(x - this.lastTap.x, y - this.lastTap.y) > REACH[2]) return false;
    this.noticeChange(this.lastTap);
    return frame.now() - this.replacedAt < DOUBLE_TAP || this.isYounger(pressed, this.opened, DOUBLE_TAP);
  }

  private isUnread(pressed: DisplayObject): boolean {
    return this.isYounger(pressed, this.changed, NOTICE);
  }

  /** Whether the object or one of its ancestors has a time less than `ms` ago. */
  private isYounger(part: DisplayObject, times: Pick<WeakMap<DisplayObject, number>, 'get'>, ms: number): boolean {
    for (let at: DisplayObject | null = part; at; at = at.parent)
      if (frame.now() - (times.get(at) ?? Number.NEGATIVE_INFINITY) < ms) return true;
    return false;
  }

  /** Sends a mouse wheel event to the object at a point. Returns false if a listener handled it. */
  wheel(x: number, y: number, deltaX: number, deltaY: number, isZoom = false): boolean {
    return this.targetAt(x, y).dispatchEvent(new MouseWheelEvent(x, y, deltaX, deltaY, isZoom));
  }

  /**
   * Like `targetAt`, but if nothing there answers taps, or only a background, takes a control close by. Small buttons are easier to hit this
   * way.
   */
  tappedAt(x: number, y: number): DisplayObject {
    const exact = this.targetAt(x, y);
    if (this.isControl(exact)) return exact;
    for (const reach of REACH) {
      const near = AROUND.map(([right, down]) => this.targetAt(x + right * reach, y + down * reach)).filter(
        (target) => target !== exact && this.isControl(target),
      );
      const controls = new Set(near.map((target) => this.answererOf(target)));
      if (controls.size) return controls.size > 1 && reach > CLEAR ? exact : near[0];
    }
    return exact;
  }

  /** The target or its nearest ancestor that answers taps. */
  private answererOf(target: DisplayObject): DisplayObject | null {
    let at: DisplayObject | null = target;
    while (at && at !== this.stage && !at.answersTaps) at = at.parent;
    return at === this.stage ? null : at;
  }

  /** Whether a tap on the target has an effect, and the object that answers it is not the background of a window or a map. */
  private isControl(target: DisplayObject): boolean {
    const at = this.answererOf(target);
    return !!at && (at.width < BACKGROUND * this.stage.width || at.height < BACKGROUND * this.stage.height);
  }

  targetAt(x: number, y: number): DisplayObject {
    const hit = this.stage.hitTest(x, y);
    return hit?.touchEnabled ? hit : this.stage;
  }

  private send(type: string, target: DisplayObject, id: number, x: number, y: number): void {
    const event = new TouchEvent(type, x, y, id);
    if (type === TouchEvent.TAP) event.answeredBy = this.answererOf(target);
    target.dispatchEvent(event);
  }
}
