import { Container, DisplayObject, type Listener, Point, Scroller, TouchEvent } from '../../engine';
import { type FingerStep, followFingers } from './fingers';
import { addLongPress, type LongPress, stopLongPress } from './longPress';

/** Convenience methods added to all display objects. */
interface Shorthands {
  getScale(): number;
  setScale(x: number, y?: number): void;
  getPosition(point?: Point): Point;
  setPosition(place: { x: number; y: number }): void;
  setTouchEnabled(enabled: boolean): void;
  addClickEvent(handler: Listener, owner?: unknown, capture?: boolean, priority?: number): void;
  /** Adds one handler for all touch events. */
  addTouchEvent(handler: Listener, owner?: unknown, capture?: boolean, priority?: number): void;
  /** Calls back once for a tap, and every `time` ms while the object is held. */
  addLongTouchEvent(callback: LongPress, time?: number, endsWithMove?: boolean): void;
  stopLongTouch(): void;
  /** Tracks touches from begin to end. */
  SetTouchEvent(begin: FingerStep, move: FingerStep, end: FingerStep, threshold?: number, most?: number): void;
}

const { BEGIN, MOVE, END, CANCEL, TAP, RELEASE_OUTSIDE } = TouchEvent;

const members: Shorthands & ThisType<DisplayObject> = {
  getScale() {
    return this.scaleX;
  },
  setScale(x, y = x) {
    this.scaleX = x;
    this.scaleY = y;
  },
  getPosition(point = new Point()) {
    point.x = this.x;
    point.y = this.y;
    return point;
  },
  setPosition({ x, y }) {
    this.x = x;
    this.y = y;
  },
  setTouchEnabled(enabled) {
    this.touchEnabled = enabled;
    if (this instanceof Container) this.touchChildren = enabled;
  },
  addClickEvent(handler, owner, capture = false, priority = 0) {
    this.addEventListener(TAP, handler, owner ?? this, capture, priority);
  },
  addTouchEvent(handler, owner, capture = false, priority = 0) {
    for (const type of [BEGIN, MOVE, END, CANCEL, TAP, RELEASE_OUTSIDE])
      this.addEventListener(type, handler, owner ?? this, capture, priority);
  },
  addLongTouchEvent(callback, time = 200, endsWithMove = false) {
    addLongPress(this, callback, time, endsWithMove);
  },
  stopLongTouch() {
    stopLongPress(this);
  },
  SetTouchEvent(...how) {
    followFingers(this, ...how);
  },
};

declare module '../../engine/display/DisplayObject' {
  interface DisplayObject extends Shorthands {}
}

declare module '../../engine/ui/Scroller' {
  interface Scroller {
    /** Factor between finger and content movement. A zoomed view sets the inverse of its zoom. */
    setScrollSpeed(speed: number): void;
  }
}

Object.assign(DisplayObject.prototype, members);

Scroller.prototype.setScrollSpeed = function (speed) {
  if (!Number.isNaN(speed)) this.touchScrollH.speed = this.touchScrollV.speed = speed;
};
