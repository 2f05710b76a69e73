import type { Battle } from '../step';
import type { DoubleTowerBaseEntity } from '../units/DoubleTowerBaseEntity';
import type { DoubleTowerBaseEntitySnapshotData } from '../units/snapshot';
import type { DoubleTowerBuffBase } from './DoubleTowerBuffBase';

/** Buffs of one entity. */
export class DoubleTowerBuffController {
  constructor(
    protected readonly battle: Battle,
    protected readonly owner: DoubleTowerBaseEntity,
  ) {}

  TryAcceptBuff(_buff: number, _caster: DoubleTowerBaseEntitySnapshotData, _layer: number, ..._args: unknown[]): void {}
  AcceptBuffsBySkillIdList(_skills: readonly number[], _caster: DoubleTowerBaseEntitySnapshotData): void {}
  RemoveBuff(_buff: number, ..._args: unknown[]): boolean {
    return false;
  }
  ChangeBuffLayer(_buff: number, _layer: number, _caster?: DoubleTowerBaseEntitySnapshotData): void {}
  Trigger(_time: number, ..._args: unknown[]): void {}
  Update(_frames: number): void {}
  GetBuffedAttrValue(_attribute: number): number {
    return 0;
  }
  IsExistBuffByEffectType(_kind: number): boolean {
    return false;
  }
  GetBuffListByEffectType(_kind: number): readonly DoubleTowerBuffBase[] {
    return [];
  }
  Release(): void {}
}
