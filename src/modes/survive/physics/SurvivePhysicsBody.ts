import type { XY } from '../../../core/random/MathUtils';
import type { SurvivePhysicsContact } from './SurvivePhysicsContact';

export enum SurviveShapeType {
  Box,
  Circle,
  LastShapeType,
}

/** A ray from `p1` to `p2`, followed up to `maxFraction` of that length. */
export interface RayInput {
  p1: XY;
  p2: XY;
  maxFraction: number;
}
export interface RayOutput {
  normal: XY;
  fraction: number;
}

const EPSILON = 1e-9;
const AXES = ['x', 'y'] as const;

/** A body of the collision world. Lengths are in world units, times in seconds. */
export abstract class SurvivePhysicsBody<Owner = unknown> {
  private static bodyId = 0;
  readonly m_id = ++SurvivePhysicsBody.bodyId;
  abstract readonly m_shapeType: SurviveShapeType;

  m_x = 0;
  m_y = 0;
  m_radius = 0;
  m_width = 0;
  m_height = 0;
  readonly lowerBound: XY = { x: 0, y: 0 };
  readonly upperBound: XY = { x: 0, y: 0 };
  readonly m_linearVelocity: XY = { x: 0, y: 0 };
  m_linearDamping = 0;
  m_gravityScale = 0;
  m_restitution = 0;
  /** A body with a greater ratio takes a greater share when two circles push each other, and none when two boxes do. */
  m_hitRatio = 1;
  /** The body neither moves nor is pushed. */
  m_static = false;

  m_catagory = 0;
  m_mask = 0;
  m_senserCatagory = 0;
  m_senserMask = 0;

  /** Whether the body has moved, or collides with others than before, since new contacts were last searched. */
  m_moved = true;
  /** Contacts by the id of the other body. */
  readonly contacts = new Map<number, SurvivePhysicsContact>();

  constructor(readonly m_userData: Owner) {}

  // ---- collision filter

  SetCatagory(bits: number): void {
    this.m_catagory = bits;
    this.m_moved = true;
    for (const contact of this.contacts.values()) contact.m_filterFlag = true;
  }
  SetMask(bits: number): void {
    this.m_mask = bits;
    this.m_moved = true;
    for (const contact of this.contacts.values()) contact.m_filterFlag = true;
  }
  SetSenserCatagory(bits: number): void {
    this.m_senserCatagory = bits;
    for (const contact of this.contacts.values()) contact.m_senserFlag = true;
  }
  SetSenserMask(bits: number): void {
    this.m_senserMask = bits;
    for (const contact of this.contacts.values()) contact.m_senserFlag = true;
  }
  /** Two bodies collide if each accepts the category of the other. */
  ShouldContact(mask: number, catagory: number): boolean {
    return (this.m_mask & catagory) !== 0 && (mask & this.m_catagory) !== 0;
  }
  /** Whether a contact only reports, without pushing. One of the two bodies is enough to cause this. */
  ShouldSenserContact(mask: number, catagory: number): boolean {
    return (this.m_senserMask & catagory) !== 0 || (mask & this.m_senserCatagory) !== 0;
  }
  HasContact(other: SurvivePhysicsBody): boolean {
    return this.contacts.has(other.m_id);
  }

  // ---- place and movement

  get m_bound(): { x: number; y: number; width: number; height: number } {
    const { x, y } = this.lowerBound;
    return { x, y, width: this.upperBound.x - x, height: this.upperBound.y - y };
  }
  GetPosition(): XY {
    return { x: this.m_x, y: this.m_y };
  }
  SetPosition({ x, y }: XY): void {
    this.m_x = x;
    this.m_y = y;
    this.refreshBounds();
  }
  setRadius(radius: number): void {
    this.m_radius = radius;
    this.refreshBounds();
  }
  MoveX(distance: number): void {
    this.m_x += distance;
    this.lowerBound.x += distance;
    this.upperBound.x += distance;
    this.m_moved = true;
  }
  MoveY(distance: number): void {
    this.m_y += distance;
    this.lowerBound.y += distance;
    this.upperBound.y += distance;
    this.m_moved = true;
  }
  protected abstract halfSize(): XY;
  refreshBounds(): void {
    const { x, y } = this.halfSize();
    this.lowerBound.x = this.m_x - x;
    this.lowerBound.y = this.m_y - y;
    this.upperBound.x = this.m_x + x;
    this.upperBound.y = this.m_y + y;
    this.m_moved = true;
  }

