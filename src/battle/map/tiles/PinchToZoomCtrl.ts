/*
 * Turns the changing distance between two fingers into the scale of a display object. `init`
 * attaches the touch listeners to one object, while the scale is written to another. A touch
 * enters `fingers` in `onBegin`, is followed in `onMove` and dropped in `onEnd`. The second touch
 * fixes `startDistance` and `startScale`, and later moves compute the scale relative to both. The
 * two callbacks let the owner reposition its view; they survive `dispose`, so setting them once is
 * enough.
 */
import type { XY } from '../../../core/random/MathUtils';
import { type DisplayObject, Event, TouchEvent } from '../../../engine';

/**
 * The begin position is the reference for the next zoom, the move position the latest one known.
 * Both are in stage coordinates.
 */
interface Finger {
  id: number;
  beginX: number;
  beginY: number;
  moveX: number;
  moveY: number;
}

const { BEGIN, MOVE, END, TAP, RELEASE_OUTSIDE, CANCEL } = TouchEvent;
/** Priority of the touch listeners, so that they run before others. */
const FIRST = 100;

/** Zooms a scene with two fingers. */
export class PinchToZoomCtrl {
  private target: DisplayObject | undefined;
  private scaled!: DisplayObject;
  private minScale = 0;
  private maxScale = 1;
  private fingers: Finger[] = [];
  private startDistance = 1;
  private startScale = 1;
  /** Whether the current touches have zoomed. */
  moved = false;
  private entered: ((event: TouchEvent, middle: XY) => void) | undefined;
  private changed: ((scale: number) => void) | undefined;

  init(target: DisplayObject, scaled: DisplayObject, minScale: number, maxScale: number): void {
    // Detaches an earlier target first, so that a repeated call neither doubles the listeners nor
    // keeps old fingers.
    this.dispose();
    Object.assign(this, { target, scaled, minScale, maxScale });
    target.addEventListener(BEGIN, this.onBegin, this, true, FIRST);
    target.addEventListener(MOVE, this.onMove, this, true, FIRST);
    for (const type of [END, TAP, RELEASE_OUTSIDE, CANCEL])
      target.addEventListener(type, this.onEnd, this, true, FIRST);
    target.addEventListener(Event.REMOVED_FROM_STAGE, this.dispose, this);
  }

  dispose(): void {
    const { target } = this;
    this.target = undefined;
    this.fingers = [];
    if (!target) return;
    target.removeEventListener(BEGIN, this.onBegin, this, true);
    target.removeEventListener(MOVE, this.onMove, this, true);
    for (const type of [END, TAP, RELEASE_OUTSIDE, CANCEL]) target.removeEventListener(type, this.onEnd, this, true);
    target.removeEventListener(Event.REMOVED_FROM_STAGE, this.dispose, this);
  }

  /** Called at the second touch, with the centre between both in stage coordinates. */
  setEnterScaleCallback(callback: (event: TouchEvent, middle: XY) => void): void {
    this.entered = callback;
  }

  setChangeScaleCallback(callback: (scale: number) => void): void {
    this.changed = callback;
  }

  private onBegin(event: TouchEvent): void {
    const { touchPointID: id, stageX: x, stageY: y } = event;
    this.moved = false;
    // A third finger and a repeated id are ignored, so `fingers` holds at most two distinct
    // touches.
    if (this.fingers.length === 2 || this.fingers.some((finger) => finger.id === id)) return;
    this.fingers.push({ id, beginX: x, beginY: y, moveX: x, moveY: y });
    if (this.fingers.length < 2) return;
    const [a, b] = this.fingers;
    // At least 1, because `onMove` divides by it and both touches may fall on the same point.
    this.startDistance = Math.max(1, Math.hypot(a.beginX - b.beginX, a.beginY - b.beginY));
    this.startScale = this.scaled.scaleX;
    event.stopPropagation();
    // Release pressed components, since a zoom is no tap.
    for (const { id } of this.fingers) this.target?.stage?.touches.take(id, this.target);
    this.entered?.(event, { x: (a.beginX + b.beginX) / 2, y: (a.beginY + b.beginY) / 2 });
  }

  private onMove(event: TouchEvent): void {
    const { touchPointID: id, stageX: x, stageY: y } = event;
    const finger = this.fingers.find((known) => known.id === id);
    if (!finger) return;
    Object.assign(finger, { moveX: x, moveY: y });
    if (this.fingers.length < 2) {
      // A single finger drags its start along, so that a second touch measures the distance from
      // where this finger is now.
      Object.assign(finger, { beginX: x, beginY: y });
      return;
    }
    this.moved = true;
    const [a, b] = this.fingers;
    const distance = Math.hypot(a.moveX - b.moveX, a.moveY - b.moveY);
    // Fingers 200 px apart at scale 1 that close to 100 px give 100 / 200 * 1 = 0.5. With a
    // minimum of 0.3, closing to 1 px gives 0.3 instead of 0.005.
    const scale = Math.min(this.maxScale, Math.max(this.minScale, (distance / this.startDistance) * this.startScale));
    this.scaled.scaleX = this.scaled.scaleY = scale;
    this.changed?.(scale);
    event.stopPropagation();
  }

  private onEnd({ type, touchPointID }: TouchEvent): void {
    // A scroller that takes over a touch cancels it for others, although the finger is still down.
    if (type === CANCEL && this.target?.stage?.touches.has(touchPointID)) return;
    this.fingers = this.fingers.filter(({ id }) => id !== touchPointID);
    // Restart from the current positions, since the remaining finger may have moved far.
    for (const finger of this.fingers) Object.assign(finger, { beginX: finger.moveX, beginY: finger.moveY });
  }
}
