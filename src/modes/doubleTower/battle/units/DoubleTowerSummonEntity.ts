/*
 * Adapts the soldier to a temporary unit with extra attributes, starting buffs, its own target
 * search and a life counted in frames. Attributes and buffs are filled in by the hooks of the base
 * class, and the soldier's state machine then works on the target ids found here.
 */
import type { Battle } from '../step';
import { DoubleTowerSoldierEntity } from './DoubleTowerSoldierEntity';
import type { SummonRecord } from './records';
import type { DoubleTowerBaseEntitySnapshotData } from './snapshot';

/** A unit summoned by a skill. Its strength depends on its master at the time of the summoning. It disappears after a limited time. */
export class DoubleTowerSummonEntity extends DoubleTowerSoldierEntity<SummonRecord> {
  private curLifeTime = 0;

  constructor(battle: Battle, data: SummonRecord) {
    super(battle, data);
    this.IsSummon = true;
  }

  override Init(): void {
    super.Init();
    this.model?.flyFrom?.(this.data.startPos);
  }

  override initAttrData(attributes: Readonly<Record<number, number>>): void {
    super.initAttrData(attributes);
    for (const [id, value] of Object.entries(this.data.extraAttrs)) this.AddAttr(Number(id), value);
  }

  override AcceptBuff(
    buff: number,
    caster: DoubleTowerBaseEntitySnapshotData,
    layer?: number,
    ...args: unknown[]
  ): void {
    if (!this.data.excludeBuffs?.includes(buff)) super.AcceptBuff(buff, caster, layer, ...args);
  }

  protected override initBuffManager(): void {
    super.initBuffManager();
    // The starting buffs also pass through `AcceptBuff`, so the exclusion list applies to them
    // too.
    for (const buff of this.data.buffList) this.AcceptBuff(buff, this.GetSnapshotData());
  }

  override SearchTargets(): void {
    this.nowTargets = this.battle.search.GetSearchTargetIds(this.data.target, {
      camp: this.camp,
      pos: this.GetPos(),
      searchId: this.Id,
    });
  }

  override Update(frames: number, ms: number): void {
    if (this.isDie) return;
    super.Update(frames, ms);
    // The inherited update can kill the unit, and without this second check it could die twice.
    // With a `lifeTime` of 60 it survives frame 60 and disappears in frame 61, without coins for
    // the enemy.
    if (this.isDie) return;
    this.curLifeTime += frames;
    if (this.curLifeTime <= this.data.lifeTime)
      this.model?.updateLifeTimeProgress?.(this.curLifeTime, this.data.lifeTime);
    else this.Die(false);
  }
}
