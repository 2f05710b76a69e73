import { type BattleEntityData, EntityType } from '../../battle/entity/BattleEntityData';
import type { MapEntity } from '../../battle/entity/MapEntity';
import { Raid } from '../../battle/raid/Raid';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { GameModules } from '../../core/modules/GameModules';
import { Util } from '../../core/util/Util';
import { frame } from '../../engine';
import { Creep } from './Creep';
import { GameMap } from './GameMap';
import { MoveTeam } from './MoveTeam';

/** A player on the map, as the server tells of him. */
export interface MapPlayer {
  id: string;
  x: number;
  y: number;
  speedUp?: number;
  showInfo: { kungfuId: number; subJob: number; level: number; name: string };
}

interface MonsterRow {
  monsterName: number;
  monsterShow: string;
}

const OWN_NAME = 0x85ff79;
const OTHER_NAME = 0xfff78c;
const TAP_RANGE = 60;
const WOMAN = 1;

/** Any map: everybody on it, and how they move. */
export class MapRaid extends Raid {
  mMapId = 0;
  mFbType = 0;
  protected readonly cTeam = new Map<string, MoveTeam>();

  addFigure(data: BattleEntityData): MapEntity {
    const entity = this.AddEntity(data);
    this.cTeam.set(data.handle, new MoveTeam(entity));
    GameMap.GetMap().entities.addChild(entity);
    return entity;
  }

  override RemoveEntity(handle: string): boolean {
    this.cTeam.delete(handle);
    return super.RemoveEntity(handle);
  }

  GetMoveTeamByHandle(handle: string): MoveTeam | undefined {
    return this.cTeam.get(handle);
  }

  GetMyTeam(): MoveTeam | undefined {
    return this.cTeam.get(GameModules.ActorModel.actorID);
  }

  CreateMyRole(player: MapPlayer): void {
    this.addPlayer(player, OWN_NAME);
  }

  CreateRole(player: MapPlayer): MapEntity | undefined {
    return this.GetEntity(player.id) ? undefined : this.addPlayer(player, OTHER_NAME);
  }

  private addPlayer({ id, x, y, speedUp = 0, showInfo }: MapPlayer, nameColor: number): MapEntity {
    return this.addFigure({
      handle: id,
      type: EntityType.IdleActor,
      id: showInfo.kungfuId,
      x,
      y,
      figure: showInfo.subJob === WOMAN ? 'heroine' : 'hero',
      entityName: showInfo.name,
      mlevel: showInfo.level,
      nameColor,
      mSpeedBuff: speedUp / 10_000 + 1,
    });
  }

  OtherMoveTo(id: string, x: number, y: number): void {
    this.cTeam.get(id)?.MoveTo(x, y);
  }

  protected override Update(elapsed: number): void {
    for (const team of this.cTeam.values()) team.Update(elapsed);
    const role = this.GetLookAtRole();
    const view = GameMap.GetMap();
    if (role) view.LookAt(role, elapsed);
    view.sortEntity(frame.now());
  }

  override OnExit(): void {
    this.cTeam.clear();
    this.RemoveAllEntity();
  }
}

/** The home ground: creatures to fight, and other players who pass by. */
export class IdleMapRaid extends MapRaid {
  private readonly creeps = new Map<string, Creep>();

  override Init(): void {
    const monsters = (GameModules.Config as { MonsterConfig?: Record<number, MonsterRow> }).MonsterConfig ?? {};
    for (const [i, { id, x, y }] of GameMap.animBorns.entries()) {
      const row = monsters[id];
      if (!row) {
        console.log('create monster failure => ', id);
        continue;
      }
      const handle = String(i);
      const entityName = Util.ConvertLanguageToText(row.monsterName);
      const entity = this.addFigure({
        handle,
        type: EntityType.Creeps,
        id,
        x,
        y,
        figure: row.monsterShow,
        entityName,
        scale: 0.8,
      });
      this.creeps.set(
        handle,
        new Creep(entity, this.cTeam.get(handle)!, { x, y }, () => this.getCanAttackMonsterCount()),
      );
    }
  }

  override OnEnter(): void {
    super.OnEnter();
    GameModules.BoxLayerModel.changeState(3);
  }

  getCanAttackMonsterCount(): number {
    return [...this.creeps.values()].filter(({ alive }) => alive).length;
  }

  GetEnitytFSM(handle: string): Creep | undefined {
    return this.creeps.get(handle);
  }

  /** The living creature next to the player's figure. */
  findNearestEnemy(): string | undefined {
    const role = this.getMainRole();
    if (!role) return undefined;
    const distance = ({ entity }: Creep) => Math.hypot(entity.x - role.x, entity.y - role.y);
    const [nearest] = [...this.creeps.values()].filter(({ alive }) => alive).sort((a, b) => distance(a) - distance(b));
    return nearest?.entity.GetHandle();
  }

  /** A tap on a creature fights it, any other walks there. */
  override OnMapClick(x: number, y: number): boolean {
    const loop = GameModules.BoxLayerModel;
    const hit = [...this.creeps.values()]
      .filter(({ alive, entity }) => alive && Math.hypot(entity.x - x, entity.y - 50 - y) < TAP_RANGE)
      .sort((a, b) => b.entity.y - a.entity.y)[0];
    if (hit && loop.isInState(3)) {
      loop.chooseTarget(hit.entity.GetHandle());
      MessageCenter.ins().dispatch('ON_CLICK_OPEN_BOX');
      return true;
    }
    if (loop.isInState(5)) return false;
    loop.stopByHand();
    this.GetMyTeam()?.MoveTo(x, y);
    GameModules.CommonRaidModel._MapMove(this.mMapId, x, y, 1);
    return true;
  }

  protected override Update(elapsed: number): void {
    for (const creep of this.creeps.values()) creep.Update(elapsed);
    super.Update(elapsed);
  }

  override OnExit(): void {
    this.creeps.clear();
    super.OnExit();
  }
}
