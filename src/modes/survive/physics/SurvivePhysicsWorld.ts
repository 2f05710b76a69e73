import type { XY } from '../../../core/random/MathUtils';
import { SurviveCircleBody, type SurvivePhysicsBody } from './SurvivePhysicsBody';
import { SurviveContactPool, type SurvivePhysicsContact } from './SurvivePhysicsContact';
import { separations } from './separation';

/** Each method receives all contacts of a step, and is only called if there are any. */
export interface ContactListener {
  BeginContact(contacts: readonly SurvivePhysicsContact[]): void;
  StayContact(contacts: readonly SurvivePhysicsContact[]): void;
  EndContact(contacts: readonly SurvivePhysicsContact[]): void;
}

/**
 * A small collision world: bodies move in every step, overlapping ones report to the listener and push each other apart. With half-frame
 * logic, contacts are only worked out in every second step.
 */
export class SurvivePhysicsWorld {
  frame_count = 0;
  private m_gravity: XY = { x: 0, y: 0 };
  private m_contactListener: ContactListener | undefined;
  private readonly m_contactPool = new SurviveContactPool();
  /** All bodies. Sorted by their left edge whenever new contacts are searched. */
  private readonly m_bodyList: SurvivePhysicsBody[] = [];
  private readonly m_contactList = new Set<SurvivePhysicsContact>();
  // Reused in every step.
  private readonly begun: SurvivePhysicsContact[] = [];
  private readonly staying: SurvivePhysicsContact[] = [];
  private readonly ended: SurvivePhysicsContact[] = [];

  constructor(readonly m_half_frame_logic = false) {}

  get m_bodyCount(): number {
    return this.m_bodyList.length;
  }
  get m_contactCount(): number {
    return this.m_contactList.size;
  }
  SetGravity(gravity: XY): void {
    this.m_gravity = gravity;
  }
  SetContactListener(listener: ContactListener): void {
    this.m_contactListener = listener;
  }

  CreateCircleBody<Owner>(centre: XY, radius: number, userData: Owner): SurviveCircleBody<Owner> {
    const body = new SurviveCircleBody(userData);
    body.m_radius = radius;
    body.SetPosition(centre);
    this.m_bodyList.push(body);
    return body;
  }

  /** Removes a body and its contacts. They do not report their end, because the owner may already be reused by then. */
  DestroyBody(body: SurvivePhysicsBody): void {
    const at = this.m_bodyList.indexOf(body);
    if (at < 0) return;
    this.m_bodyList.splice(at, 1);
    for (const contact of [...body.contacts.values()]) this.destroyContact(contact);
  }

  private destroyContact(contact: SurvivePhysicsContact): void {
    if (!this.m_contactList.delete(contact)) return;
    contact.unlink();
    this.m_contactPool.ReturnContact(contact);
  }

  /** Advances the world by one frame. */
  Step(seconds: number): void {
    this.frame_count++;
    for (const body of this.m_bodyList) this.move(body, seconds);
    if (this.m_half_frame_logic && this.frame_count % 2 === 0) return;
    this.findContacts();
    this.updateContacts();
    this.report();
  }

  private move(body: SurvivePhysicsBody, seconds: number): void {
    if (body.m_static) return;
    const { m_linearVelocity: speed, m_gravityScale: weight, m_linearDamping: damping } = body;
    if (weight) {
      speed.x += this.m_gravity.x * weight * seconds;
      speed.y += this.m_gravity.y * weight * seconds;
    }
    if (damping) {
      speed.x /= 1 + damping * seconds;
      speed.y /= 1 + damping * seconds;
    }
    if (speed.x) body.MoveX(speed.x * seconds);
    if (speed.y) body.MoveY(speed.y * seconds);
  }

  /** Compares only bodies that overlap horizontally, and of those only pairs in which one has moved. */
  private findContacts(): void {
    const bodies = this.m_bodyList;
    // The order hardly changes between two steps, so this is much faster than `sort`.
    for (let i = 1; i < bodies.length; i++) {
      const body = bodies[i];
      const { x } = body.lowerBound;
      let at = i;
      for (; at > 0 && bodies[at - 1].lowerBound.x > x; at--) bodies[at] = bodies[at - 1];
      bodies[at] = body;
    }
    for (let i = 0; i < bodies.length; i++) {
      const a = bodies[i];
      const right = a.upperBound.x;
      for (let j = i + 1; j < bodies.length && bodies[j].lowerBound.x <= right; j++) {
        const b = bodies[j];
        if (!(a.m_moved || b.m_moved) || !a.ShouldContact(b.m_mask, b.m_catagory) || !a.AABB(b) || a.HasContact(b))
          continue;
        const contact = this.m_contactPool.GetContact();
        if (a.m_moved) contact.init(a, b);
        else contact.init(b, a);
        this.m_contactList.add(contact);
      }
    }
    for (const body of bodies) body.m_moved = false;
  }

  private updateContacts(): void {
    const { begun, staying, ended } = this;
    for (const contact of this.m_contactList) {
      if (contact.m_filterFlag && !contact.ShouldCollide()) {
        ended.push(contact);
        continue;
      }
      contact.m_filterFlag = false;
      const { m_bodyA: a, m_bodyB: b } = contact;
      contact.Update(begun, staying, separations[a.m_shapeType][b.m_shapeType]);
      if (!contact.IsTouching()) ended.push(contact);
    }
  }

  private report(): void {
    const { begun, staying, ended, m_contactListener: listener } = this;
    if (begun.length) listener?.BeginContact(begun);
    if (staying.length) listener?.StayContact(staying);
    if (ended.length) listener?.EndContact(ended);
    for (const contact of ended) this.destroyContact(contact);
    begun.length = staying.length = ended.length = 0;
  }
}
