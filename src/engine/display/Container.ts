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
  #apart = false;
  #covered = false;
  #bundle: MeshBundle | undefined;
  #clip: Clip | undefined;
  #culling: Culling | undefined;

  constructor(node: Node = new Node()) {
    super(node);
    this.#holder = node;
  }

  // ---- a window of the content

  /**
   * Shows a window of the content: what lies at its x and y comes to the own corner, and what lies outside is neither
   * seen nor touched. Moving the window costs next to nothing, however much there is inside.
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
      // What moves as a whole is drawn by itself, and then costs nothing more to move.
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
   * What changes inside makes no work outside, and the other way round. For the few large layers of a scene: each costs a
   * little in every frame.
   */
  get drawnApart(): boolean {
    return this.#apart;
  }

  set drawnApart(value: boolean) {
    this.#apart = value;
    if (value) this.#splitHolder();
    if (this.present && this.#holder !== this.node) this.#holder.isRenderGroup = value;
  }

  /**
   * From now on all meshes inside are drawn as one object, and nothing else there. For figures of many parts, none of which has a
   * mask or a filter.
   */
  drawAsOne(): void {
    if (this.#bundle) return;
    this.#splitHolder();
    this.node.removeChild(this.#holder);
    this.#bundle = new MeshBundle(this.#holder);
    this.node.addChildAt(this.#bundle, 0);
    if (this.present) this.#bundle.start();
  }

  /**
   * Something lies over all of this: nothing inside is drawn, posed or touched. Time goes on there, other than in what is not
   * `visible`, so that whoever waits for the end of an animation hears of it.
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

  /** What changes inside is noted in one place. */
  #rest(): void {
    this.#holder.isRenderGroup = true;
    resting.add(this.#holder);
  }

  /** The content gets a node of its own, which moves as one. */
  #splitHolder(): void {
    if (this.#holder !== this.node) return;
    this.#holder = new Node();
    for (const child of this.children) this.#holder.addChild(child.node);
    this.node.addChildAt(this.#holder, 0);
  }

  /**
   * Leaves out of the drawing what lies out of view. For large maps: it is worked out when the view has moved on, and costs
   * nothing while it stands.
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

  /** An index past the end puts the child on top. A child of another parent moves here. */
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

  /** Orders the children by `zIndex`, or as `compare` says. Equal ones keep their order. */
  sortChildren(compare: (a: DisplayObject, b: DisplayObject) => number = (a, b) => a.zIndex - b.zIndex): void {
    const { children } = this;
    let sorted = true;
    for (let i = 1; sorted && i < children.length; i++) sorted = compare(children[i - 1], children[i]) <= 0;
    if (sorted) return;
    children.sort(compare);
    // PixiJS hears of one exchange in place of one for each child that moves.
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

  /** Hooks for containers that arrange their children. */
  protected childAdded(_child: DisplayObject): void {}
  protected childRemoved(_child: DisplayObject): void {}

  /** A child has another size, place in the order or wish for its place. */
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
   * The topmost touch-enabled object under the point. What is not touch-enabled lets the touch through to what lies
   * below it, and counts as area of this container when nothing there takes it.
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

  /** Whether a touch counts here although it meets no child. */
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