  SetLinearVelocity({ x, y }: XY): void {
    this.m_linearVelocity.x = x;
    this.m_linearVelocity.y = y;
  }
  SetLinearVelocityX(speed: number): void {
    this.m_linearVelocity.x = speed;
  }
  SetLinearVelocityY(speed: number): void {
    this.m_linearVelocity.y = speed;
  }
  GetLinearVelocityX(): number {
    return this.m_linearVelocity.x;
  }
  GetLinearVelocityY(): number {
    return this.m_linearVelocity.y;
  }
  GetRestitution(): number {
    return this.m_restitution;
  }

  /** Whether the two shapes overlap. */
  AABB(other: SurvivePhysicsBody): boolean {
    const dx = Math.abs(this.m_x - other.m_x);
    const dy = Math.abs(this.m_y - other.m_y);
    if (this.m_shapeType === other.m_shapeType) {
      if (this.m_shapeType === SurviveShapeType.Circle) {
        const reach = this.m_radius + other.m_radius;
        return dx * dx + dy * dy < reach * reach;
      }
      return dx <= (this.m_width + other.m_width) / 2 && dy <= (this.m_height + other.m_height) / 2;
    }
    const [box, { m_radius: r }] = this.m_shapeType === SurviveShapeType.Box ? [this, other] : [other, this];
    const [beyondX, beyondY] = [dx - box.m_width / 2, dy - box.m_height / 2];
    if (beyondX > r || beyondY > r) return false;
    return beyondX <= 0 || beyondY <= 0 || beyondX * beyondX + beyondY * beyondY <= r * r;
  }
}

export class SurviveCircleBody<Owner = unknown> extends SurvivePhysicsBody<Owner> {
  readonly m_shapeType = SurviveShapeType.Circle;

  protected halfSize(): XY {
    return { x: this.m_radius, y: this.m_radius };
  }
}

export class SurviveBoxBody<Owner = unknown> extends SurvivePhysicsBody<Owner> {
  readonly m_shapeType = SurviveShapeType.Box;

  protected halfSize(): XY {
    return { x: this.m_width / 2, y: this.m_height / 2 };
  }
  setSize(width: number, height: number): void {
    this.m_width = width;
    this.m_height = height;
    this.refreshBounds();
  }

  private holds({ x, y }: XY): boolean {
    const { lowerBound: low, upperBound: high } = this;
    return x >= low.x && x <= high.x && y >= low.y && y <= high.y;
  }

  /** Whether a ray hits the box. A ray that begins or ends inside hits it and leaves `output` as it is. */
  RayCast(output: RayOutput, { p1, p2, maxFraction }: RayInput, filter = -1): boolean {
    if (!(this.m_catagory & filter) && filter !== -1) return false;
    if (this.holds(p1) || this.holds(p2)) return true;
    let [enter, leave] = [-Infinity, Infinity];
    const normal: XY = { x: 0, y: 0 };
    for (const axis of AXES) {
      const [low, high, from] = [this.lowerBound[axis], this.upperBound[axis], p1[axis]];
      const way = p2[axis] - from;
      if (Math.abs(way) < EPSILON) {
        if (from < low || from > high) return false;
        continue;
      }
      const [a, b] = [(low - from) / way, (high - from) / way];
      if (Math.min(a, b) > enter) {
        enter = Math.min(a, b);
        normal.x = normal.y = 0;
        normal[axis] = b < a ? 1 : -1;
      }
      leave = Math.min(leave, Math.max(a, b));
      if (enter > leave) return false;
    }
    if (enter < 0 || enter > maxFraction) return false;
    Object.assign(output, { normal, fraction: enter });
    return true;
  }
}
