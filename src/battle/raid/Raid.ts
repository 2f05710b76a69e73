import { GameModules } from '../../core/modules/GameModules';
import { ObjectPool } from '../../core/pool/ObjectPool';
import type { BattleEntityData } from '../entity/BattleEntityData';
import { MapEntity } from '../entity/MapEntity';

const STEP = 1000 / 60;

/** A scene with figures in it, stepped once a frame: a map or a fight. */
export class Raid {
  mIsExit = false;
  mMySide = 0;
  readonly mEntityList = new Map<string, MapEntity>();
  private m_DeltaTime = 0;

  GetSpeed(): number {
    return 1;
  }

  Init(): void {}
  OnMapClick(_x: number, _y: number): boolean {
    return false;
  }

  /** Gathers time until there is enough for a step. */
  DoUpdate(elapsed: number): void {
    this.m_DeltaTime += elapsed;
    if (this.m_DeltaTime < STEP) return;
    const time = this.m_DeltaTime;
    this.m_DeltaTime = 0;
    this.Update(time);
  }

  protected Update(_elapsed: number): void {}

  OnEnter(): void {
    this.m_DeltaTime = 0;
  }

  OnExit(): void {}

  IsBackground(): boolean {
    return false;
  }

  AddEntity(data: BattleEntityData): MapEntity {
    const entity = ObjectPool.pop('MapEntity');
    entity.Init(this, data);
    this.mEntityList.set(entity.GetHandle(), entity);
    return entity;
  }

  RemoveEntity(handle: string): boolean {
    const entity = this.mEntityList.get(handle);
    if (!entity) return false;
    this.mEntityList.delete(handle);
    entity.Dispose();
    ObjectPool.push(entity);
    return true;
  }

  RemoveAllEntity(): void {
    for (const handle of [...this.mEntityList.keys()]) this.RemoveEntity(handle);
  }

  GetEntity(handle: string): MapEntity | undefined {
    return this.mEntityList.get(handle);
  }

  getMainRole(): MapEntity | undefined {
    return this.GetEntity(GameModules.ActorModel.actorID);
  }

  GetLookAtRole(): MapEntity | undefined {
    return this.getMainRole();
  }
}

export { MapEntity };
