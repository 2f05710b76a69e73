import { GameModules } from '../../core/modules/GameModules';
import type { Instance, Known } from '../../core/modules/registry';
import { ObjectPool } from '../../core/pool/ObjectPool';
import type { ArgumentsOf, BaseEuiView } from '../../core/view/BaseEuiView';
import { windowOf } from '../../ui/windows';
import type { BattleEntityData } from '../entity/BattleEntityData';
import { MapEntity } from '../entity/MapEntity';
import { endTogether } from './sceneWindows';

/** Minimum time step in ms for scenes that are not visible. */
const BACKGROUND_STEP = 250;

/** Base of scenes with characters, which are updated every frame: maps and fights. */
export class Raid {
  mIsExit = false;
  mMySide = 0;
  /** Whether the bushes of the home map make characters in this scene semi-transparent. */
  readonly hasBushes: boolean = false;
  readonly mEntityList = new Map<string, MapEntity>();
  /** Time that has passed but was not simulated yet. */
  private m_DeltaTime = 0;

  GetSpeed(): number {
    return 1;
  }

  Init(): void {}

  OnMapClick(_x: number, _y: number): boolean {
    return false;
  }

  DoUpdate(elapsed: number): void {
    const time = this.m_DeltaTime + elapsed;
    const waits = this.IsBackground() && time < BACKGROUND_STEP;
    this.m_DeltaTime = waits ? time : 0;
    if (!waits) this.Update(time);
  }

  protected Update(_elapsed: number): void {}

  OnEnter(): void {
    this.m_DeltaTime = 0;
  }

  OnExit(): void {}

  /**
   * Opens the full-screen window that shows this scene. Closing one ends the other. If the window cannot open, the player leaves the scene
   * immediately.
   */
  protected showIn<Name extends string>(name: Known<Name>, ...args: ArgumentsOf<Instance<Name>>): BaseEuiView | null {
    const type = windowOf(name);
    const window = type && GameModules.ViewManager.open(type, ...args);
    if (window) endTogether(this, window);
    else GameModules.RaidMgr.leave(this);
    return window;
  }

  IsBackground(): boolean {
    return false;
  }

  /** Ends a fight immediately. */
  FinishBattle(): void {}

  /** 1 for the player's own side. */
  CalcEntityTeam({ handle, posIndex = 0 }: BattleEntityData): number {
    return posIndex > 0 || handle === GameModules.ActorModel?.actorID ? 1 : 2;
  }

  // ---- characters

  AddEntity(data: BattleEntityData): MapEntity {
    return this.take(ObjectPool.pop('MapEntity'), data);
  }

  protected take<T extends MapEntity>(entity: T, data: BattleEntityData): T {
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

  getNoDieRole(): MapEntity | undefined {
    return this.getMainRole();
  }

  /** The character that the camera follows. */
  GetLookAtRole(): MapEntity | undefined {
    return this.getNoDieRole();
  }
}

export { MapEntity };
