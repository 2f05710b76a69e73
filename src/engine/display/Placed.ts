import type { Container as Node } from 'pixi.js';
import { Event, EventDispatcher } from '../events';
import type { Container } from './Container';
import { boxAround, Matrix, type Point, Rectangle } from './geometry';

/** Rises whenever anything moves, so that a transform is worked out once between two movements. */
let movement = 0;

const between = new Matrix();

/**
 * What has a place among others. The box of an object starts at x − anchorOffsetX · scaleX and is width · scaleX wide.
 * The own space of an object is the one that its children lie in, also while they are scrolled.
 */
export abstract class Placed extends EventDispatcher {
  /** Draws this object. Only the engine touches it. */
  node: Node;
  parent: Container | null = null;
  /** Wants to know when this object moves. */
  overseer: { childMoved(child: Placed): void } | undefined;

  /** The node's own pixels against this object's, for pictures that are drawn in another size. */
  protected fitX = 1;
  protected fitY = 1;
  /** Where this object's own origin lies in the node's space. */
  protected originX = 0;
  protected originY = 0;
  /** The point of the content that is shown at the own corner. */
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

  /** Degrees, clockwise. */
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

  /** Hands scale and anchor to the node, which may be drawn in another size than this object's. */
  protected applyScale(): void {
    const { node, fitX, fitY } = this;
    node.scale.set(this.#scaleX * fitX, this.#scaleY * fitY);
    const pivotX = this.originX + this.#anchorX / (fitX || 1);
    const pivotY = this.originY + this.#anchorY / (fitY || 1);
    if (pivotX || pivotY || node.pivot.x || node.pivot.y) node.pivot.set(pivotX, pivotY);
    this.moved();
  }

  /** This object, and with it all inside, lies elsewhere now. */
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

  /** From this object's own space to the stage's. */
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

  /** Where an own point lies in the space of the parent. */
  localToParent(x = 0, y = 0, out?: Point): Point {
    return this.#placeIn(between).apply(x, y, out);
  }

  /** The box of the content in own coordinates. */
  abstract contentBounds(out?: Rectangle): Rectangle;

  /** The box of the content in the space of another object, of the parent without one. */
  getBounds(space: Placed | null = this.parent, out = new Rectangle()): Rectangle {
    this.contentBounds(out);
    if (space === this.parent) return boxAround(this.#placeIn(between), out, out);
    if (!space) return boxAround(this.worldMatrix, out, out);
    return boxAround(between.setToInverse(space.worldMatrix).setToProduct(between, this.worldMatrix), out, out);
  }
}
