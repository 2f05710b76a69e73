import { GameModules } from '../../core/modules/GameModules';
import type { XY } from '../../core/random/MathUtils';
import { text } from '../../core/text/words';
import { type BattleEntityData, EntityType } from '../entity/BattleEntityData';
import { GetEntityData } from '../entity/figures';
import type { MapEntity } from '../entity/MapEntity';
import { Raid } from '../raid/Raid';
import { GameMap } from './GameMap';
import type { MapEntityFSM } from './MapEntityFSM';
import type { GridPoint } from './paths/MapCellBase';
import { nearestPlace } from './reach';
import { shade } from './teams/MoveMember';
import type { MoveTeam } from './teams/MoveTeam';

declare module '../../core/config/rows' {
  interface TableColumns {
    'battle/map/TeamRaid': {
      MapConfig?: Record<number, { sceneId?: number }>;
      MonsterConfig?: Record<number, MonsterRow>;
    };
  }
}

interface MonsterRow {
  monsterName?: number;
}

export type TeamClass<T extends MoveTeam = MoveTeam> = new () => T;

/** Characters farther away than this fraction of half the view are not drawn. */
const SEEN = 1.3;

/** A map on which characters walk alone or in groups. */
export class TeamRaid extends Raid {
  mMapId = 0;
  mFbType = 0;
  override readonly hasBushes: boolean = true;
  /** By handle: movement, state machine and monsters. */
  readonly cTeam = new Map<string, MoveTeam>();
  protected readonly entityFSMDic = new Map<string, MapEntityFSM>();
  readonly mMonsterMap = new Map<string, MapEntity>();
  /** The player's last path, with the target first. */
  _findingPathAstar: readonly GridPoint[] = [];

  GetSceneId(): number {
    const { MapConfig } = GameModules.Config;
    return MapConfig?.[this.mMapId]?.sceneId ?? this.mMapId;
  }

  get syncWidth(): number {
    return (SEEN * GameMap.viewPortWidth) / 2;
  }

  get syncHeight(): number {
    return (SEEN * GameMap.viewPortHeight) / 2;
  }

  // ---- characters

  /** Adds a character with his followers and their common movement. */
  AddTeam<T extends MoveTeam>(handle: string, members: readonly BattleEntityData[], Team: TeamClass<T>): T {
    return this.CreateTeamData(
      handle,
      members.map((data) => this.CreateEntity(data)),
      Team,
    );
  }

  /** Adds movement to existing characters. */
  CreateTeamData<T extends MoveTeam>(handle: string, entities: readonly MapEntity[], Team: TeamClass<T>): T {
    const team = new Team();
    this.cTeam.get(handle)?.Dispose();
    this.cTeam.set(handle, team);
    team.onArrive = (order, who, x, y) => this.OnMoveLeval(order, who, x, y);
    team.Init(entities);
    return team;
  }

  /** Adds a character that does not move. */
  CreateEntity(data: BattleEntityData): MapEntity {
    const entity = this.AddEntity(data);
    this.place(entity);
    shade(entity);
    return entity;
  }

  /** Adds a character to the map's display. Scenes with their own display override this. */
  protected place(entity: MapEntity): void {
    GameMap.GetMap().mMapEntityView.AddEntity(entity);
  }

  override RemoveEntity(handle: string): boolean {
    this.entityFSMDic.get(handle)?.Dispose();
    this.entityFSMDic.delete(handle);
    this.cTeam.get(handle)?.Dispose();
    this.cTeam.delete(handle);
    this.mMonsterMap.delete(handle);
    return super.RemoveEntity(handle);
  }

  GetMyTeam(): MoveTeam | undefined {
    return this.cTeam.get(GameModules.ActorModel.actorID);
  }

  GetMoveTeamByHandle(handle: string): MoveTeam | undefined {
    return this.cTeam.get(handle);
  }

  GetTeamByHandler(handle: string): MoveTeam | undefined {
    return this.cTeam.get(handle);
  }

  GetEnitytFSM(handle: string): MapEntityFSM | undefined {
    return this.entityFSMDic.get(handle);
  }

  /** Handles of all characters within `range` px of a position. */
  GetRangeEntity({ x, y }: XY, range: number): string[] {
    const near = [...this.mEntityList].filter(([, entity]) => Math.hypot(entity.x - x, entity.y - y) < range);
    return near.map(([handle]) => handle);
  }

  HideEntity(handle: string): void {
    const entity = this.GetEntity(handle);
    if (entity) entity.visible = false;
  }

  ShowEntity(handle: string): void {
    const entity = this.GetEntity(handle);
    if (entity) entity.visible = true;
  }

  // ---- monsters

  CreateMonster(
    handle: string,
    id: number,
    x: number,
    y: number,
    type = EntityType.Monster,
    scale = 1,
  ): MapEntity | undefined {
    const { MonsterConfig } = GameModules.Config;
    const row = MonsterConfig?.[id];
    if (!row) {
      console.log('create monster failure => ', id);
      return undefined;
    }
    const entityName = row.monsterName ? text(row.monsterName) : '';
    const data = GetEntityData({ handler: handle, type, id });
    const monster = this.CreateEntity({ ...data, x, y, scale: scale * (data.scale ?? 1), entityName });
    this.mMonsterMap.set(handle, monster);
    return monster;
  }

  getCanAttackMonsterCount(): number {
    return [...this.mMonsterMap.values()].filter(({ canAttacked }) => canAttacked).length;
  }

  /** Centre of the nearest cell from which `own` can reach `target`. */
  FindTargetRangePos(own: string, target: string, range: number): XY {
    const [from, to] = [this.GetEntity(own), this.GetEntity(target)];
    return from && to ? nearestPlace(from, to, range) : { x: 0, y: 0 };
  }

  // ---- movement

  /** Moves the player. Returns false if he cannot move. `speed` −1 uses his normal speed; with `mode` 1 he slows down at the end. */
  MoveOrder(
    order: number,
    x: number,
    y: number,
    offset = 0,
    isStraight = false,
    callback?: () => void,
    speed = -1,
    mode = 0,
  ): boolean {
    const team = this.GetMyTeam();
    if (!team) {
      console.log('队长才能移动');
      return false;
    }
    const factor = speed === -1 ? (team.GetInfo()?.mSpeedBuff ?? 1) : speed;
    const path =
      mode === 1 && !this.IsBackground()
        ? team.MoveStopTo(order, x, y, offset, factor, callback)
        : team.MoveTo(order, x, y, offset, this.IsBackground(), factor, isStraight, callback);
    this._findingPathAstar = path ?? [];
    return team.isMoving;
  }

  /** Called when a character has finished a movement order. */
  protected OnMoveLeval(_order: number, _handle: string, _x: number, _y: number): void {}

  protected override Update(elapsed: number): void {
    for (const team of [...this.cTeam.values()]) team.Update(elapsed);
    this.updateView(elapsed);
  }

  /** Lets the map follow the player. Scenes with their own display override this. */
  protected updateView(elapsed: number): void {
    const role = this.GetLookAtRole();
    const view = GameMap.GetMap();
    if (role) view.LookAt(role, elapsed);
    view.updateTime(elapsed);
  }

  override OnExit(): void {
    this.RemoveAllEntity();
  }
}
