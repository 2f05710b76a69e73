import { Container as Node } from 'pixi.js';
import { Event } from '../events';
import { Clip } from './Clip';
import { Culling } from './Culling';
import { drawWithOthers, resting } from './changes';
import { DisplayObject } from './DisplayObject';
import { wakeDrawing } from './drawQueue';
import { Rectangle } from './geometry';
import { MeshBundle } from './MeshBundle';
import type { Placed } from './Placed';
import type { Stage } from './Stage';

/** A display object with children. Later children are drawn above earlier ones. */
export class Container extends DisplayObject {
  readonly children: DisplayObject[] = [];
  /** If false, touches on children count as touches on this container. */
  touchChildren = true;
  /** True if the size of this container or the positions of its children depend on the sizes of the children. */
  sizesFollowChildren = false;

  /** The node that contains the children's nodes: the node of this container, or a node inside it that is scrolled. */
  #holder: Node;
  #view: Rectangle | null = null;
  #apart = false;
  #covered = false;
  #bundle: MeshBundle | undefined;
  #clip: Clip | undefined;
  #culling: Culling | undefined;

  constructor(node: Node = new Node()) {
    super(node);
    this.#holder = node;
  }

  // ---- scrolling

  /**
   * Shows only a rectangle of the content: its top left corner moves to the top left corner of this container, and everything outside it is
   * neither drawn nor touchable. Moving the rectangle is cheap, however large the content is.
   */
  get scrollRect(): Rectangle | null {
    return this.#view;
  }

