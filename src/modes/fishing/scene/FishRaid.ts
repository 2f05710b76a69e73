/*
 * Keeps the entities of a scene in a record by handle and turns elapsed time into updates.
 * DoUpdate collects time and passes it to Update, one of the empty hooks that subclasses fill.
 * Entities are taken from ObjectPool by AddEntity and go back to it through RemoveEntity.
 */
import { ObjectPool } from '../../../core/pool/ObjectPool';
import type { FishEntity } from './FishEntity';
import type { FishEntityData } from './FishEntityData';

/** Update interval in ms while no screen shows the scene. */
const BACKGROUND_STEP = 250;

/** Base of scenes whose characters are anglers. */
export class FishRaid {
  mIsExit = false;
  mMySide = 0;
  mEntityList: Record<string, FishEntity | undefined> = {};
  m_DeltaTime = 0;

  DoUpdate(elapsed: number): void {
    this.m_DeltaTime += elapsed;
    // In the background, three steps of 100 ms give one Update(300): the first two return with the
    // time kept in m_DeltaTime.
    if (this.IsBackground() && this.m_DeltaTime < BACKGROUND_STEP) return;
    const passed = this.m_DeltaTime;
    this.m_DeltaTime = 0;
    this.Update(passed);
  }

  Update(_elapsed: number): void {}
  Init(): void {}
  OnExit(): void {}
  OnBackground(): void {}
  OnForeground(): void {}
  OnMapClick(_x: number, _y: number): void {}
  Clear(): void {}

  OnEnter(): void {
    this.m_DeltaTime = 0;
  }

  IsBackground(): boolean {
    return false;
  }

  GetSpeed(): number {
    return 1;
  }

  GetTurnId(): number {
    return 1;
  }

  CreateEntity(_data: unknown): undefined {}

  AddEntity(data: FishEntityData): FishEntity {
    const entity = ObjectPool.pop('FishEntity');
    entity.Init(data);
    this.mEntityList[entity.GetHandle()] = entity;
    return entity;
  }

  GetEntity(id: string): FishEntity | undefined {
    return this.mEntityList[id];
  }

  RemoveEntity(id: string): boolean {
    const entity = this.mEntityList[id];
    if (!entity) return false;
    delete this.mEntityList[id];
    entity.Dispose();
    ObjectPool.push(entity);
    return true;
  }

  RemoveAllEntity(): void {
    // Object.keys makes a copy of the ids, so deleting entries during the loop is harmless.
    for (const id of Object.keys(this.mEntityList)) this.RemoveEntity(id);
  }

  UpdateInfo(data: FishEntityData): void {
    for (const entity of Object.values(this.mEntityList)) entity?.UpdateInfo(data);
  }
}
