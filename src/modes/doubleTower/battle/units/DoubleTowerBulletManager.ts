import { DoubleTowerBaseManager } from '../DoubleTowerBaseManager';
import { Bullet, type BulletKind } from './Bullet';
import type { BulletRecord } from './records';

/** Manages all flying bullets. */
export class DoubleTowerBulletManager extends DoubleTowerBaseManager {
  private readonly bullets = new Map<number, Bullet>();
  private handle = 0;

  override clear(): void {
    for (const bullet of [...this.bullets.values()]) bullet.removeSelf();
  }

  GetHandle(): number {
    return ++this.handle;
  }

  /** Creates a bullet for each target. */
  CreateTrackTargetBullet(record: BulletRecord): void {
    this.add('track', record);
  }
  /** Creates a bullet that explodes and hits all its targets at once. */
  CreateRangeBullet(record: BulletRecord): void {
    this.add('range', record);
  }
  /** Creates a bullet that hits all enemies on its path. */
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