  set scrollRect(value: Rectangle | null) {
    if (!value && !this.#view) return;
    this.#view = value;
    this.scrolledX = value?.x ?? 0;
    this.scrolledY = value?.y ?? 0;
    this.#splitHolder();
    const { position } = this.#holder;
    if (position.x !== -this.scrolledX || position.y !== -this.scrolledY) {
      position.set(-this.scrolledX, -this.scrolledY);
      // With its own render group, the content can be moved without being drawn again.
      if (this.present) this.#holder.isRenderGroup = true;
    }
    if (value) {
      this.#clip ??= new Clip(this.node);
      this.#clip.area.width = value.width;
      this.#clip.area.height = value.height;
    } else {
      this.#clip?.destroy();
      this.#clip = undefined;
    }
    this.moved();
  }

  /**
   * If true, this container is a render group of PixiJS: changes inside it cause no work outside, and vice versa. Use it only for the few
   * large layers of a scene, because each one costs a little in every frame.
   */
  get drawnApart(): boolean {
    return this.#apart;
  }

  set drawnApart(value: boolean) {
    this.#apart = value;
    if (value) this.#splitHolder();
    // A covered container stays a render group until it is uncovered.
    if (!this.present || this.#covered || this.#holder === this.node) return;
    if (value) this.#holder.isRenderGroup = true;
    else drawWithOthers(this.#holder);
  }

  /**
   * Draws all meshes inside as one object from now on, and nothing else that is inside. Use it for animated figures with many parts, if no
   * part has a mask or a filter.
   */
  drawAsOne(): void {
    if (this.#bundle) return;
    this.#splitHolder();
    this.node.removeChild(this.#holder);
    this.#bundle = new MeshBundle(this.#holder, this);
    this.node.addChildAt(this.#bundle, 0);
    if (this.present) this.#bundle.start();
  }

  /**
   * True while something covers this container completely. Its content is then neither drawn, posed nor touchable. Unlike in an invisible
   * container, animations still run, so that code waiting for their end is called.
   */
  get covered(): boolean {
    return this.#covered;
  }

  set covered(value: boolean) {
    if (this.#covered === value) return;
    this.#covered = this.culled = value;
    if (this.#bundle) return;
    this.#splitHolder();
    if (value) {
      this.node.removeChild(this.#holder);
      if (this.present) this.#rest();
      return;
    }
    resting.delete(this.#holder);
    if (!this.#apart && !this.#view) drawWithOthers(this.#holder);
    this.node.addChildAt(this.#holder, 0);
    wakeDrawing();
  }

  /** As a render group, the covered container collects the changes inside it in one place. */
  #rest(): void {
    this.#holder.isRenderGroup = true;
    resting.add(this.#holder);
  }

  /** Puts the content into a separate node, so that it can be moved as a whole. */
  #splitHolder(): void {
    if (this.#holder !== this.node) return;
    this.#holder = new Node();
    for (const child of this.children) this.#holder.addChild(child.node);
    this.node.addChildAt(this.#holder, 0);
  }

  /**
   * Skips children outside the visible area when drawing. For large maps. The visible children are only determined again after the view has
   * moved.
   */
  get culling(): boolean {
    return !!this.#culling;
  }

  set culling(value: boolean) {
    if (this.culling === value) return;
    this.#culling?.end();
    this.#culling = value ? new Culling(this) : undefined;
  }

  // ---- children

  get numChildren(): number {
    return this.children.length;
  }

  addChild<T extends DisplayObject>(child: T): T {
    return this.addChildAt(child, this.children.length);
  }

  /** An index past the end adds the child on top. If the child has another parent, it is removed there. */
  addChildAt<T extends DisplayObject>(child: T, index: number): T {
    if (child.parent === this) {
      this.setChildIndex(child, index);
      return child;
    }
    if (child instanceof Container && child.contains(this)) throw new Error('An object cannot lie inside itself');
    child.parent?.removeChild(child);
    const at = Math.max(0, Math.min(index, this.children.length));
    this.children.splice(at, 0, child);
    this.#holder.addChildAt(child.node, at);
    child.parent = this;
    child.overseer = this.#culling;
    child.layoutWidth = child.layoutHeight = Number.NaN;
    child.placed();
    child.onParentChanged(null);
    this.childAdded(child);
    child.bubble(Event.ADDED);
    if (this.present && child.parent === this && !child.present) child.attach(this.stage!, this.told);
    this.childResized(child);
    return child;
  }

  removeChild<T extends DisplayObject>(child: T): T {
    if (child.parent !== this) return child;
    child.bubble(Event.REMOVED);
    const at = this.children.indexOf(child);
    if (at < 0) return child;
    this.children.splice(at, 1);
    this.#holder.removeChild(child.node);
    child.parent = null;
    child.overseer = undefined;
    child.culled = false;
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

  /** Sorts the children by `zIndex` or with `compare`. Equal children keep their order. */
  sortChildren(compare: (a: DisplayObject, b: DisplayObject) => number = (a, b) => a.zIndex - b.zIndex): void {
    const { children } = this;
    let sorted = true;
    for (let i = 1; sorted && i < children.length; i++) sorted = compare(children[i - 1], children[i]) <= 0;
    if (sorted) return;
    children.sort(compare);
    // Swaps the nodes directly: PixiJS then handles one change instead of one for each moved child.
    const nodes = this.#holder.children;
    const last = children.length - 1;
    for (let i = 1; i < last; i++) nodes[i] = children[i].node;
    nodes[0] = children[last].node;
    nodes[last] = children[0].node;
    this.#holder.swapChildren(nodes[0], nodes[last]);
  }

  contains(object: DisplayObject | null): boolean {
    for (let o = object; o; o = o.parent) if (o === this) return true;
    return false;
  }

  /** Called for containers that arrange their children. */
  protected childAdded(_child: DisplayObject): void {}
  protected childRemoved(_child: DisplayObject): void {}

  /** Called when a child has changed its size, its position in the order or its layout constraints. */
  childResized(_child: Placed): void {}

  protected override get naturalWidth(): number {
    return this.contentBounds(new Rectangle()).width;
  }

  protected override get naturalHeight(): number {
    return this.contentBounds(new Rectangle()).height;
  }

  override contentBounds(out = new Rectangle()): Rectangle {
    if (this.#view) return out.setTo(this.#view.x, this.#view.y, this.#view.width, this.#view.height);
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
    return minX > maxX ? out.setTo(0, 0, 0, 0) : out.setTo(minX, minY, maxX - minX, maxY - minY);
  }

  // ---- touch

  /**
   * Returns the topmost touch-enabled object at the point. Children that are not touch-enabled let the touch through to the objects below
   * them; if no object takes it, it counts as a touch on this container.
   */
  override hitTest(stageX: number, stageY: number): DisplayObject | null {
    if (!this.takesTouches) return null;
    if (this.mask && !this.mask.maskContains(stageX, stageY)) return null;
    if (this.#view) {
      const { x, y } = this.globalToLocal(stageX, stageY);
      if (!this.#view.contains(x, y)) return null;
    }
    let met = false;
    for (let i = this.children.length - 1; i >= 0; i--) {
      const child = this.children[i];
      const hit = child.culled ? null : child.hitTest(stageX, stageY);
      if (!hit) continue;
      if (hit.touchEnabled) return this.touchChildren ? hit : this;
      met = true;
    }
    return met || this.takesTouchAt(stageX, stageY) ? this : null;
  }

  /** Whether a touch that hits no child counts as a touch on this container. */
  protected takesTouchAt(_stageX: number, _stageY: number): boolean {
    return false;
  }

  // ---- life cycle

  override enterStage(stage: Stage): void {
    super.enterStage(stage);
    if (this.#apart) this.#holder.isRenderGroup = true;
    if (this.#bundle) this.#bundle.start();
    else if (this.#covered) this.#rest();
    for (const child of [...this.children])
      if (this.present && child.parent === this && !child.present) child.enterStage(stage);
    this.#culling?.start();
  }

  override announce(): void {
    super.announce();
    for (const child of [...this.children]) if (this.told && child.parent === this) child.announce();
  }

  override leaveStage(): void {
    super.leaveStage();
    this.#culling?.stop();
    if (this.#bundle) this.#bundle.stop();
    else if (this.#holder !== this.node) drawWithOthers(this.#holder);
    resting.delete(this.#holder);
    for (const child of [...this.children]) if (!this.present && child.parent === this) child.leaveStage();
  }

  override forgetStage(): void {
    super.forgetStage();
    for (const child of this.children) child.forgetStage();
  }

  override updateVisibleInHierarchy(above: boolean): void {
    const before = this.visibleInHierarchy;
    super.updateVisibleInHierarchy(above);
    if (before === this.visibleInHierarchy) return;
    for (const child of this.children) if (child.present) child.updateVisibleInHierarchy(this.visibleInHierarchy!);
  }

  override destroy(): void {
    for (const child of [...this.children]) child.destroy();
    super.destroy();
  }
}
