import { Bezier } from '../../../../core/util/Bezier';
import { DoubleTowerConst, FIELD } from '../../constants';
import { type BulletModel, HIT_FRAMES, type Point } from '../show';
import type { Battle } from '../step';
import type { BulletRecord } from './records';

export type BulletKind = 'track' | 'range' | 'through' | 'full' | 'straightFull';

/** Curved paths, by `type` of the record. */
const CURVED: readonly number[] = [2, 4, 5];
/** Flight time in ms if start and target are the same. */
const SHORTEST = 30;
/** Time in ms in which a bullet moves `speed` px. */
const UNIT = 20;
const REACH = 50;
const SPIN = 15;

const CENTER: Point = { x: FIELD.spawns[1].x, y: (FIELD.spawns[1].y + FIELD.spawns[2].y) / 2 };
const TOP: Point = { x: CENTER.x, y: 0 };

/** Control points of the path, which always curves towards the top of the screen. */
export function curveOf(from: Point, to: Point): [Point, Point, Point, Point] {
  const dx = (to.x - from.x) / 3;
  const dy = (to.y - from.y) / 3;
  const angle = Math.atan(dx / dy) || 0;
  const aside = Math.cos(angle) * Math.abs(dx) * (angle >= 0 ? 1 : -1);
  const up = Math.abs(Math.sin(angle) * dx);
  return [
    from,
    { x: from.x + dx + aside, y: from.y + dy - up },
    { x: from.x + 2 * dx + aside, y: from.y + 2 * dy - up },
    to,
  ];
}

/** Flight time in ms. */
export const flightTime = (from: Point, to: Point, speed: number): number =>
  UNIT * Math.sqrt(Math.floor(((to.x - from.x) ** 2 + (to.y - from.y) ** 2) / speed ** 2));

/** Actions of each type of bullet during its flight and at its end. */
const KINDS: Record<BulletKind, { onStep?: (bullet: Bullet) => void; onEnd: (bullet: Bullet) => void }> = {
  track: { onEnd: (bullet) => bullet.land() },
  range: { onEnd: (bullet) => bullet.land(true) },
  through: { onStep: (bullet) => bullet.touch(), onEnd: (bullet) => bullet.removeSelf() },
  full: { onEnd: (bullet) => bullet.fillScreen() },
  straightFull: { onEnd: (bullet) => bullet.fillScreen() },
};

/** Moves from point to point, then calls the callback of the attacker. It contains no rules. */
export class Bullet {
  x = 0;
  y = 0;
  private readonly from: Point;
  private readonly to: Point;
  private readonly curve?: [Point, Point, Point, Point];
  private readonly totalMoveTime: number;
  private nowMoveTime = 0;
  private bHit = false;
  private countdown = 0;
  private lastPos?: Point;
  private readonly hitTargets = new Set<number>();
  private readonly model?: BulletModel;

  constructor(
    private readonly battle: Battle,
    private readonly kind: BulletKind,
    private readonly data: BulletRecord,
  ) {
    const isFull = kind === 'full' || kind === 'straightFull';
    this.to = data.targetPos ?? CENTER;
    this.from = data.pos ?? (kind === 'straightFull' ? TOP : this.to);
    if (CURVED.includes(data.type)) this.curve = curveOf(this.from, this.to);
    this.totalMoveTime = isFull && !data.bulletResData ? 0 : flightTime(this.from, this.to, data.speed) || SHORTEST;
    const res = data.bulletResData ?? (isFull ? undefined : DoubleTowerConst.DefaultBulletRes);
    if (res) this.model = battle.show?.bullet(res, data.scale ?? 1, isFull && data.camp === 2);
    if (this.model) this.model.visible = false;
    this.SetPos(this.from);
  }

  get Id(): number {
    return this.data.id;
  }

  SetPos(point: Point | undefined): void {
    if (!point) {
      console.warn('设置位置失败！传入的位置为空。');
      return;
    }
    this.x = point.x;
    this.y = point.y;
    this.model?.SetPos(point);
  }

  Update(frames: number, ms: number): void {
    if (this.bHit) {
      this.countdown -= frames;
      if (this.countdown > 0) return;
      this.removeSelf();
      this.data.hitCallback();
      return;
    }
    this.nowMoveTime += ms;
    if (this.nowMoveTime > this.totalMoveTime) {
      if (this.model) this.model.rotation = 0;
      KINDS[this.kind].onEnd(this);
      return;
    }
    const share = this.nowMoveTime / this.totalMoveTime;
    const { from, to } = this;
    const next = this.curve
      ? Bezier.PointOnCubicBezier(this.curve, share, { x: 0, y: 0 })
      : { x: from.x + (to.x - from.x) * share, y: from.y + (to.y - from.y) * share };
    this.turn(next);
    this.SetPos(next);
    KINDS[this.kind].onStep?.(this);
  }

  /** Shows the bullet from the second step on, when its direction is known. */
  private turn(next: Point): void {
    const { model, lastPos } = this;
    if (model) {
      if (this.data.bulletResData?.isRotate) model.rotation = (model.rotation + SPIN) % 360;
      else if (lastPos) model.rotation = (Math.atan2(next.y - lastPos.y, next.x - lastPos.x) * 180) / Math.PI;
      model.visible = lastPos !== undefined;
    }
    this.lastPos = next;
  }

  /** Hits its targets at their current positions. */
  land(explodes = false): void {
    this.bHit = true;
    const { hitEffData, targetIds, ownerId, camp } = this.data;
    if (explodes && hitEffData) {
      if (hitEffData.sound) this.battle.show?.sound(hitEffData.sound);
      this.model?.playHit(hitEffData.name, hitEffData.scale, camp === 2, this.to);
    }
    this.removeSelf(explodes && !!hitEffData);
    for (const id of targetIds ?? [ownerId]) this.hit(id);
  }

  private hit(id: number): void {
    const entity = this.battle.entities.GetEntityById(id);
    if (entity && !entity.IsDie) this.data.hitCallback(id);
  }

  /** Hits all enemies around it, each one only once. */
  touch(): void {
    for (const id of this.battle.entities.GetCollisionDetection(this, REACH, this.data.camp)) {
      if (this.hitTargets.has(id)) continue;
      this.hitTargets.add(id);
      this.hit(id);
    }
  }

  /** Plays a full-screen effect that causes damage when its animation hits. */
  fillScreen(): void {
    this.bHit = true;
    if (this.model) this.model.visible = false;
    const { hitEffData, camp } = this.data;
    const hits = hitEffData && this.battle.show?.effect(hitEffData.name, this.to, camp, hitEffData.scale);
    this.countdown = hits?.[0] ?? HIT_FRAMES;
  }

  /** The model of an exploding bullet removes itself. */
  removeSelf(keepsModel = false): void {
    if (!keepsModel) this.model?.Release();
    this.battle.bullets.Remove(this.Id);
  }
}
