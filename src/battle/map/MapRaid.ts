import { GameModules } from '../../core/modules/GameModules';
import { frame } from '../../engine';
import { type BattleEntityData, EntityType } from '../entity/BattleEntityData';
import type { MapEntity } from '../entity/MapEntity';
import { Raid } from '../raid/Raid';
import { GameMap } from './GameMap';
import { MoveTeam } from './MoveTeam';

const OWN_NAME = 0x85ff79;
const OTHER_NAME = 0xfff78c;
const WOMAN = 1;

/** A player on the map, as the server tells of him. */
export interface MapPlayer {
  id: string;
  x: number;
  y: number;
  speedUp?: number;
  showInfo: { kungfuId: number; subJob: number; level: number; name: string };
}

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

  protected addPlayer({ id, x, y, speedUp = 0, showInfo }: MapPlayer, nameColor: number): MapEntity {
    return this.addFigure({
      handle: id,
      type: EntityType.IdleActor,
      id: showInfo.kungfuId,
      x,
      y,
      figure: showInfo.subJob === WOMAN ? 'heroine' : 'hero',
      roleShowData: GameModules.FashionModel.CreteShowDataByInfo(showInfo),
      entityName: showInfo.name,
      mlevel: showInfo.level,
      nameColor,
      mSpeedBuff: speedUp / 10_000 + 1,
    });
  }

  ShowEmoji(id: string, emoji: number): void {
    this.GetEntity(id)?.ShowEmoji(emoji);
  }

  OtherMoveTo(id: string, x: number, y: number): void {
    this.cTeam.get(id)?.MoveTo(x, y);
  }

  protected override Update(elapsed: number): void {
    for (const team of this.cTeam.values()) team.Update(elapsed);
    const role = this.GetLookAtRole();
    const view = GameMap.GetMap();
    if (role) view.LookAt(role, elapsed);
    view.updateTime(elapsed);
    view.sortEntity(frame.now());
  }

  override OnExit(): void {
    this.cTeam.clear();
    this.RemoveAllEntity();
  }
}
