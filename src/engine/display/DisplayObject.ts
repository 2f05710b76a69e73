import type { BLEND_MODES, Filter, Container as Node } from 'pixi.js';
import { Event } from '../events';
import type { Container } from './Container';
import { wakeDrawing } from './drawQueue';
import { Point, Rectangle } from './geometry';
import { MaskHook } from './MaskHook';
import { dropPicture, keepPicture } from './pictureCache';
import { Sized } from './Sized';
import type { Stage } from './Stage';

const touched = new Point();
const area = new Rectangle();

/** Rises whenever something is culled or no longer so: in between it is looked up once. */
let sight = 0;

/** How far an object has come onto the stage. */
enum Presence {
  Off,
  /** It is there, and not yet told so: all around it comes first. */
  Entered,
  Told,
}

/**
 * Anything that can be shown. It owns one PixiJS node, which draws it; place, size, layout, touch and life cycle are its own.
 */
export abstract class DisplayObject extends Sized {
  name = '';
  /** What `sortChildren` of the parent goes by. */
  zIndex = 0;
  /** In the hooks and events of leaving it is still there. */
  stage: Stage | null = null;
  /** An object that is not touch-enabled counts as area of its touch-enabled ancestors. */
  touchEnabled = false;
  /** Where no pixel is under the finger, the box around takes no touch either. On a container this holds for all inside. */
  pixelHitTest = false;
  /** Own flag and that of all ancestors; unknown off the stage. */
  visibleInHierarchy: boolean | undefined;
  /** The object that this one masks. */
  masked: DisplayObject | null = null;
  #mask: DisplayObject | null = null;
  #hook: MaskHook | undefined;
  #cached = false;
  #presence = Presence.Off;
  #outOfSight = false;
  #sightAt = -1;

  // ---- looks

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

  /** 24-bit RGB, multiplied with the picture and everything inside; white changes nothing. */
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

  /** Filters change how this object and all inside it look; each costs a pass of its own. */
  get filters(): readonly Filter[] {
    return (this.node.filters as readonly Filter[] | undefined) ?? [];
  }

  set filters(value: readonly Filter[] | null) {
    if (!value?.length && !this.filters.length) return;
    this.node.filters = value ? [...value] : [];
  }

  /**
   * Shows a picture of this object, which is taken anew when something inside has changed. For what has many parts and
   * mostly stands still.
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
   * Only what lies on the mask's pixels shows. The mask itself is not drawn and takes no touch. One that lies nowhere in
   * the tree lies in this object's own space.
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

  /** Another PixiJS object draws this from now on, in the same place. */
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
   * What a touch at this stage point meets here: this object, one inside it, or nothing. It can be replaced on a class
   * and on one object, and may answer an object of another branch. Objects of alpha 0 take touches too.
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

  /** What cannot be seen at all is out of reach; what is only transparent is not. */
  protected get takesTouches(): boolean {
    return this.visible && !this.masked && this.scaleX !== 0 && this.scaleY !== 0;
  }

  /** Whether the content itself lies at this point of the own space: a picture's pixels, a figure's parts. */
  protected coversPoint(_x: number, _y: number): boolean {
    return true;
  }

  /** Whether the point lies on this object, when it serves as a mask. */
  maskContains(stageX: number, stageY: number): boolean {
    const { x, y } = this.globalToLocal(stageX, stageY, touched);
    return this.contentBounds(area).contains(x, y);
  }

  // ---- events

  /** A bubbling event goes down from the stage through capturing listeners, and up again through the others. */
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

  /** Sends a bubbling event if anybody listens. Objects come and go in thousands, and mostly nobody does. */
  bubble(type: string): void {
    for (let p: DisplayObject | null = this; p; p = p.parent) {
      if (!p.hasEventListener(type)) continue;
      this.dispatchEvent(new Event(type, true));
      return;
    }
  }

  // ---- life cycle

  /** The parent is another one now, or none. */
  onParentChanged(_before: Container | null): void {}

  /** This object has come onto the stage, with all inside it; its parent has been told before it. */
  onEnter(): void {}

  /** This object leaves the stage; its parent has been told before it. */
  onExit(): void {}

  onVisibleInHierarchyChanged(): void {}

  /** Whether this object is on the stage and stays there. */
  get present(): boolean {
    return this.#presence !== Presence.Off;
  }

  /** Brings this object and all inside it onto the stage, and tells them when the parent has been told. */
  attach(stage: Stage, tell: boolean): void {
    this.enterStage(stage);
    if (tell) this.announce();
  }

  /** Whether this object knows that it is on the stage. */
  get told(): boolean {
    return this.#presence === Presence.Told;
  }

  /** The engine's own part of entering the stage. What the game adds belongs into `onEnter`. */
  enterStage(stage: Stage): void {
    this.#presence = Presence.Entered;
    this.#sightAt = -1;
    this.stage = stage;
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

  /** Takes this object and all inside it off the stage. */
  detach(): void {
    this.leaveStage();
    this.forgetStage();
  }

  /** The engine's own part of leaving the stage. Whoever has not heard of coming does not hear of going. */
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
    // Somebody who heard of it may have brought the object back.
    if (this.present) return;
    this.stage = null;
    this.visibleInHierarchy = undefined;
  }

  /** For classes of the engine: takes up what is needed only while this object is on the stage. */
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

  /** Left out of the drawing together with all inside, since it lies out of view or below something else. */
  get culled(): boolean {
    return this.node.culled;
  }

  set culled(value: boolean) {
    if (this.node.culled === value) return;
    this.node.culled = value;
    sight++;
  }

  /** Whether this object or one around it is culled. */
  private get outOfSight(): boolean {
    if (this.#sightAt !== sight) {
      this.#sightAt = sight;
      this.#outOfSight = this.node.culled || !!this.parent?.outOfSight;
    }
    return this.#outOfSight;
  }

  /** Neither a hidden object nor one that lies out of view needs drawing. */
  get unseen(): boolean {
    return !this.visibleInHierarchy || this.outOfSight;
  }

  /** Takes this object off its parent; nothing happens without one. */
  removeFromParent(): void {
    this.parent?.removeChild(this);
  }

  /** Frees what the graphics card holds. The object cannot be shown again. */
  destroy(): void {
    this.removeFromParent();
    this.mask = null;
    if (this.masked) this.masked.mask = null;
    this.node.destroy();
  }
}
