import { DoubleTowerBaseManager } from '../DoubleTowerBaseManager';
import { Bullet, type BulletKind } from './Bullet';
import type { BulletRecord } from './records';

/** Bullets on their way. */
export class DoubleTowerBulletManager extends DoubleTowerBaseManager {
  private readonly bullets = new Map<number, Bullet>();
  private handle = 0;

  override clear(): void {
    for (const bullet of [...this.bullets.values()]) bullet.removeSelf();
  }

  GetHandle(): number {
    return ++this.handle;
  }

  /** One for each target. */
  CreateTrackTargetBullet(record: BulletRecord): void {
    this.add('track', record);
  }
  /** Explodes, and hits all its targets at once. */
  CreateRangeBullet(record: BulletRecord): void {
    this.add('range', record);
  }
  /** Creates a bullet that hits every enemy on its way. */
  CreateThroughBullet(record: BulletRecord): void {
    this.add('through', record);
  }
  CreateFullBullet(record: BulletRecord): void {
    this.add('full', record);
  }
  CreateStraightFullBullet(record: BulletRecord): void {
    this.add('straightFull', record);
  }

  Update(frames: number, ms: number): void {
    for (const bullet of [...this.bullets.values()]) bullet.Update(frames, ms);
  }

  Remove(id: number): void {
    this.bullets.delete(id);
  }

  private add(kind: BulletKind, record: BulletRecord): void {
    this.bullets.set(record.id, new Bullet(this.battle, kind, record));
  }
}
