import { Graphics, Container as Node } from 'pixi.js';
import { Event } from '../events';
import { DisplayObject } from './DisplayObject';
import { Matrix, Rectangle } from './geometry';
import type { Stage } from './Stage';

/** A display object with others inside. A later child lies above an earlier one. */
export class Container extends DisplayObject {
  readonly children: DisplayObject[] = [];
  /** False: a touch on a child counts as one on this container. */
  touchChildren = true;
  /** True where the own size or the places of the children depend on the children's sizes. */
  sizesFollowChildren = false;

  /** Carries the children's nodes: the own node, or one inside it that is scrolled. */
  #holder: Node;
  #view: Rectangle | null = null;
  #windowMask: Graphics | undefined;
  #viewMatrix: Matrix | undefined;

  constructor(node: Node = new Node()) {
    super(node);
    this.#holder = node;
  }

  /**
   * Shows a window of the content: what lies at its x and y comes to the own origin, and what lies outside is neither
   * seen nor touched. Moving the window costs next to nothing, however much there is inside.
   */
  get scrollRect(): Rectangle | null {
    return this.#view;
  }

  set scrollRect(value: Rectangle | null) {
    this.#view = value;
    this.placed();
    if (!value) {
      this.#holder.position?.set(0, 0);
      this.node.mask = this.mask?.node ?? null;
      return;
    }
    if (this.#holder === this.node) this.#splitHolder();
    this.#holder.position.set(-value.x, -value.y);
    const mask = this.#windowMask!;
    if (mask.width !== value.width || mask.height !== value.height)
      mask.clear().rect(0, 0, value.width, value.height).fill(0xffffff);
    this.node.mask = mask;
  }

  #splitHolder(): void {
    this.#holder = new Node({ isRenderGroup: true });
    for (const child of this.children) this.#holder.addChild(child.node);
    this.#windowMask = new Graphics();
    this.node.addChild(this.#holder, this.#windowMask);
  }

  get numChildren(): number {
    return this.children.length;
  }

  addChild<T extends DisplayObject>(child: T): T {
    return this.addChildAt(child, this.children.length);
  }

  /** An index past the end puts the child on top. A child of another parent moves here. */
  addChildAt<T extends DisplayObject>(child: T, index: number): T {
    if (child.parent === this) {
      this.setChildIndex(child, index);
      return child;
    }
    for (let p: DisplayObject | null = this; p; p = p.parent)
      if (p === child) throw new Error('An object cannot lie inside itself');
    child.parent?.removeChild(child);
    const at = Math.max(0, Math.min(index, this.children.length));
    this.children.splice(at, 0, child);
    this.#holder.addChildAt(child.node, at);
    child.parent = this;
    child.layoutWidth = child.layoutHeight = Number.NaN;
    child.placed();
    child.onParentChanged(null);
    this.childAdded(child);
    child.dispatchEvent(new Event(Event.ADDED, true));
    if (this.stage && child.parent === this && !child.stage) child.attach(this.stage);
    this.childResized(child);
    return child;
  }

  removeChild<T extends DisplayObject>(child: T): T {
    const at = this.children.indexOf(child);
    if (at < 0) return child;
    child.dispatchEvent(new Event(Event.REMOVED, true));
    const now = this.children.indexOf(child);
    if (now < 0) return child;
    this.children.splice(now, 1);
    this.#holder.removeChild(child.node);
    child.parent = null;
    child.onParentChanged(this);
    this.childRemoved(child);
    if (child.stage) child.detach();
    this.childResized(child);
    return child;
  }

  removeChildAt(index: number): DisplayObject | undefined {
    const child = this.children[index];
    return child && this.removeChild(child);
  }

  removeChildren(): void {
    while (this.children.length) this.removeChild(this.children[this.children.length - 1]);
  }

  getChildAt(index: number): DisplayObject | undefined {
    return this.children[index];
  }

  getChildByName(name: string): DisplayObject | null {
    return this.children.find((c) => c.name === name) ?? null;
  }

  getChildIndex(child: DisplayObject): number {
    return this.children.indexOf(child);
  }

  setChildIndex(child: DisplayObject, index: number): void {
    const from = this.children.indexOf(child);
    const to = Math.max(0, Math.min(index, this.children.length - 1));
    if (from < 0 || from === to) return;
    this.children.splice(from, 1);
    this.children.splice(to, 0, child);
    this.#holder.setChildIndex(child.node, to);
    this.childResized(child);
  }

  swapChildren(a: DisplayObject, b: DisplayObject): void {
    const from = this.children.indexOf(a);
    const to = this.children.indexOf(b);
    if (from < 0 || to < 0 || from === to) return;
    const [low, high] = from < to ? [a, b] : [b, a];
    const lowAt = Math.min(from, to);
    const highAt = Math.max(from, to);
    this.setChildIndex(high, lowAt);
    this.setChildIndex(low, highAt);
  }

  /** Orders the children by `zIndex`, or as `compare` says. Equal ones keep their order. */
  sortChildren(compare: (a: DisplayObject, b: DisplayObject) => number = (a, b) => a.zIndex - b.zIndex): void {
    this.children.sort(compare);
    const nodes = this.#holder.children;
    let same = nodes.length === this.children.length;
    for (let i = 0; same && i < nodes.length; i++) same = nodes[i] === this.children[i].node;
    if (same) return;
    for (let i = 0; i < this.children.length; i++)
      if (nodes[i] !== this.children[i].node) this.#holder.setChildIndex(this.children[i].node, i);
  }

  contains(object: DisplayObject | null): boolean {
    for (let o = object; o; o = o.parent) if (o === this) return true;
    return false;
  }

  /** Hooks for containers that arrange their children. */
  protected childAdded(_child: DisplayObject): void {}
  protected childRemoved(_child: DisplayObject): void {}

  /** A child has another size, place in the order or wish for its place. */
  childResized(_child: DisplayObject): void {}

  /** From the children's space to the stage's: the own one, unless the content is scrolled. */
  get contentMatrix(): Matrix {
    const own = this.worldMatrix;
    if (!this.#view) return own;
    this.#viewMatrix ??= new Matrix();
    return this.#viewMatrix.setToProduct(own, new Matrix(1, 0, 0, 1, -this.#view.x, -this.#view.y));
  }

  protected override get naturalWidth(): number {
    return this.contentBounds(new Rectangle()).width;
  }

  protected override get naturalHeight(): number {
    return this.contentBounds(new Rectangle()).height;
  }

  override contentBounds(out = new Rectangle()): Rectangle {
    if (this.#view) {
      out.x = out.y = 0;
      out.width = this.#view.width;
      out.height = this.#view.height;
      return out;
    }
    let minX = Number.POSITIVE_INFINITY;
    let minY = Number.POSITIVE_INFINITY;
    let maxX = Number.NEGATIVE_INFINITY;
    let maxY = Number.NEGATIVE_INFINITY;
    const box = new Rectangle();
    for (const child of this.children) {
      if (!child.visible || child.masked) continue;
      child.getBounds(this, box);
      if (!box.width && !box.height) continue;
      minX = Math.min(minX, box.x);
      minY = Math.min(minY, box.y);
      maxX = Math.max(maxX, box.right);
      maxY = Math.max(maxY, box.bottom);
    }
    const empty = minX > maxX;
    out.x = empty ? 0 : minX;
    out.y = empty ? 0 : minY;
    out.width = empty ? 0 : maxX - minX;
    out.height = empty ? 0 : maxY - minY;
    return out;
  }

  /**
   * The topmost touch-enabled object under the point. What is not touch-enabled lets the touch through to what lies
   * below it, and counts as area of this container when nothing there takes it.
   */
  override hitTest(stageX: number, stageY: number): DisplayObject | null {
    if (!this.visible || this.masked || !this.scaleX || !this.scaleY) return null;
    if (this.mask && !this.mask.maskContains(stageX, stageY)) return null;
    if (this.#view) {
      const p = this.globalToLocal(stageX, stageY);
      if (p.x < 0 || p.y < 0 || p.x >= this.#view.width || p.y >= this.#view.height) return null;
    }
    let met = false;
    for (let i = this.children.length - 1; i >= 0; i--) {
      const hit = this.children[i].hitTest(stageX, stageY);
      if (!hit) continue;
      if (hit.touchEnabled) return this.touchChildren ? hit : this;
      met = true;
    }
    return met || this.takesTouchAt(stageX, stageY) ? this : null;
  }

  /** Whether a touch counts here although it meets no child. */
  protected takesTouchAt(_stageX: number, _stageY: number): boolean {
    return false;
  }

  protected override enter(stage: Stage): void {
    super.enter(stage);
    for (const child of [...this.children])
      if (this.stage === stage && child.parent === this && !child.stage) child.attach(stage);
  }

  override detach(): void {
    super.detach();
    for (const child of [...this.children]) if (!this.stage && child.parent === this && child.stage) child.detach();
  }

  override updateVisibleInHierarchy(above: boolean): void {
    super.updateVisibleInHierarchy(above);
    for (const child of this.children) child.updateVisibleInHierarchy(this.visibleInHierarchy !== false);
  }

  override destroy(): void {
    for (const child of [...this.children]) child.destroy();
    super.destroy();
  }
}
