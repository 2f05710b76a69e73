import type { BLEND_MODES, Filter, Container as Node } from 'pixi.js';
import { Event } from '../events';
import { TouchEvent } from '../input/TouchEvent';
import { Tween } from '../tween/Tween';
import type { Container } from './Container';
import { wakeDrawing } from './drawQueue';
import { Point, Rectangle } from './geometry';
import { MaskHook } from './MaskHook';
import { dropPicture, keepPicture } from './pictureCache';
import { Sized } from './Sized';
import type { Stage } from './Stage';

const touched = new Point();
const area = new Rectangle();

/** Increases whenever an object is culled or shown again. `outOfSight` is cached until then. */
let sight = 0;

/** The stages of adding an object to the stage. */
enum Presence {
  Off,
  /** The object is on the stage, but `onEnter` has not been called yet: parents are called first. */
  Entered,
  Told,
}

/**
 * Base class of everything that can be shown. A PixiJS node draws it; position, size, layout, touch and life cycle are implemented here.
 */
export abstract class DisplayObject extends Sized {
  name = '';
  /** Sort key for `sortChildren` of the parent. */
  zIndex = 0;
  /** The stage that shows this object. Still set during `onExit` and the events of leaving the stage. */
  stage: Stage | null = null;
  /** If false, touches on this object count as touches on the nearest touch-enabled ancestor. */
  touchEnabled = false;
  /** If true, transparent pixels take no touches. On a container, this applies to everything inside. */
  pixelHitTest = false;
  /** Whether this object and all its ancestors are visible. Undefined while the object is not on the stage. */
  visibleInHierarchy: boolean | undefined;
  /** The object that uses this one as its mask. */
  masked: DisplayObject | null = null;
  #mask: DisplayObject | null = null;
  #hook: MaskHook | undefined;
  #cached = false;
  #presence = Presence.Off;
  #outOfSight = false;
  #sightAt = -1;

  // ---- appearance

  get alpha(): number {
    return this.node.alpha;
  }

  set alpha(value: number) {
    this.node.alpha = value;
  }

  get visible(): boolean {
    return this.node.visible;
  }

  set visible(value: boolean) {
    if (this.node.visible === value) return;
    this.node.visible = value;
    if (value && this.dirty) this.markAncestors();
    if (this.stage) this.updateVisibleInHierarchy(this.parent?.visibleInHierarchy !== false);
  }

  /** 24-bit RGB colour that is multiplied with this object and everything inside it. White has no effect. */
  get tint(): number {
    return this.node.tint;
  }

  set tint(value: number) {
    this.node.tint = value;
  }

  get blendMode(): BLEND_MODES {
    return this.node.blendMode;
  }

  set blendMode(value: BLEND_MODES) {
    this.node.blendMode = value;
  }

  /** Effects on the appearance of this object and everything inside it. Each filter needs an additional drawing pass. */
  get filters(): readonly Filter[] {
    return (this.node.filters as readonly Filter[] | undefined) ?? [];
  }

  set filters(value: readonly Filter[] | null) {
    if (!value?.length && !this.filters.length) return;
    this.node.filters = value ? [...value] : [];
  }

  /**
   * Draws this object into a picture and shows that picture until something inside changes. For objects with many parts that rarely change.
   */
  get cacheAsBitmap(): boolean {
    return this.#cached;
  }

