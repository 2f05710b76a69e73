/*
 * Keeps a pair of overlapping bodies from their first touch until they part. `init` enters the
 * contact in the maps of both bodies under the other's id, `Update` reports it and pushes the
 * bodies apart, and `unlink` takes it out of both maps before it returns to the pool.
 */
import type { SurvivePhysicsBody } from './SurvivePhysicsBody';

export type Separate = (a: SurvivePhysicsBody, b: SurvivePhysicsBody) => void;

/** Two bodies that overlap. */
export class SurvivePhysicsContact {
  m_bodyA!: SurvivePhysicsBody;
  m_bodyB!: SurvivePhysicsBody;
  /** The contact reports but never pushes. */
  m_isSenser = false;
  m_senserFlag = false;
  m_filterFlag = false;
  m_touchingFlag = false;

  init(a: SurvivePhysicsBody, b: SurvivePhysicsBody): void {
    this.m_bodyA = a;
    this.m_bodyB = b;
    a.contacts.set(b.m_id, this);
    b.contacts.set(a.m_id, this);
    // A contact from the pool still carries the flags of its last pair.
    this.m_senserFlag = this.m_filterFlag = this.m_touchingFlag = false;
    this.decideSenser();
  }

  private decideSenser(): void {
    const { m_bodyA: a, m_bodyB: b } = this;
    this.m_isSenser = a.ShouldSenserContact(b.m_senserMask, b.m_senserCatagory);
  }

  ShouldCollide(): boolean {
    const { m_bodyA: a, m_bodyB: b } = this;
    return a.ShouldContact(b.m_mask, b.m_catagory);
  }

  IsTouching(): boolean {
    return this.m_touchingFlag;
  }

  Update(begun: SurvivePhysicsContact[], staying: SurvivePhysicsContact[], separate: Separate): void {
    const { m_bodyA: a, m_bodyB: b } = this;
    const touches = a.AABB(b);
    // `m_touchingFlag` still holds the result of the previous update here, which tells a new touch
    // from a lasting one. It must not be overwritten before this line.
    if (touches) (this.m_touchingFlag ? staying : begun).push(this);
    if (this.m_senserFlag) this.decideSenser();
    this.m_senserFlag = false;
    if (touches && !this.m_isSenser) separate(a, b);
    this.m_touchingFlag = touches;
  }

  unlink(): void {
    this.m_bodyA.contacts.delete(this.m_bodyB.m_id);
    this.m_bodyB.contacts.delete(this.m_bodyA.m_id);
  }
}

/** Contacts begin and end all the time, so they are reused. */
export class SurviveContactPool {
  private readonly idle: SurvivePhysicsContact[] = [];

  GetContact(): SurvivePhysicsContact {
    return this.idle.pop() ?? new SurvivePhysicsContact();
  }
  ReturnContact(contact: SurvivePhysicsContact): void {
    this.idle.push(contact);
  }
}
