import type { Container as Node } from 'pixi.js';
import { Event, EventDispatcher } from '../events';
import type { Container } from './Container';
import { boxAround, Matrix, type Point, Rectangle } from './geometry';

/** Increases whenever an object moves. Cached transforms are valid as long as it does not change. */
let movement = 0;

const between = new Matrix();

/**
 * Base class for everything with a position. The bounding box starts at x − anchorOffsetX · scaleX and is width · scaleX wide. "Own
 * coordinates" are those in which the children are placed, even while the content is scrolled.
 */
export abstract class Placed extends EventDispatcher {
  /** The PixiJS node that draws this object. Only the engine may use it. */
  node: Node;
  parent: Container | null = null;
  /** Is informed when this object moves. */
  overseer: { childMoved(child: Placed): void } | undefined;

  /** Scale from the node to this object, for pictures that are drawn in another size. */
  protected fitX = 1;
  protected fitY = 1;
  /** The origin of this object in the coordinates of its node. */
  protected originX = 0;
  protected originY = 0;
  /** The scroll position: the point of the content that is shown at the top left corner. */
  protected scrolledX = 0;
  protected scrolledY = 0;

  #scaleX = 1;
  #scaleY = 1;
  #anchorX = 0;
  #anchorY = 0;
  #turn = 0;
  #world: Matrix | undefined;
  #worldAt = -1;

  constructor(node: Node) {
    super();
    this.node = node;
  }

  get x(): number {
    return this.node.position.x;
  }

  set x(value: number) {
    const { position } = this.node;
    if (position.x === value) return;
    position.x = value;
    this.moved();
  }

  get y(): number {
    return this.node.position.y;
  }

  set y(value: number) {
    const { position } = this.node;
    if (position.y === value) return;
    position.y = value;
    this.moved();
  }

  get scaleX(): number {
    return this.#scaleX;
  }

  set scaleX(value: number) {
    if (this.#scaleX === value) return;
    this.#scaleX = value;
    this.applyScale();
    this.parent?.childResized(this);
  }

  get scaleY(): number {
    return this.#scaleY;
  }

  set scaleY(value: number) {
    if (this.#scaleY === value) return;
    this.#scaleY = value;
    this.applyScale();
    this.parent?.childResized(this);
  }

  /** Rotation in degrees, clockwise. */
  get rotation(): number {
    return this.#turn;
  }

  set rotation(value: number) {
    if (this.#turn === value) return;
    this.#turn = value;
    this.node.rotation = (value * Math.PI) / 180;
    this.moved();
  }

  get anchorOffsetX(): number {
    return this.#anchorX;
  }

  set anchorOffsetX(value: number) {
    if (this.#anchorX === value) return;
    this.#anchorX = value;
    this.applyScale();
  }

  get anchorOffsetY(): number {
    return this.#anchorY;
  }

  set anchorOffsetY(value: number) {
    if (this.#anchorY === value) return;
    this.#anchorY = value;
    this.applyScale();
  }

  /** Applies scale and anchor to the node, whose size can differ from the size of this object. */
  protected applyScale(): void {
    const { node, fitX, fitY } = this;
    node.scale.set(this.#scaleX * fitX, this.#scaleY * fitY);
    const pivotX = this.originX + this.#anchorX / (fitX || 1);
    const pivotY = this.originY + this.#anchorY / (fitY || 1);
    if (pivotX || pivotY || node.pivot.x || node.pivot.y) node.pivot.set(pivotX, pivotY);
    this.moved();
  }

  /** Must be called when this object, and so everything inside it, has moved. */
  protected moved(): void {
    movement++;
    this.overseer?.childMoved(this);
    if (this.hasEventListener(Event.MOVED)) this.dispatchEventWith(Event.MOVED);
  }

  #placeIn(out: Matrix): Matrix {
    const { x, y } = this.node.position;
    const left = this.#anchorX + this.scrolledX;
    const top = this.#anchorY + this.scrolledY;
    if (this.#turn) {
      const radians = (this.#turn * Math.PI) / 180;
      const cos = Math.cos(radians);
      const sin = Math.sin(radians);
      out.setTo(cos * this.#scaleX, sin * this.#scaleX, -sin * this.#scaleY, cos * this.#scaleY, x, y);
    } else out.setTo(this.#scaleX, 0, 0, this.#scaleY, x, y);
    out.tx -= out.a * left + out.c * top;
    out.ty -= out.b * left + out.d * top;
    return out;
  }

  /** The transform from this object's coordinates to stage coordinates. */
  get worldMatrix(): Matrix {
    if (this.#world && this.#worldAt === movement) return this.#world;
    this.#world ??= new Matrix();
    this.#worldAt = movement;
    this.#placeIn(this.#world);
    return this.parent ? this.#world.setToProduct(this.parent.worldMatrix, this.#world) : this.#world;
  }

  localToGlobal(x = 0, y = 0, out?: Point): Point {
    return this.worldMatrix.apply(x, y, out);
  }

  globalToLocal(x = 0, y = 0, out?: Point): Point {
    return this.worldMatrix.applyInverse(x, y, out);
  }

  /** Converts a point from this object's coordinates to the parent's. */
  localToParent(x = 0, y = 0, out?: Point): Point {
    return this.#placeIn(between).apply(x, y, out);
  }

  /** The bounding box of the content in own coordinates. */
  abstract contentBounds(out?: Rectangle): Rectangle;

  /** The bounding box of the content in the coordinates of `space`, by default of the parent. */
  getBounds(space: Placed | null = this.parent, out = new Rectangle()): Rectangle {
    this.contentBounds(out);
    if (space === this.parent) return boxAround(this.#placeIn(between), out, out);
    if (!space) return boxAround(this.worldMatrix, out, out);
    return boxAround(between.setToInverse(space.worldMatrix).setToProduct(between, this.worldMatrix), out, out);
  }
}