  set cacheAsBitmap(value: boolean) {
    if (this.#cached === value) return;
    this.#cached = value;
    if (!value) dropPicture(this);
    else if (this.present) keepPicture(this);
  }

  /**
   * Shows only the parts of this object that are covered by visible pixels of the mask. The mask itself is not drawn and takes no touches.
   * If the mask has no parent, it uses the coordinates of this object.
   */
  get mask(): DisplayObject | null {
    return this.#mask;
  }

  set mask(value: DisplayObject | null) {
    if (this.#mask === value) return;
    if (this.#mask) {
      this.#mask.masked = null;
      this.#hook?.remove();
      this.#hook = undefined;
    }
    if (value?.masked) value.masked.mask = null;
    this.#mask = value;
    if (!value) return;
    value.masked = this;
    this.#hook = new MaskHook(this.node, value.node);
    this.#hook.fit(this.fitX, this.fitY, this.originX, this.originY);
    this.#hook.show(this.visibleInHierarchy !== false);
  }

  protected override applyScale(): void {
    super.applyScale();
    this.#hook?.fit(this.fitX, this.fitY, this.originX, this.originY);
  }

  /** Replaces the PixiJS node of this object. */
  protected replaceNode(next: Node): void {
    const old = this.node;
    const { mask, masked } = this;
    this.mask = null;
    if (masked) masked.mask = null;
    next.position.copyFrom(old.position);
    next.rotation = old.rotation;
    next.alpha = old.alpha;
    next.visible = old.visible;
    next.tint = old.tint;
    next.blendMode = old.blendMode;
    next.culled = old.culled;
    if (this.filters.length) next.filters = [...this.filters];
    this.node = next;
    const at = old.parent?.getChildIndex(old) ?? 0;
    old.parent?.addChildAt(next, at);
    old.destroy();
    if (this.#cached && this.present) keepPicture(this);
    this.mask = mask;
    if (masked) masked.mask = this;
  }

  // ---- touch

  /**
   * Returns the object that takes a touch at this stage point: this object, one inside it, or null. Can be overridden in a class or on a
   * single object, and may return an object elsewhere in the tree. Objects with alpha 0 take touches too.
   */
  hitTest(stageX: number, stageY: number): DisplayObject | null {
    if (!this.takesTouches) return null;
    const { x, y } = this.globalToLocal(stageX, stageY, touched);
    if (!this.contentBounds(area).contains(x, y)) return null;
    return !this.#needsPixels || this.coversPoint(x, y) ? this : null;
  }

  get #needsPixels(): boolean {
    for (let p: DisplayObject | null = this; p; p = p.parent) if (p.pixelHitTest) return true;
    return false;
  }

  /** Whether this object can be touched. Invisible objects cannot; transparent ones can. */
  protected get takesTouches(): boolean {
    return this.visible && !this.masked && this.scaleX !== 0 && this.scaleY !== 0;
  }

  /** Whether a tap on this object has an effect. */
  get answersTaps(): boolean {
    return this.countListeners(TouchEvent.TAP) > 0;
  }

  /** Whether the content covers this point (own coordinates), for example with a visible pixel of a picture. */
  protected coversPoint(_x: number, _y: number): boolean {
    return true;
  }

  /** Whether this object, used as a mask, covers the point. */
  maskContains(stageX: number, stageY: number): boolean {
    const { x, y } = this.globalToLocal(stageX, stageY, touched);
    return this.contentBounds(area).contains(x, y);
  }

  // ---- events

  /**
   * Dispatches an event. Bubbling events first go from the stage down to this object through capturing listeners, then up again through the
   * others.
   */
  override dispatchEvent(event: Event): boolean {
    if (!event.bubbles) return super.dispatchEvent(event);
    event.target = this;
    const path: DisplayObject[] = [];
    for (let p: DisplayObject | null = this.parent; p; p = p.parent) if (p.hasEventListener(event.type)) path.push(p);
    event.phase = 1;
    for (let i = path.length - 1; i >= 0 && !event.stopped; i--) path[i].notify(event);
    event.phase = 2;
    if (!event.stopped) this.notify(event);
    event.phase = 3;
    for (let i = 0; i < path.length && !event.stopped; i++) path[i].notify(event);
    return !event.prevented;
  }

  /**
   * Sends a bubbling event, but only if this object or an ancestor listens to it. Thousands of objects are added and removed, mostly
   * without listeners.
   */
  bubble(type: string): void {
    for (let p: DisplayObject | null = this; p; p = p.parent) {
      if (!p.hasEventListener(type)) continue;
      this.dispatchEvent(new Event(type, true));
      return;
    }
  }

  // ---- life cycle

  /** Called when this object was added to a parent or removed from it. */
  onParentChanged(_before: Container | null): void {}

  /** Called when this object, with everything inside it, has been added to the stage. Parents are called first. */
  onEnter(): void {}

  /** Called when this object leaves the stage. Parents are called first. */
  onExit(): void {}

  onVisibleInHierarchyChanged(): void {}

  /** Whether this object is on the stage and is not being removed. */
  get present(): boolean {
    return this.#presence !== Presence.Off;
  }

  /** Adds this object and everything inside it to the stage. Calls `onEnter` if `tell` is true. */
  attach(stage: Stage, tell: boolean): void {
    this.enterStage(stage);
    if (tell) this.announce();
  }

  /** Whether `onEnter` was called for this object. */
  get told(): boolean {
    return this.#presence === Presence.Told;
  }

  /** The engine's part of entering the stage. Game code should override `onEnter` instead. */
  enterStage(stage: Stage): void {
    this.#presence = Presence.Entered;
    this.#sightAt = -1;
    this.stage = stage;
    Tween.wake(this);
    if (this.#cached) keepPicture(this);
    this.attached();
    this.updateVisibleInHierarchy(this.parent?.visibleInHierarchy !== false);
  }

  announce(): void {
    if (this.#presence !== Presence.Entered) return;
    this.#presence = Presence.Told;
    this.onEnter();
    if (this.hasEventListener(Event.ADDED_TO_STAGE)) this.dispatchEventWith(Event.ADDED_TO_STAGE);
  }

  /** Removes this object and everything inside it from the stage. */
  detach(): void {
    this.leaveStage();
    this.forgetStage();
  }

  /** The engine's part of leaving the stage. `onExit` is only called if `onEnter` was called. */
  leaveStage(): void {
    const { told } = this;
    this.#presence = Presence.Off;
    if (this.#cached) dropPicture(this);
    this.detached();
    if (!told) return;
    this.onExit();
    if (this.hasEventListener(Event.REMOVED_FROM_STAGE)) this.dispatchEventWith(Event.REMOVED_FROM_STAGE);
  }

  forgetStage(): void {
    // A listener may have added the object to the stage again.
    if (this.present) return;
    this.stage = null;
    Tween.rest(this);
    this.visibleInHierarchy = undefined;
  }

  /** For engine classes: acquires resources that are needed only while this object is on the stage. */
  protected attached(): void {}

  protected detached(): void {}

  updateVisibleInHierarchy(above: boolean): void {
    const now = this.visible && above;
    if (this.visibleInHierarchy === now) return;
    this.visibleInHierarchy = now;
    this.#hook?.show(now);
    if (now) wakeDrawing();
    this.onVisibleInHierarchyChanged();
  }

  /** True if this object and everything inside it is not drawn, because it is outside the view or covered. */
  get culled(): boolean {
    return this.node.culled;
  }

  set culled(value: boolean) {
    if (this.node.culled === value) return;
    this.node.culled = value;
    sight++;
  }

  /** Whether this object or one of its ancestors is culled. */
  private get outOfSight(): boolean {
    if (this.#sightAt !== sight) {
      this.#sightAt = sight;
      this.#outOfSight = this.node.culled || !!this.parent?.outOfSight;
    }
    return this.#outOfSight;
  }

  /** True if this object need not be drawn, because it is hidden or outside the view. */
  get unseen(): boolean {
    return !this.visibleInHierarchy || this.outOfSight;
  }

  /** Removes this object from its parent, if it has one. */
  removeFromParent(): void {
    this.parent?.removeChild(this);
  }

  /** Frees the graphics memory of this object. It cannot be shown again. */
  destroy(): void {
    this.removeFromParent();
    this.mask = null;
    if (this.masked) this.masked.mask = null;
    this.node.destroy();
  }
}
