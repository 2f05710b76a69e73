import type { BLEND_MODES, Filter, Container as Node } from 'pixi.js';
import { Event, EventDispatcher } from '../events';
import type { Container } from './Container';
import { Matrix, Point, Rectangle } from './geometry';
import { Dirty, validate } from './layoutPass';
import type { Stage } from './Stage';

const shared = new Rectangle();
/** Rises whenever anything moves, so that a world transform is worked out once between two movements. */
let movement = 0;

/** Where the parent's layout puts an object. An unset distance is NaN. */
export interface Constraints {
  left: number;
  right: number;
  top: number;
  bottom: number;
  horizontalCenter: number;
  verticalCenter: number;
  percentWidth: number;
  percentHeight: number;
}

/**
 * Anything that can be shown. It owns one PixiJS node, which draws it; place, size, layout, touch and life cycle are
 * its own. The box of an object starts at x − anchorOffsetX · scaleX and is width · scaleX wide.
 */
export abstract class DisplayObject extends EventDispatcher {
  /** Draws this object. Only the engine touches it. */
  node: Node;
  name = '';
  parent: Container | null = null;
  stage: Stage | null = null;
  /** An object that is not touch-enabled counts as area of its touch-enabled ancestors. */
  touchEnabled = false;
  /** Own flag and that of all ancestors; unknown off the stage. */
  visibleInHierarchy: boolean | undefined;

  /** What the next layout has to do here. */
  dirty = Dirty.Properties | Dirty.Size | Dirty.Arrange;
  measuredWidth = 0;
  measuredHeight = 0;
  minWidth = 0;
  minHeight = 0;
  maxWidth = Number.POSITIVE_INFINITY;
  maxHeight = Number.POSITIVE_INFINITY;
  constraints: Constraints | undefined;
  explicitWidth = Number.NaN;
  explicitHeight = Number.NaN;
  /** The size that a layout has given; NaN while none has. */
  layoutWidth = Number.NaN;
  layoutHeight = Number.NaN;

  #participates = true;
  #anchorX = 0;
  #anchorY = 0;
  #turn = 0;
  /** The node's own pixels against this object's, for pictures that are drawn in another size. */
  protected fitX = 1;
  protected fitY = 1;
  /** Where this object's own origin lies in the node's space. */
  protected originX = 0;
  protected originY = 0;
  #world: Matrix | undefined;
  #worldAt = -1;
  #maskObject: DisplayObject | null = null;

  constructor(node: Node) {
    super();
    this.node = node;
  }

  // ---- place

  get x(): number {
    return this.node.position.x;
  }

  set x(value: number) {
    if (this.node.position.x === value) return;
    this.node.position.x = value;
    this.#moved();
  }

  get y(): number {
    return this.node.position.y;
  }

  set y(value: number) {
    if (this.node.position.y === value) return;
    this.node.position.y = value;
    this.#moved();
  }

  #ownScaleX = 1;
  #ownScaleY = 1;

  get scaleX(): number {
    return this.#ownScaleX;
  }

  set scaleX(value: number) {
    if (this.#ownScaleX === value) return;
    this.#ownScaleX = value;
    this.applyScale();
    this.parent?.childResized(this);
  }

  get scaleY(): number {
    return this.#ownScaleY;
  }

  set scaleY(value: number) {
    if (this.#ownScaleY === value) return;
    this.#ownScaleY = value;
    this.applyScale();
    this.parent?.childResized(this);
  }

  /** Degrees, clockwise. */
  get rotation(): number {
    return this.#turn;
  }

  set rotation(value: number) {
    if (this.#turn === value) return;
    this.#turn = value;
    this.node.rotation = (value * Math.PI) / 180;
    this.#moved();
  }

  get anchorOffsetX(): number {
    return this.#anchorX;
  }

  set anchorOffsetX(value: number) {
    this.#anchorX = value;
    this.applyScale();
  }

  get anchorOffsetY(): number {
    return this.#anchorY;
  }

  set anchorOffsetY(value: number) {
    this.#anchorY = value;
    this.applyScale();
  }

  /** Hands scale and anchor to the node, which may be drawn in another size than this object's. */
  protected applyScale(): void {
    this.node.scale.set(this.#ownScaleX * this.fitX, this.#ownScaleY * this.fitY);
    this.node.pivot.set(
      this.originX + this.#anchorX / (this.fitX || 1),
      this.originY + this.#anchorY / (this.fitY || 1),
    );
    this.#moved();
  }

  /** Another PixiJS object draws this from now on, in the same place. */
  protected replaceNode(next: Node): void {
    const old = this.node;
    next.position.copyFrom(old.position);
    next.rotation = old.rotation;
    next.alpha = old.alpha;
    next.visible = old.visible;
    next.tint = old.tint;
    next.blendMode = old.blendMode;
    next.zIndex = old.zIndex;
    next.filters = old.filters as Filter[];
    this.node = next;
    if (this.#maskObject) {
      old.mask = null;
      next.mask = this.#maskObject.node;
    }
    if (this.masked) this.masked.node.mask = next;
    const at = old.parent ? old.parent.getChildIndex(old) : -1;
    if (at >= 0) {
      const holder = old.parent!;
      holder.removeChild(old);
      holder.addChildAt(next, at);
    }
    old.destroy();
  }

  #moved(): void {
    movement++;
    if (this.hasEventListener(Event.MOVED)) this.dispatchEventWith(Event.MOVED);
  }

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
    if (value && this.dirty) this.#markAncestors();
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
    this.node.filters = value?.length ? [...value] : [];
  }

  get zIndex(): number {
    return this.node.zIndex;
  }

  set zIndex(value: number) {
    this.node.zIndex = value;
  }

  /** Only what lies on the mask's pixels shows. The mask itself is not drawn and takes no touch. */
  get mask(): DisplayObject | null {
    return this.#maskObject;
  }

  set mask(value: DisplayObject | null) {
    if (this.#maskObject) this.#maskObject.masked = null;
    this.#maskObject = value;
    if (value) value.masked = this;
    this.node.mask = value ? value.node : null;
  }

  /** The object that this one masks. */
  masked: DisplayObject | null = null;

  // ---- size and layout

  get width(): number {
    if (!Number.isNaN(this.layoutWidth)) return this.layoutWidth;
    return Number.isNaN(this.explicitWidth) ? this.naturalWidth : this.explicitWidth;
  }

  set width(value: number) {
    if (this.explicitWidth === value) return;
    this.explicitWidth = value;
    this.layoutWidth = Number.NaN;
    this.resized();
  }

  get height(): number {
    if (!Number.isNaN(this.layoutHeight)) return this.layoutHeight;
    return Number.isNaN(this.explicitHeight) ? this.naturalHeight : this.explicitHeight;
  }

  set height(value: number) {
    if (this.explicitHeight === value) return;
    this.explicitHeight = value;
    this.layoutHeight = Number.NaN;
    this.resized();
  }

  /** The size that the content has by itself. */
  protected get naturalWidth(): number {
    return this.measuredWidth;
  }

  protected get naturalHeight(): number {
    return this.measuredHeight;
  }

  /** After a size was set: what fits its picture to its size overrides this. */
  protected resized(): void {
    this.invalidateSize();
    this.invalidateDisplayList();
    this.parent?.childResized(this);
  }

  /** A layout gives an object its size; NaN leaves an axis to the object itself. */
  setLayoutSize(width: number, height: number): void {
    if (Object.is(this.layoutWidth, width) && Object.is(this.layoutHeight, height)) return;
    this.layoutWidth = width;
    this.layoutHeight = height;
    this.invalidateDisplayList();
  }

  get includeInLayout(): boolean {
    return this.#participates;
  }

  set includeInLayout(value: boolean) {
    if (this.#participates === value) return;
    this.#participates = value;
    this.parent?.childResized(this);
  }

  get left(): number {
    return this.constraints?.left ?? Number.NaN;
  }
  set left(value: number) {
    this.#constrain('left', value);
  }
  get right(): number {
    return this.constraints?.right ?? Number.NaN;
  }
  set right(value: number) {
    this.#constrain('right', value);
  }
  get top(): number {
    return this.constraints?.top ?? Number.NaN;
  }
  set top(value: number) {
    this.#constrain('top', value);
  }
  get bottom(): number {
    return this.constraints?.bottom ?? Number.NaN;
  }
  set bottom(value: number) {
    this.#constrain('bottom', value);
  }
  get horizontalCenter(): number {
    return this.constraints?.horizontalCenter ?? Number.NaN;
  }
  set horizontalCenter(value: number) {
    this.#constrain('horizontalCenter', value);
  }
  get verticalCenter(): number {
    return this.constraints?.verticalCenter ?? Number.NaN;
  }
  set verticalCenter(value: number) {
    this.#constrain('verticalCenter', value);
  }
  get percentWidth(): number {
    return this.constraints?.percentWidth ?? Number.NaN;
  }
  set percentWidth(value: number) {
    this.#constrain('percentWidth', value);
  }
  get percentHeight(): number {
    return this.constraints?.percentHeight ?? Number.NaN;
  }
  set percentHeight(value: number) {
    this.#constrain('percentHeight', value);
  }

  #constrain(side: keyof Constraints, value: number): void {
    this.constraints ??= {
      left: Number.NaN,
      right: Number.NaN,
      top: Number.NaN,
      bottom: Number.NaN,
      horizontalCenter: Number.NaN,
      verticalCenter: Number.NaN,
      percentWidth: Number.NaN,
      percentHeight: Number.NaN,
    };
    if (Object.is(this.constraints[side], value)) return;
    this.constraints[side] = value;
    this.parent?.childResized(this);
  }

  /** The next layout calls `commitProperties` here. */
  invalidateProperties(): void {
    this.#invalidate(Dirty.Properties);
  }

  /** The next layout calls `measure` here. */
  invalidateSize(): void {
    this.#invalidate(Dirty.Size);
  }

  /** The next layout calls `updateDisplayList` here. */
  invalidateDisplayList(): void {
    this.#invalidate(Dirty.Arrange);
  }

  #invalidate(what: Dirty): void {
    if ((this.dirty & what) === what) return;
    this.dirty |= what;
    this.#markAncestors();
  }

  /** A new parent means another place on the stage, and layout work that the new ancestors must hear of. */
  placed(): void {
    this.#moved();
    if (this.dirty) this.#markAncestors();
  }

  #markAncestors(): void {
    for (let p = this.parent; p && !(p.dirty & Dirty.Below); p = p.parent) p.dirty |= Dirty.Below;
  }

  /** Takes over what setters have remembered. Runs from the top down. */
  commitProperties(): void {}

  /** Works out `measuredWidth` and `measuredHeight`. Runs from the bottom up. */
  measure(): void {}

  /** Arranges the content for the size that is now final. Runs from the top down. */
  updateDisplayList(_width: number, _height: number): void {}

  /** Lays out this subtree at once: its sizes are final when this returns. */
  validateNow(): void {
    validate(this);
  }

  // ---- coordinates

  /** From this object's own space to the stage's. */
  get worldMatrix(): Matrix {
    if (this.#world && this.#worldAt === movement) return this.#world;
    this.#world ??= new Matrix();
    this.#worldAt = movement;
    const radians = (this.#turn * Math.PI) / 180;
    const cos = this.#turn ? Math.cos(radians) : 1;
    const sin = this.#turn ? Math.sin(radians) : 0;
    const own = this.#world;
    own.a = cos * this.#ownScaleX;
    own.b = sin * this.#ownScaleX;
    own.c = -sin * this.#ownScaleY;
    own.d = cos * this.#ownScaleY;
    own.tx = this.x - (own.a * this.#anchorX + own.c * this.#anchorY);
    own.ty = this.y - (own.b * this.#anchorX + own.d * this.#anchorY);
    if (this.parent) own.setToProduct(this.parent.contentMatrix, own);
    return own;
  }

  localToGlobal(x = 0, y = 0, out?: Point): Point {
    return this.worldMatrix.apply(x, y, out);
  }

  globalToLocal(x = 0, y = 0, out?: Point): Point {
    return this.worldMatrix.applyInverse(x, y, out);
  }

  /** The box of the content in own coordinates. */
  contentBounds(out = new Rectangle()): Rectangle {
    out.x = 0;
    out.y = 0;
    out.width = this.width;
    out.height = this.height;
    return out;
  }

  /** The box of the content in the space of another object, of the parent without one. */
  getBounds(space: DisplayObject | null = this.parent, out = new Rectangle()): Rectangle {
    const box = this.contentBounds(shared);
    const { x, y, right, bottom } = box;
    let minX = Number.POSITIVE_INFINITY;
    let minY = Number.POSITIVE_INFINITY;
    let maxX = Number.NEGATIVE_INFINITY;
    let maxY = Number.NEGATIVE_INFINITY;
    const p = new Point();
    for (const [cx, cy] of [
      [x, y],
      [right, y],
      [x, bottom],
      [right, bottom],
    ]) {
      this.localToGlobal(cx, cy, p);
      if (space) space.globalToLocal(p.x, p.y, p);
      minX = Math.min(minX, p.x);
      minY = Math.min(minY, p.y);
      maxX = Math.max(maxX, p.x);
      maxY = Math.max(maxY, p.y);
    }
    out.x = minX;
    out.y = minY;
    out.width = maxX - minX;
    out.height = maxY - minY;
    return out;
  }

  // ---- touch

  /**
   * What a touch at this stage point meets here: this object, one inside it, or nothing. It can be replaced on a class
   * and on one object, and may answer an object of another branch. Objects of alpha 0 take touches too.
   */
  hitTest(stageX: number, stageY: number): DisplayObject | null {
    if (!this.visible || this.masked || !this.#ownScaleX || !this.#ownScaleY) return null;
    const p = this.globalToLocal(stageX, stageY);
    return this.contentBounds(shared).contains(p.x, p.y) ? this : null;
  }

  /** Whether the point lies on this object, when it serves as a mask. */
  maskContains(stageX: number, stageY: number): boolean {
    const p = this.globalToLocal(stageX, stageY);
    return this.contentBounds(shared).contains(p.x, p.y);
  }

  /** A bubbling event goes down from the stage through capturing listeners, and up again through the others. */
  override dispatchEvent(event: Event): boolean {
    event.target = this;
    if (!event.bubbles) {
      this.notify(event);
      return !event.prevented;
    }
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

  // ---- life cycle

  /** The parent is another one now, or none. */
  onParentChanged(_before: Container | null): void {}

  /** When this object has come onto the stage; its parent has been told before it. */
  onEnter(): void {}

  /** When this object has left the stage. */
  onExit(): void {}

  onVisibleInHierarchyChanged(): void {}

  /** Brings this object and all inside it onto the stage. */
  attach(stage: Stage): void {
    this.enter(stage);
    if (this.stage === stage && this.hasEventListener(Event.ADDED_TO_STAGE))
      this.dispatchEventWith(Event.ADDED_TO_STAGE);
  }

  /** The engine's own part of entering the stage. What the game adds belongs into `onEnter`. */
  protected enter(stage: Stage): void {
    this.stage = stage;
    this.visibleInHierarchy = this.visible && this.parent?.visibleInHierarchy !== false;
    this.attached();
    this.onEnter();
  }

  /** The engine's own part of leaving the stage. */
  detach(): void {
    this.detached();
    this.stage = null;
    this.visibleInHierarchy = undefined;
    this.onExit();
    this.dispatchEventWith(Event.REMOVED_FROM_STAGE);
  }

  /** For classes of the engine: takes up what is needed only while this object can be seen. */
  protected attached(): void {}

  protected detached(): void {}

  updateVisibleInHierarchy(above: boolean): void {
    const now = this.visible && above;
    if (this.visibleInHierarchy === now) return;
    this.visibleInHierarchy = now;
    this.onVisibleInHierarchyChanged();
  }

  /** Takes this object off its parent; nothing happens without one. */
  removeFromParent(): void {
    this.parent?.removeChild(this);
  }

  /** Frees what the graphics card holds. The object cannot be shown again. */
  destroy(): void {
    this.removeFromParent();
    this.mask = null;
    this.node.destroy();
  }
}
